import { log_form_error } from '../../api/base/log-error';
import { loadedPage, resizeTextAreas } from '../../page-kit';
import { showSection } from '../../shell/collapsible-sections';
import { withoutGaps } from '../answers/prepare';
import { loadPromise } from '../definition/load';
import type { FieldType } from '../fields/field-type';
import { fieldTypes } from '../fields/list';
import { storeShown } from '../instances/containers';
import { isSection } from '../instances/repeats';
import { openForm } from '../open-form';
import { keepAnswers } from '../saving/keep-answers';
import type { AnswerData, Definition } from '../types';
import { showHeading } from './heading';
import { lock } from './read-only';
import { toggleFilledBlocks } from './sections';
import tFormObject from './tFormObject.hbs';

/** When a form has settled: its rules look at it, and errors are no longer those of drawing it. */
const SETTLING_TIME = 1000;

/** Shows the open form on its page, and reads it first if nobody has. */
export function render(page: HTMLElement): void {
  if (!openForm.loaded && !openForm.submittedMode) {
    loadPromise().then(() => _render(page), openForm.fail);
    return;
  }
  if (!openForm.loaded) takeSubmittedForm();
  _render(page);
}

/** A form that the server holds has come with its page. */
function takeSubmittedForm(): void {
  const { formData, storeData, events, recorded } = loadedPage('formPage')?.submittedModeData ?? {};
  openForm.loadforSubmittedMode(
    formData as unknown as Definition,
    storeData as AnswerData,
    events,
    recorded,
  );
}

/**
 * Draws the form and starts all that runs while it is shown. What a step can't do is reported, and
 * the next one goes on.
 */
export function _render(page: HTMLElement): void {
  const content = page.querySelector<HTMLElement>('#formContent');
  if (!content) return;
  const { firstRun, eventV1 } = openForm;
  // Stored answers have been through this: a second time would undo what was changed since.
  const isNew = firstRun && !openForm.hasStoredAnswers;
  openForm.inRender = true;
  openForm.loading = true;
  for (const [id, answers] of Object.entries(openForm.storeData ?? {})) {
    openForm.storeData[id] = withoutGaps(answers);
  }
  if (isNew) attempt(applyChoiceRules);
  openForm.loading = false;

  attempt(() => {
    content.innerHTML = tFormObject(openForm.formData);
    const firstHead = content.querySelector('.qv-accordion-item');
    if (firstHead) showSection(firstHead, true);
  });
  if (isNew) attempt(calculateAll);
  const { signal } = openForm;
  if (eventV1) setTimeout(() => !signal.aborted && eventV1.warmup(), SETTLING_TIME);
  toggleFilledBlocks(content);
  initContainer(content);
  if (firstRun) openForm.save(undefined, false);
  showHeading(page);
  if (isNew) storeFirstValues(page);
  endRenderSoon();
  openForm.dump.initiate();
  keepAnswers();
  openForm.startSaveFormTimer();
}

function attempt(step: () => void): void {
  try {
    step();
  } catch (error) {
    log_form_error(error);
  }
}

/** Brings to life what has come into the form: boxes that grow, pads, previews, mentions. */
export function initContainer(inside: HTMLElement): void {
  resizeTextAreas(inside);
  for (const { mount } of fieldTypes as readonly FieldType[]) {
    if (mount) attempt(() => mount(inside));
  }
  if (openForm.readOnly) lock(inside);
}

/** What has been chosen for the worker acts on other elements as if they had chosen it. */
function applyChoiceRules(): void {
  const { formProcessList, storeData, objects } = openForm;
  for (const [id, indexes] of Object.entries(formProcessList)) {
    for (const repeatedCount of Object.keys(indexes)) {
      const chosen = storeData[id]?.[repeatedCount]?.value ?? {};
      for (const option of Object.keys(chosen)) {
        objects.formMultiple.doEvent({ id, repeatedCount }, null, option);
      }
    }
  }
}

/** Does all sums for the first time. */
function calculateAll(): void {
  const { formCalcReact, formAssoc, formFlat, storeData, objects } = openForm;
  for (const name of Object.keys(formCalcReact)) {
    const id = formAssoc[name] ?? '';
    const element = formFlat[id];
    const indexes = element && isSection(element) ? [0] : Object.keys(storeData[id] ?? {});
    for (const index of indexes) objects.formCalculate.handle(id, index);
  }
}

/** Fields store what they begin with, and pass it on, as if it had been typed. */
function storeFirstValues(page: HTMLElement): void {
  const fields = '.formText-input, [type="number"], :checked:not(option), textarea, select';
  page.querySelectorAll<HTMLInputElement>(fields).forEach(storeShown);
}

let rendering: ReturnType<typeof setTimeout> | undefined;

function endRenderSoon(): void {
  clearTimeout(rendering);
  rendering = setTimeout(() => {
    openForm.inRender = false;
  }, SETTLING_TIME);
}
