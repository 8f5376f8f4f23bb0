/*
 * Offers the job types that the editor holds and, once one is chosen, fills the form from it. The
 * type's forms are parsed first, so an unknown type or unreadable forms leave the editor as it
 * was. After that the repeat settings come in, the forms attached so far are taken off, and the
 * texts, the invoice template and the type's own forms take their place.
 */
import { type Id, recordIn, sameId } from '../../core/values';
import { find, selectOrAddValue } from '../../page-kit';
import { control, editor, editorForm, put } from './editor';
import { attach, detachAll, formIDs } from './forms/attached-forms';
import { offerTemplate } from './invoice/choice';
import { calcNextDate, offerInterval } from './recurrence/rows';

interface Recurring {
  opt?: string;
  intervalType?: Id;
  intervalAmount?: Id;
  earlyCreateAmount?: Id;
  endDate?: { jobs?: Id };
}

export function offerJobTypes(): void {
  const select = control<HTMLSelectElement>('jobType');
  // Read before the options are replaced, since that drops the selection. followLists calls this
  // again when newer lists arrive, and the choice then has to be put back.
  const [chosen] = select.selectedOptions;
  const types = Object.values(editor.jobType).map(({ id, name }) => new Option(name, String(id)));
  select.replaceChildren(new Option('Select Job Type', ''), ...types);
  if (chosen) selectOrAddValue(select, chosen.value, chosen.text);
}

/** Fills the editor with what the company has set up for jobs of the chosen type. */
export function selectJobType(): void {
  const chosen = control('jobType').value;
  const type = Object.values(editor.jobType).find(({ id }) => sameId(id, chosen));
  const forms = type && readForms(type.forms);
  if (!type || !forms) return;
  repeatAs(recordIn(type.recurring));
  detachAll();
  put({ title: type.jobTitle, description: type.description });
  offerTemplate(type.invoice);
  // Every key other than these two counts as a group of job forms.
  const { webForms, safetyForms, ...jobForms } = forms;
  for (const formID of formIDs(webForms)) attach('webForm', formID);
  for (const formID of formIDs(safetyForms)) attach('safetyForm', formID);
  for (const formID of formIDs(jobForms)) attach('jobForm', formID);
}

/** A type whose forms can't be read is none to fill a job with. */
function readForms(text: string): Record<string, unknown> | undefined {
  try {
    // The text "null" parses without an error, so it is turned into the same undefined as a failed
    // parse.
    return JSON.parse(text) ?? undefined;
  } catch {
    return;
  }
}

/** A job that is there already can't become a series. */
function repeatAs(recurring: Recurring): void {
  // keepMade hides this section once a job is saved.
  if (recurring.opt !== 'on' || find(editorForm(), '#job_recurring_section').hidden) return;
  control('recurringJob').checked = true;
  offerInterval(recurring.intervalType);
  put({
    earlyCreateAmount: recurring.earlyCreateAmount,
    endNum: recurring.endDate?.jobs,
    intervalType: recurring.intervalType,
    intervalAmount: recurring.intervalAmount,
  });
  calcNextDate();
}
