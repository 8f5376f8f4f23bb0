/** A read-only field opens a choice. Enter and the space bar do so like a tap. */
document.addEventListener('keydown', (press) => {
  const { key, target } = press;
  if (!(target instanceof HTMLInputElement) || !target.readOnly) return;
  if (key !== 'Enter' && key !== ' ') return;
  press.preventDefault();
  target.click();
});
