/** The tab of forms that have been handed in: a search on the company's server. */
import { formCommands, type SubmittedForms } from '../../../api/network/catalogue/forms';
import { errorAlert, failureText, tellFailure } from '../../../api/network/catalogue/notices';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import {
  type FormRecord,
  fillForm,
  find,
  on,
  openPopup,
  type Page,
  Picker,
  readForm,
  selectValueOrFirst,
} from '../../../page-kit';
import { usePhonePickers } from '../../../page-kit/date-fields';
import { dialogs } from '../../../platform/dialogs';
import { ServerList } from '../../../shell/server-list';
import tPickerLeadStatus from '../../../shell/tPickerLeadStatus.hbs';
import { formloader } from '../../form-loader';
import { lookOf, rowsOf, type Statuses, type SubmittedRow, statusColour } from './rows';
import tSubmittedFilter from './tSubmittedFilter.hbs';
import tSubmittedFormList from './tSubmittedFormList.hbs';
import tSubmittedStatus from './tSubmittedStatus.hbs';

/** Members of the forms list. The filter and the statuses stay for as long as the app runs. */
export const submittedForms = {
  filterData: {} as FormRecord,
  statusCache: {} as Statuses,
  statusColour,
  /** The columns that the server named last. */
  fieldCache: {} as SubmittedForms['fields'],

  /** Asks for a page of the list, which begins anew with it if `isNew` is set. */
  getSubmittedFormList(page = 0, isNew = false): void {
    list?.load(page, isNew);
  },

  /** Adds forms to the list, as the server tells of them. */
  renderList(data: SubmittedForms['data']): void {
    const { fieldCache: fields, statusCache } = submittedForms;
    list?.append(rowsOf({ data, fields }, statusCache));
  },

  showFilter(): void {
    const statuses = Object.entries(submittedForms.statusCache);
    const { element, close } = openPopup(
      tSubmittedFilter({ statuses: statuses.map(([code, text]) => ({ code, text })) }),
    );
    const form = find(element, 'form');
    // A date input would refuse what the phone's pickers write.
    usePhonePickers(form);
    fillForm(form, submittedForms.filterData);
    form.addEventListener('submit', (event) => {
      event.preventDefault();
      submittedForms.filterData = readForm(form);
      close();
      list?.reload();
    });
  },

  openSubmittedForm({ dataset }: HTMLElement): void {
    formloader.openSubmittedForm(dataset.id ?? 0).catch(tellFailure);
  },

  statusPicker: {
    picker: null as Picker | null,
    /** The form whose status is being changed. */
    submittedID: '',

    init({ dataset }: HTMLElement): void {
      const { statusPicker, statusCache } = submittedForms;
      const id = dataset.id ?? '';
      const picker = new Picker({
        cols: [
          {
            textAlign: 'left',
            values: Object.keys(statusCache),
            displayValues: Object.values(statusCache),
          },
        ],
        value: [tagOf(id)?.dataset.status ?? ''],
        toolbar: tPickerLeadStatus(),
        onClose: () => {
          statusPicker.picker = null;
        },
      });
      Object.assign(statusPicker, { picker, submittedID: id });
      on(picker.open().element, 'click', '.lead-status-change', statusPicker.statusChange);
    },

    async statusChange(): Promise<void> {
      const { picker, submittedID } = submittedForms.statusPicker;
      const [status = ''] = picker?.value ?? [];
      try {
        await formCommands.editSubmittedStatus.promise(submittedID, status);
      } catch (failure) {
        void dialogs.alert(failureText(failure));
        return;
      }
      const tag = tagOf(submittedID);
      if (tag) {
        tag.innerHTML = tSubmittedStatus(lookOf(status, submittedForms.statusCache));
        tag.dataset.status = status;
      }
      picker?.close();
    },
  },
};

/** That of the page on which the tab is. */
let list: ServerList<SubmittedRow> | undefined;

const tagOf = (id: string): HTMLElement | null => document.getElementById(`submitted-${id}-tag`);

export function bindSubmittedForms({ element: page }: Page): void {
  const profile = find<HTMLSelectElement>(page, '#nlSubmitted');
  list = new ServerList(find(page, '#submittedForm'), {
    async fetch(number, text) {
      const { filterData, statusCache } = submittedForms;
      // The list itself shows that it waits; nothing keeps people from going back.
      const reply = await formCommands.getSubmittedForms.promise(
        number,
        text,
        profile.value,
        filterData,
        number === 0,
        false,
      );
      submittedForms.fieldCache = reply.fields ?? {};
      return rowsOf(reply, statusCache);
    },
    renderRow: tSubmittedFormList,
    searchForm: find(page, '.formNew_submittedSearch .searchbar'),
  });
  profile.addEventListener('change', () => list?.reload());
  on(page, 'click', '.submitted-filter', submittedForms.showFilter);
  on(page, 'click', '.submitted-form-href', (_event, row) => submittedForms.openSubmittedForm(row));
  on(page, 'click', '.submitted-status', (_event, action) =>
    submittedForms.statusPicker.init(action),
  );
}

/** Asks first how the forms can be chosen and what their statuses are called. */
export async function showSubmittedForms({ element: page, signal }: Page): Promise<void> {
  if (!isOn(quillavenState.offlineMode)) {
    const profiles = await formCommands.getSubmittedProfiles.promise().catch(errorAlert);
    if (!profiles || signal.aborted) return;
    const { status, tabs } = profiles;
    submittedForms.statusCache = { ...status, '-1': status?.['-1'] ?? 'Ok' };
    const select = find<HTMLSelectElement>(page, '#nlSubmitted');
    const chosen = select.value;
    select.replaceChildren(
      new Option('All Submitted Forms', '0'),
      ...Object.entries(tabs ?? {}).map(([id, { title }]) => new Option(title, id)),
    );
    selectValueOrFirst(select, chosen);
  }
  list?.reload();
}
