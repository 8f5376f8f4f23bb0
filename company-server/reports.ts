import type { Definition, Element } from './sample/forms/kit.ts';

const answered = ({ name }: Element): string => `<td tvl="variable" var="${name}"></td>`;

const row = (element: Element): string => {
  const { name, content, children } = element;
  if (!content.question) return '';
  if (!children) return `<tr><th>${content.question}</th>${answered(element)}</tr>`;
  const cells = children.map(answered).join('');
  return `<tr><th colspan="2">${content.question}</th></tr><tr tvl="each" objectname="${name}">${cells}</tr>`;
};

const page = (title: string, rows: string): string => `<html>
<head><style>th { text-align: left; vertical-align: top; padding-right: 12px; }</style></head>
<body>
<img src="[resource:logo]" width="200"/>
<h1>${title}</h1>
<table>${rows}</table>
<div id="footer">Printed on <span tvl="date"></span> by <span tvl="user" var="firstName"></span></div>
</body>
</html>`;

/** A form's report templates in one text: one for the office, and one that leaves out what is empty. */
export function reportsOf(title: string, definition: Definition): string {
  const elements = definition.header.flatMap(({ subheader }) =>
    subheader.flatMap(({ question }) => question),
  );
  const whole = elements.map(row).join('\n');
  const short = elements
    .filter(({ children }) => !children)
    .map((element) =>
      row(element).replace(
        '<tr>',
        `<tr tvl="condition" remove_if='["noAnswer","${element.name}"]'>`,
      ),
    )
    .join('\n');
  return `===REPORT===Office copy\n${page(title, whole)}\n===REPORT===Customer copy\n${page(title, short)}\n`;
}
