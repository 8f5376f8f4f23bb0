/** The part of the template engine that the page ships: it draws what the build has compiled. */
declare module 'handlebars/runtime' {
  import Handlebars from 'handlebars';
  export default Handlebars;
}

declare module '*.hbs' {
  import type { Template } from 'src/core/templates';

  const template: Template;
  export default template;
}
