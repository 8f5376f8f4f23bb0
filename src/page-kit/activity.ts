let requests = 0;

/** The thin line that says the app is talking to the server. Returns the function that ends it. */
export function showActivity(): () => void {
  let ended = false;
  count(1);
  return () => {
    if (!ended) count(-1);
    ended = true;
  };
}

function count(change: 1 | -1): void {
  requests += change;
  document.documentElement.classList.toggle('talks-to-server', requests > 0);
}
