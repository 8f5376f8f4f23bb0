/** What iPhones leave of a file when they end the page's storage: it looks empty, and can't be read. */
export function lostFile(): File {
  const file = new File([], 'van.jpg');
  const arrayBuffer = (): Promise<never> =>
    Promise.reject(new DOMException('The object can not be found here.', 'NotFoundError'));
  return Object.assign(file, { arrayBuffer, slice: () => file });
}
