/*
 * Builds an HTML page with a button for each user of the sample company. Its script hands the
 * chosen username and the `loginUrlCode` to the window that opened the page, or else to the root
 * address as a query.
 */
import type { SampleCompany } from './types.ts';

/** In place of another provider's pages: people choose who they are. */
export function signInPage(url: URL, { data }: SampleCompany): Response {
  // The code lands inside a script element, where a `</script>` in it would end the script early.
  // A missing parameter becomes `null`.
  const code = JSON.stringify(url.searchParams.get('loginUrlCode')).replaceAll('<', '\\u003c');
  const accounts = data.users.map(
    ({ username, name }) => `<button value="${username}">${name}</button>`,
  );
  const page = `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<title>Sample sign-in</title>
<style>
  body { display: grid; gap: 12px; max-width: 320px; margin: 48px auto; font: 18px system-ui; }
  button { padding: 14px; font: inherit; }
</style>
<h1>Pick an account</h1>
${accounts.join('\n')}
<script>
  document.body.addEventListener('click', ({ target }) => {
    const account = { u: ${code}, a: target.value };
    if (!account.a) return;
    if (opener) opener.postMessage({ action: 'signOn', ...account }, '*');
    else location.replace('/?' + new URLSearchParams({ type: 'federatedLogin', ...account }));
  });
</script>`;
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
}
