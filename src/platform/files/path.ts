/** A checked path below one of the roots. Only `filePath` makes one. */
export type FilePath = string & { readonly checked: unique symbol };

class PathError extends Error {
  override name = 'PathError';
}

/**
 * Joins single segments into a path. A segment that is empty, "." or "..", or that holds a
 * separator, is refused: names come from the server, from forms and from other people's devices.
 */
export function filePath(...segments: [string | number, ...(string | number)[]]): FilePath {
  for (const segment of segments.map(String)) {
    // biome-ignore lint/suspicious/noControlCharactersInRegex: a NUL ends a path on some systems
    if (segment === '' || segment === '.' || segment === '..' || /[/\\\x00]/.test(segment)) {
      throw new PathError(`Not a file name: "${segment}"`);
    }
  }
  return segments.join('/') as FilePath;
}
