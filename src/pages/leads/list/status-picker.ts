/*
 * Lets people choose a stage from those of the pipeline on show, sends the choice to the server,
 * and on success updates the row in place. The picker and the lead's id wait on statusPicker from
 * init until a tap on the change button calls statusChange.
 */
import { leadCommands } from '../../../api/network/catalogue/leads';
import { failureText } from '../../../api/network/catalogue/notices';
import { type Id, sameId } from '../../../core/values';
import { on, Picker } from '../../../page-kit';
import tPickerLeadStatus from '../../../shell/tPickerLeadStatus.hbs';
import { readLead } from './rows';
import { computeFilter } from './show';
import { stagesOnShow, state } from './state';

/** Moves a lead to another stage of its pipeline. */
export const statusPicker = {
  picker: null as Picker | null,
  leadID: 0 as Id,

  init({ dataset }: HTMLElement): void {
    const stages = stagesOnShow();
    const picker = new Picker({
      cols: [
        {
          textAlign: 'left',
          values: stages.map(({ id }) => id),
          displayValues: stages.map(({ title }) => title),
        },
      ],
      toolbar: tPickerLeadStatus(),
      onClose: () => {
        // An older picker that closes late must not clear the one opened after it.
        if (statusPicker.picker === picker) statusPicker.picker = null;
      },
    });
    Object.assign(statusPicker, { picker, leadID: dataset.key ?? 0 });
    on(picker.open().element, 'click', '.lead-status-change', () => statusPicker.statusChange());
  },

  async statusChange(): Promise<void> {
    // Both are read before the wait, so opening another picker meanwhile doesn't change which one
    // closes.
    const { picker, leadID } = statusPicker;
    const [status] = picker?.value ?? [];
    if (status) {
      let newData: object;
      try {
        ({ newData } = await leadCommands.editLeadStatus.promise(leadID, status));
      } catch (failure) {
        window.alert(failureText(failure));
        return;
      }
      // The server's fields come last and win over the status that was asked for.
      showChange(leadID, { status, ...newData });
    }
    picker?.close();
  },
};

/** People stay where they are in the list. */
function showChange(leadID: Id, changes: object): void {
  const { listdata, vList, list } = state;
  const lead = listdata.find(({ id }) => sameId(id, leadID));
  if (!lead) return;
  readLead(Object.assign(lead, changes), list);
  // Read before the filter is applied again. The lead is changed in place, so the row can still be
  // found in listdata by identity.
  const seen = vList?.itemAtTop;
  computeFilter();
  if (seen) vList?.scrollTo(listdata.indexOf(seen));
}
