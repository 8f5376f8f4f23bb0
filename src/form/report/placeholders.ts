/** What stands in a template's text in brackets: `[resource:Floor plan]`, `[action:title]`. */
import { resources } from '../../api/db/resources/resources';
import { paths } from '../../api/file-tree/paths';
import { attrEncode } from '../../core/text';
import { pageAddress } from '../../platform/files/page-address';
import { openForm } from '../open-form';

/** Editors write the brackets in an address as %5B and %5D. */
const PLACEHOLDER = /(?:\[|%5[Bb])(resource|image|action):(.*?)(?:\]|%5[Dd])/g;

const PAGE_BREAK = /\[action:newpage\]/gi;

/** Gives the text with what the placeholders stand for. Those that nobody knows stay. */
export async function fillPlaceholders(template: string, until: AbortSignal): Promise<string> {
  const text = template.replace(PAGE_BREAK, '');
  const found = new Map([...text.matchAll(PLACEHOLDER)].map((match) => [match[0], match]));
  const known = new Map<string, string>();
  await Promise.all(
    Array.from(found, async ([placeholder, [, kind = '', value = '']]) => {
      const replacement = await replacementFor(kind, value, until);
      known.set(placeholder, replacement === undefined ? placeholder : attrEncode(replacement));
    }),
  );
  return text.replace(PLACEHOLDER, (placeholder) => known.get(placeholder) ?? placeholder);
}

async function replacementFor(
  kind: string,
  value: string,
  until: AbortSignal,
): Promise<string | undefined> {
  if (kind === 'resource') return documentAddress(value, until);
  if (kind === 'action') return actions.get(value)?.();
  const isLogo = value === 'logo.png' || value === 'logo.jpg';
  return isLogo ? documentAddress('logo', until) : paths.url.formContent(openForm.formID, value);
}

/** A document of the company: its file if the device has it, else where the server has it. */
async function documentAddress(name: string, until: AbortSignal): Promise<string> {
  const { file, url = '' } = await resources.fetchByName.promise(name);
  return file ? pageAddress(file, until) : url;
}

const nothing = (): string => '';

const actions = new Map<string, () => string>([
  ['latitude', () => String(openForm.formExtraData?.latitude ?? '')],
  ['longitude', () => String(openForm.formExtraData?.longitude ?? '')],
  ['title', () => openForm.formExtraData?.title ?? ''],
  // A form gets its number when it is handed in.
  ['id', () => '00000'],
  ['confidential', nothing],
  ['promo', nothing],
  ['versionControl', nothing],
  ['newpage', nothing],
]);
