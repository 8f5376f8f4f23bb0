/**
 * Text templates. The build compiles each `.hbs` file into a module: import a template from its file
 * and call it. One that is chosen by name while the app runs is imported too, and found by its id.
 */
import Handlebars from 'handlebars/runtime';
import { customDatePlugin } from './device-kind';
import { breakEndlessWords } from './endless-words';

export type Template = (record?: unknown) => string;

/** The templates that have been loaded, by id: the name of the file that holds each. */
export const views: Record<string, Template> = {};

/** Previews switch it on: then the markup of each template begins with the template's name. */
export const options = { showTemplates: false };

/**
 * Templates can ask for `@isAndroid`: whether the phone's own date and time pickers are used. They
 * can draw one another, `{{> tOther record}}`.
 */
export function addTemplate(id: string, compiled: TemplateSpecification): Template {
  const render = Handlebars.template(compiled);
  Handlebars.registerPartial(id, render);
  const template: Template = (record) => {
    const markup = breakEndlessWords(render(record, { data: { isAndroid: customDatePlugin } }));
    return import.meta.env.DEV && options.showTemplates
      ? `<div>---${id}---</div>${markup}`
      : markup;
  };
  views[id] = template;
  return template;
}

/** The template of that id. An id that names none of those loaded renders an empty text. */
export const getTemplate = (id: string): Template => views[id] ?? (() => '');
