/*
 * Turns cell values into what a grid shows, and some of them into text for an export. The
 * renderers for choices look the value up among options and show the label of the match, inside a
 * link if an address is given. Texts that may hold character references go through one decoder,
 * whether for a cell, an export or the text beside a link. Flags are read by the same rule for
 * icons and for the target of chip links.
 */
import { parsePhoneNumberFromString } from 'libphonenumber-js';
import type { ReactElement, ReactNode } from 'react';
import { Chip } from '../components/ui/Chip';
import { HeroIcon } from '../components/ui/icons/HeroIcon';
import {
  ArrowRightIcon,
  CheckCircleIcon,
  OpenElsewhereIcon,
  XCircleIcon,
} from '../components/ui/icons/pictures';
import { DbTableHelpers } from '../helpers/dbtable-helpers';
import { isYes } from './flags';
import { ToggleWithUpdate } from './ToggleWithUpdate';
import type { CellParams, GridOption } from './types';

/** Says that a link leads out of this window. */
export const ExternalLinkIcon = ({ title }: { title: string }): ReactElement => (
  <HeroIcon componentName={OpenElsewhereIcon} title={title} height="h-4" width="w-4" />
);

export const booleanAsIcon = ({ value }: CellParams): ReactElement =>
  isYes(value) ? (
    <HeroIcon componentName={CheckCircleIcon} title="Yes" color="text-green-600" />
  ) : (
    <HeroIcon componentName={XCircleIcon} title="No" color="text-rose-600" />
  );

export const booleanToggleWithUpdate = (
  { row, value }: CellParams,
  updateFunction: (id: unknown, value: 0 | 1) => unknown,
  name: string,
): ReactElement => (
  <ToggleWithUpdate id={row?.id} initialValue={value} updateFunction={updateFunction} name={name} />
);

/**
 * Zero, negative amounts and values that are no number give an empty cell, since NaN > 0 is false
 * too: 12.5 gives "$12.50", -3 gives nothing.
 */
export const moneyRenderer = ({ value }: CellParams): string =>
  Number(value) > 0 ? `$${Number(value).toFixed(2)}` : '';

const isSame = (one: unknown, other: unknown): boolean => String(one) === String(other);
const inLowerCase = (value: unknown): string => String(value).toLowerCase();

export function userRenderer(
  { value }: CellParams,
  users: readonly GridOption[] = [],
  link?: string,
): ReactNode {
  // An empty value, the number 0 included, is never looked up, even if an option has that value.
  const user = value ? users.find((option) => isSame(option.value, value)) : undefined;
  if (!user || !link) return user?.label ?? null;
  return (
    <a href={link} target="_blank" rel="noreferrer">
      {user.label} <ExternalLinkIcon title="Edit User" />
    </a>
  );
}

export function singleSelectRenderer(
  { value }: CellParams,
  values: readonly GridOption[] = [],
  link?: string,
): ReactNode {
  const wanted = inLowerCase(value);
  // Unlike for users, upper and lower case are the same here: "active" finds the option "Active".
  // The first match wins.
  const option = value ? values.find((one) => inLowerCase(one.value) === wanted) : undefined;
  if (!option || !link) return option?.label ?? null;
  return (
    <a href={link} className="text-current">
      {option.label}{' '}
      <HeroIcon componentName={ArrowRightIcon} title="Go to Company" className="ml-1" />
    </a>
  );
}

/**
 * `key` names the member of an option that is compared with the value, for columns that hold
 * something other than the option's `value`. Without a match the export gets an empty text.
 */
export const singleSelectExporter = (
  value: unknown,
  options: readonly GridOption[] = [],
  key = 'value',
): string => options.find((option) => isSame(option[key], value))?.label ?? '';

/** Numbers without a country code are Australian. What is no number stays as it is. */
export function phoneNumberRenderer({ value }: CellParams): ReactNode {
  if (!value) return '';
  const number = parsePhoneNumberFromString(String(value), 'AU');
  return number?.isValid() ? number.formatNational() : (value as ReactNode);
}

/**
 * Null and undefined become an empty text first; `String` alone would show the words "null" and
 * "undefined".
 */
const decoded = (value: unknown): string => DbTableHelpers.replaceHtmlEntities(String(value ?? ''));

export const replaceHtmlEntities = ({ value }: CellParams): string => decoded(value);

/** For a field between quotes in an export file. */
export const exportHtmlEntities = (value: unknown): string => decoded(value).replaceAll('"', '""');

/** The text, and behind it a link to what it tells of. */
export function linkRenderer(
  params: CellParams | undefined,
  url: string,
  type: string,
  newWindow: unknown = true,
): ReactElement | null {
  const value = params?.value;
  // The text "0" is truthy and needs its own check; the number 0 is already caught by the first
  // one.
  if (!value || value === '0') return null;
  const title = `Open ${type}`;
  return (
    <>
      {decoded(value)}{' '}
      <a href={url} title={title} rel="noreferrer" target={newWindow === true ? '_blank' : '_self'}>
        <ExternalLinkIcon title={title} />
      </a>
    </>
  );
}

interface ChipRowOptions {
  /** Each chip links to it, with its own value for "{identifier}". */
  url?: string;
  variant?: string;
  /** What the links open. */
  entity?: string;
  /**
   * Opens a new window for 1, "1" or true. The default of true belongs to the options as a whole,
   * so a caller that passes options without this member gets links in the same window.
   */
  newWindow?: unknown;
}

/** The entries of a list, or the names of an object's members, as chips in a row. */
export function iterableChipRenderer(
  iterable: unknown,
  { url, variant, entity = '', newWindow }: ChipRowOptions = { newWindow: true },
): ReactElement | null {
  // Null has the type "object" and passes this check; it then counts as an object without members
  // and gives an empty row.
  if (typeof iterable !== 'object') return null;
  const entries: unknown[] = Array.isArray(iterable) ? iterable : Object.keys(iterable ?? {});
  const title = `Open ${entity}`;
  const chips = entries.map((entry) => {
    // `Object` turns a null entry into an empty object, where destructuring null would throw. A
    // plain text or number gets neither label nor value, and its own text serves as both: 5 is
    // shown as "5", while { value: 4, label: "Weir" } shows "Weir" and links with 4.
    const { label, value } = Object(entry) as GridOption;
    const name = String(value ?? entry);
    const text = label || name;
    if (!url) return { text, link: {} };
    // Encoded so that a slash or an ampersand in the name can't change the structure of the
    // address.
    const identifier = encodeURIComponent(name);
    const link = {
      component: 'a' as const,
      href: url.replace('{identifier}', () => identifier),
      target: isYes(newWindow) ? '_blank' : '_self',
      rel: 'noreferrer',
      title,
    };
    return { text, link };
  });
  // The place is the key because entries may repeat.
  return (
    <span className="ui-chips">
      {chips.map(({ text, link }, place) => (
        <Chip key={place} variant={variant} {...link}>
          {text}
          {url && <ExternalLinkIcon title={title} />}
        </Chip>
      ))}
    </span>
  );
}
