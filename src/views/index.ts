const files = import.meta.glob<string>('./**/*.hbs', {
  query: '?raw',
  import: 'default',
  eager: true,
});

const idOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1, -'.hbs'.length);

/** Text templates by id: the name of the file that holds them. */
export const views: Record<string, string> = Object.fromEntries(
  Object.entries(files).map(([path, text]) => [idOf(path), text]),
);
