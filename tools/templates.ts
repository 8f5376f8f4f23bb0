import { existsSync, readdirSync } from 'node:fs';
import { basename, dirname, join, relative } from 'node:path';
import Handlebars from 'handlebars';
import { normalizePath, type Plugin } from 'vite';

const ENDING = '.hbs';

/** The indent of a partial would get into each line of a text in it, such as that of a text area. */
const OPTIONS = { preventIndent: true };

/**
 * Makes a module of each text template, so that no text becomes script on the device. Its default
 * export renders the template; the file's name is the id by which `getTemplate` finds it. The module
 * imports the templates that this one draws, `{{> tOther}}`.
 */
export function templates(): Plugin {
  return {
    name: 'templates',
    transform: {
      filter: { id: /\.hbs$/ },
      handler(text, file) {
        const others = drawnBy(text).map(
          (id) => fileOf(id) ?? this.error(`There is no template "${id}" to draw.`),
        );
        return {
          code: `
            import { addTemplate } from '/src/core/templates.ts';
            ${others.map((other) => `import './${normalizePath(relative(dirname(file), other))}';`).join('\n')}
            export default addTemplate(
              ${JSON.stringify(basename(file, ENDING))},
              ${Handlebars.precompile(text, OPTIONS)}
            );`,
          map: { mappings: '' },
        };
      },
    },
  };
}

/** The ids of the templates that a template draws, but for the parts that it defines itself. */
function drawnBy(text: string): string[] {
  const partials = new Partials();
  partials.accept(Handlebars.parse(text));
  return [...partials.drawn].filter((id) => !partials.own.has(id));
}

/** Walks through a template and gathers the names of what it draws, `{{> one}}` and `{{#> one}}`. */
class Partials extends Handlebars.Visitor {
  readonly drawn = new Set<string>();
  readonly own = new Set(['@partial-block']);

  override PartialStatement(partial: hbs.AST.PartialStatement): void {
    this.drawn.add((partial.name as hbs.AST.PathExpression).original);
    super.PartialStatement(partial);
  }

  override PartialBlockStatement(partial: hbs.AST.PartialBlockStatement): void {
    this.drawn.add((partial.name as hbs.AST.PathExpression).original);
    super.PartialBlockStatement(partial);
  }

  /** `{{#*inline "part"}}` */
  override DecoratorBlock(part: hbs.AST.DecoratorBlock): void {
    this.own.add((part.params[0] as hbs.AST.StringLiteral).value);
    super.DecoratorBlock(part);
  }
}

let files = findFiles();

/** Where a template is by its id. While somebody writes code, files come and go. */
function fileOf(id: string): string | undefined {
  if (!existsSync(files.get(id) ?? '')) files = findFiles();
  return files.get(id);
}

function findFiles(): Map<string, string> {
  const folder = join(import.meta.dirname, '../src');
  const names = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return new Map(
    names
      .filter((name) => name.endsWith(ENDING))
      .map((name) => [basename(name, ENDING), join(folder, name)]),
  );
}
