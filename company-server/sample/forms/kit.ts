import { atHour, type Entry } from '../../entries.ts';

type Settings = Record<string, unknown>;

/** An element as it is written here; the definition gives it a number. */
export interface Element {
  name: string;
  objecttype: string;
  content: Settings;
  children?: Element[];
}

/**
 * Stands for the number of the element of this name: as a value, as a key or, in quotes, within a text.
 * So a label mentions an answer: `<i class="mention" data-id="${to('client')}"></i>`.
 */
export const to = (name: string): string => `@${name}`;

/** Elements that ask something. */
const asking =
  (objecttype: string, settings: Settings = {}) =>
  (name: string, question: string, more: Settings = {}): Element => ({
    name,
    objecttype,
    content: { question, visible: 1, required: 0, locked: '0', ...settings, ...more },
  });

export const text = asking('formText', { choiceType: 'text', lookupTable: '0' });
export const notes = asking('formText', { choiceType: 'text', lookupTable: '0', multiline: true });
export const number = asking('formText', { choiceType: 'number', lookupTable: '0' });
export const money = asking('formText', { choiceType: 'currency', lookupTable: '0' });
export const date = asking('formText', { choiceType: 'date', lookupTable: '0' });
export const time = asking('formText', { choiceType: 'time', lookupTable: '0' });
export const email = asking('formText', { choiceType: 'email', lookupTable: '0' });
export const phone = asking('formText', { choiceType: 'tel', lookupTable: '0' });
export const place = asking('formText', { choiceType: 'location', lookupTable: '0' });
export const barcode = asking('formBarcode', { dbLinkID: '0' });
export const position = asking('formGPS', { autocapture: '0' });
export const slider = asking('formSlider', { slideMin: 0, slideMax: 10, slideStep: 1 });
export const signature = asking('formSignature');
export const photos = asking('formPhoto', { defaultTags: '' });
export const attachments = asking('formAttachment');
export const recording = asking('formRecord');
export const client = asking('formCRM', { searchMode: 'default', displaySetting: 'default' });
export const site = asking('formCRMLocation', { displaySetting: 'default', links: {} });
export const asset = asking('formAssetItem');
export const payment = asking('formPayment', {
  paymentType: 'stripe',
  includeTax: true,
  taxAmount: 0.1,
  emailFrom: 0,
  amountFrom: '',
});
export const sketch = asking('formCanvas', {
  width: 1024,
  height: 768,
  gridCol: 32,
  gridRow: 32,
  displayGrid: true,
  resourceEntry: 0,
  autoLegend: '',
  icons: [],
});

/**
 * Settings of a text field that finds rows of a table: the column of their title, further columns by the
 * words for them, and which elements are filled from which column.
 */
export const finds = (
  lookupTable: string,
  main: string,
  shown: Settings,
  filled: Record<string, string>,
  more: Settings = {},
): Settings => ({
  lookupTable,
  lookupDisplay: {
    main,
    items: keyed(Object.entries(shown).map(([name, dbcol]) => ({ name, dbcol }))),
  },
  lookupSettings: keyed(
    Object.entries(filled).map(([name, entry]) => ({ objectid: to(name), entry })),
  ),
  lookupSettingsFilter: {},
  lookupSettingsGroupBy: {},
  lookupSettingsMultiRow: false,
  ...more,
});

const keyed = (items: object[]): Settings =>
  Object.fromEntries(items.map((item, index) => [index + 1, item]));

export const calculation = (
  name: string,
  question: string,
  formula: string,
  more: Settings = {},
): Element =>
  asking('formCalculate', { calculation: formula, decimalSpaces: 2, preText: '', postText: '' })(
    name,
    question,
    more,
  );

/** Options are texts, or texts with what choosing them does to other elements. */
type Option = string | [text: string, rules: Record<string, Settings>];

export const choice = (
  name: string,
  question: string,
  choiceType: 'dropdown' | 'checkbox' | 'radio' | 'button',
  options: Option[],
  more: Settings = {},
): Element => {
  const value = options.map((option, index) => {
    const [item, event] = typeof option === 'string' ? [option] : option;
    return [index + 1, { item, ...(event && { event }) }];
  });
  return asking('formMultiple', {
    choiceType,
    value: Object.fromEntries(value),
    allowOther: '0',
    dataSource: '0',
    linkedList: 0,
    copyTo: 0,
  })(name, question, more);
};

export const label = (name: string, value: string, more: Settings = {}): Element => ({
  name,
  objecttype: 'formLabel',
  content: { value, visible: 1, bold: false, fontSize: '14px', ...more },
});

export const picture = (name: string, question: string, image: string): Element => ({
  name,
  objecttype: 'formInlineImage',
  content: { question, visible: 1, resourceEntry: image },
});

/** Shapes the printed report only. */
export const printed = (name: string, objecttype: 'formPageSplit' | 'formLineSpace'): Element => ({
  name,
  objecttype,
  content: { visible: 1 },
});

/** Elements that are answered once for each entry. */
const repeating =
  (objecttype: string, settings: Settings = {}) =>
  (name: string, value: string, children: Element[], more: Settings = {}): Element => ({
    name,
    objecttype,
    content: {
      value,
      question: value,
      visible: 1,
      disableDelete: false,
      disableNewRow: false,
      ...settings,
      ...more,
    },
    children,
  });

export const rows = repeating('formRow', { baseWidth: '640px', autoCol: true, cols: {} });
export const pages = repeating('formRepeatable');
export const assetTable = repeating('formAsset');

interface Section {
  title: string;
  elements: Element[];
  /** The words of the button that adds another one. */
  repeat?: string;
}

interface FormPlan {
  /** Writes its flags as "1" and "0", as older designers did. */
  hasTextFlags?: boolean;
  title: string;
  description: string;
  version?: number;
  safetyFirst?: number;
  kiosk?: number;
  isWeb?: number;
  /** Files of the pictures that a sketch can stamp. */
  icons?: { file: string; title: string; hint: string }[];
  /** Rules by the name of the element whose change runs them. */
  events?: Record<string, unknown>;
  /** Answers that a new form starts with, by element name. */
  defaults?: Record<string, unknown>;
  sections: Section[];
}

export function form(
  id: number,
  { sections, events, defaults, hasTextFlags, ...plan }: FormPlan,
): Entry {
  const written = definitionOf(plan.title, sections);
  const definition = hasTextFlags ? withTextFlags(written) : written;
  return {
    id,
    version: 1,
    safetyFirst: 0,
    kiosk: 0,
    isWeb: 0,
    icons: [],
    dateModified: atHour(9, -(id % 97)),
    ...plan,
    definition,
    events: events ?? {},
    defaults: answersTo(definition, defaults ?? {}),
  };
}

const flags = ['visible', 'required', 'locked', 'repeatable', 'multiline', 'bold'];

const withTextFlags = (definition: Definition): Definition =>
  JSON.parse(JSON.stringify(definition), (name, value) =>
    flags.includes(name) ? String(Number(value)) : value,
  );

export interface Definition {
  header: { name: string; content: Settings; subheader: NumberedSection[] }[];
}

interface NumberedSection extends Numbered {
  question: Numbered[];
}

interface Numbered extends Element {
  id: number;
}

/** Numbers sections, elements and their children in the order in which they stand. */
function definitionOf(title: string, sections: Section[]): Definition {
  const ids: Record<string, number> = {};
  let last = 0;
  const number = (element: Element): Numbered => {
    last += 1;
    ids[element.name] = last;
    return {
      id: last,
      ...element,
      ...(element.children && { children: element.children.map(number) }),
    };
  };
  const subheader = sections.map(({ title: value, elements, repeat }, index) => ({
    ...number({
      name: `section_${index + 1}`,
      objecttype: 'formSubheader',
      content: { value, visible: 1, repeatable: repeat ? 1 : 0, repeatButtonName: repeat ?? '' },
    }),
    question: elements.map(number),
  }));
  const written = JSON.stringify({
    header: [{ name: 'header', content: { value: title }, subheader }],
  });
  return JSON.parse(
    written.replace(/(\\?")@(\w+)\1/g, (_, quote, name) => {
      if (!ids[name]) throw new Error(`The form "${title}" has no element "${name}".`);
      return quote + ids[name] + quote;
    }),
  );
}

/** Answer records for the named elements, as forms store them. */
export function answersTo(definition: Definition, values: Record<string, unknown>): Settings {
  const elements = definition.header.flatMap(({ subheader }) =>
    subheader.flatMap(({ question }) => question),
  );
  const answered = elements.filter(({ name }) => name in values);
  return Object.fromEntries(
    answered.map(({ id, name, objecttype, content }) => [
      id,
      {
        0: {
          id,
          repeatedCount: 0,
          type: objecttype,
          objectname: name,
          visible: true,
          required: Boolean(Number(content.required)),
          value: values[name],
        },
      },
    ]),
  );
}
