/** What the elements of a template that carry the attribute `tvl` turn into. */
import { date } from '../../core/dates';
import { myNS } from '../../namespace';
import { textIn } from '../answers/variable';
import type { RepeatIndex } from '../types';
import { answerOf, answersOf, entriesOf, getElementData } from './answers';
import { parseFunction, type ReportFunction } from './functions';
import type { Report } from './report';
import { processRemoveIf } from './rules';

type Work = (element: HTMLElement, repeatIndex: RepeatIndex, report: Report) => void;

const companyVariables: Record<string, string> = {
  address: 'address',
  companyaddress: 'address',
  businessnumber: 'businessnumber',
  companybusinessnumber: 'businessnumber',
  companyabn: 'businessnumber',
  abn: 'businessnumber',
  name: 'tradingName',
  companyname: 'tradingName',
};

const attribute = (element: Element, name: string): string => element.getAttribute(name) ?? '';

const kinds = new Map<string, Work>([
  [
    'variable',
    (element, repeatIndex, report) => {
      if (isLeftOut(element, repeatIndex)) return;
      const answer = answerOf(attribute(element, 'var'), repeatIndex);
      if (answer) getElementData(element, answer, report);
    },
  ],
  ['condition', isLeftOut],
  [
    'company',
    (element) => {
      const name = attribute(element, 'var');
      const known = companyVariables[name.toLowerCase()] ?? name;
      element.replaceWith(textIn(myNS.session.companyVars, known));
    },
  ],
  [
    'user',
    (element) => {
      const name = attribute(element, 'var');
      const isLogin = name === 'userName' || name === 'username';
      const { username } = myNS.settings;
      element.replaceWith(isLogin ? username : textIn(myNS.session.userVars, name));
    },
  ],
  ['date', (element) => element.replaceWith(date(element.getAttribute('var') ?? 'd M Y'))],
  [
    'function',
    (element, repeatIndex, report) => {
      const wanted = JSON.parse(attribute(element, 'function'));
      const functions: ReportFunction[] = Array.isArray(wanted[0]) ? wanted : [wanted];
      for (const each of functions) parseFunction(element, repeatIndex, each, report);
    },
  ],
  ['each', repeat],
]);

/**
 * Fills in what is marked inside an element, with the answers at an index. What goes wrong with one
 * mark, such as a condition on an answer that isn't there, empties its element and no other.
 */
export function processElements(
  container: HTMLElement,
  repeatIndex: RepeatIndex,
  report: Report,
): void {
  for (const element of container.querySelectorAll<HTMLElement>('[tvl]')) {
    // It may have gone with the element around it.
    if (!container.contains(element)) continue;
    const work = kinds.get(attribute(element, 'tvl'));
    element.removeAttribute('tvl');
    try {
      work?.(element, repeatIndex, report);
    } catch {
      element.replaceChildren();
    }
  }
}

function isLeftOut(element: HTMLElement, repeatIndex: RepeatIndex): boolean {
  const rules = element.getAttribute('remove_if');
  return rules !== null && processRemoveIf(element, repeatIndex, JSON.parse(rules));
}

/** Puts a copy in the place of an element for each entry of a field. */
function repeat(element: HTMLElement, repeatIndex: RepeatIndex, report: Report): void {
  const field = attribute(element, 'objectname');
  const around = Object.keys(answersOf(attribute(element, 'parent')) ?? {});
  for (const index of around.length > 0 ? around : [repeatIndex]) {
    for (const entry of entriesOf(field, index)) {
      const copy = element.cloneNode(true) as HTMLElement;
      copy.dataset.rc = entry;
      if (isLeftOut(copy, entry)) continue;
      report.processElements(copy, entry);
      element.before(copy);
    }
  }
  element.remove();
}
