const idOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1, -'.hbs'.length);

/** The texts of template files by the name of the file that holds them. */
export const templatesById = (files: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(files).map(([path, text]) => [idOf(path), text]));

/** Text templates by id. */
export const views = templatesById(
  import.meta.glob<string>('./**/*.hbs', { query: '?raw', import: 'default', eager: true }),
);
