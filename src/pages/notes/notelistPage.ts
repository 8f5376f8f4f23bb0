import { type Note, type NoteOwner, noteCommands } from '../../api/network/catalogue/notes';
import { type Id, isSetId } from '../../core/values';
import { find, on, pageOf } from '../../page-kit';
import type { CallSubject } from '../../shell/contacts/telephone-link';
import { followChanges } from '../../shell/follow-changes';
import type { DialogField } from '../../shell/popups/dialog-popup';
import { ServerList } from '../../shell/server-list';
import { composeNote } from './composer';
import { followCall, leaveCall, phoneCall } from './phone-call';
import { noteRow } from './rows';
import './tClientViewNotes.hbs';

/**
 * The notes of clients, jobs and locations, which stay on the server. They have no page of their own:
 * whoever shows them draws `tClientViewNotes` and calls `open`.
 */
export const notelistPage = Object.assign(phoneCall, {
  /** Whose notes are listed. A note that is added there becomes theirs. */
  options: {} as NoteOwner,

  /** `newNoteCallback` gets the text of each note that is added to this list. */
  open(options: NoteOwner = {}, newNoteCallback?: (text: string) => void): void {
    notelistPage.options = options;
    newNoteCallbacks.set(options, newNoteCallback);
    notelistPage.init();
  },

  /** Lists the notes anew, if there is a place for them. */
  init(): void {
    const area = [...document.querySelectorAll<HTMLElement>('#notelistOpen_pageContent')].at(-1);
    if (!area) return;
    list = lists.get(area) ?? newList(area);
    list.clear();
    notelistPage.getnotelist(0, true);
  },

  /** Asks for a page of the list, which begins anew with it if `clear` is set. */
  getnotelist(page = 0, clear = false): void {
    list?.load(page, clear);
  },

  renderList(rows: readonly Note[]): void {
    list?.append(rows);
  },

  generateListHTML(rows?: readonly Note[] | Record<string, Note> | null): string {
    const tellsLocation = !isSetId(notelistPage.options.locationID);
    return Object.values(rows ?? [])
      .map((note) => noteRow(note, tellsLocation))
      .join('');
  },

  /** Adds a note to the list. */
  newNote(): void {
    notelistPage.newNotePromise(notelistPage.options).then(notelistPage.init, () => {});
  },

  /** Settles once the note is saved; rejects when people cancel it. */
  newNotePromise(options: NoteOwner): Promise<void> {
    return new Promise((resolve, reject) => {
      composeNote({
        placeholder: 'Content',
        height: 400,
        send: (text) => noteCommands.addNoteV2.promise(options, text, 0, {}),
        onSaved(text) {
          newNoteCallbacks.get(options)?.(text);
          resolve();
        },
        onCancel: reject,
      });
    });
  },

  /** Lets people write a note about a client from anywhere. */
  newNoteNoPage(
    clientID: Id,
    leadID: Id,
    success: (() => void) | null = null,
    phonecall = false,
    other: Record<string, unknown> = {},
    elm: readonly DialogField[] = [],
    elmBefore: readonly DialogField[] = [],
  ): void {
    writeClientNote({
      clientID,
      leadID,
      isCall: phonecall,
      about: other,
      before: elmBefore,
      after: elm,
      onSaved: () => success?.(),
    });
  },

  /** A "Call" link was tapped: opens the note of the call, and counts how long it lasts. */
  registerNoteCall(
    _link: HTMLElement,
    ...[type, id, leadID, clientID, contactID, phoneNumber, invoiceID, jobID, name]: CallSubject
  ): void {
    const contact: DialogField = { type: 'label', title: 'Contact', text: name };
    const lead: DialogField = {
      type: 'label',
      title: 'Lead ID',
      id: 'noteLeadID',
      text: leadID,
    };
    writeClientNote({
      clientID,
      leadID,
      isCall: true,
      about: { type, id, phoneNumber, contactID, invoiceID, jobID },
      before: name ? [contact] : [],
      after: isSetId(leadID) ? [lead] : [],
    });
    followCall();
  },
});

interface ClientNote {
  clientID: Id;
  leadID: Id;
  /** Written during a phone call, whose length goes along. */
  isCall: boolean;
  /** What else the server keeps with the note. */
  about: Record<string, unknown>;
  /** What stands around the box for the note. */
  before: readonly DialogField[];
  after: readonly DialogField[];
  onSaved?(): void;
}

function writeClientNote(draft: ClientNote): void {
  const { clientID, leadID, isCall, about, before, after } = draft;
  const options = { clientID };
  notelistPage.options = options;
  const duration: DialogField = {
    type: 'label',
    title: 'Call Duration',
    id: 'notePhonecall',
    text: '00:00',
  };
  composeNote({
    placeholder: 'Type or use Voice to Text to add notes',
    height: 350,
    before,
    after: isCall ? [duration, ...after] : after,
    send(text) {
      leaveCall();
      const other = { ...about, duration: isCall ? notelistPage.callDuration : 0 };
      return noteCommands.addNoteV2.promise(options, text, leadID, other);
    },
    onSaved: () => draft.onSaved?.(),
  });
}

/** Who opened a list hears of its notes alone: by the options that it was opened with. */
const newNoteCallbacks = new WeakMap<NoteOwner, ((text: string) => void) | undefined>();

/** The list that was opened last. */
let list: ServerList<Note> | undefined;

/** The list in each place that has shown notes: opened again, it drops what it still waited for. */
const lists = new WeakMap<HTMLElement, ServerList<Note>>();

function newList(area: HTMLElement): ServerList<Note> {
  const host = area.closest<HTMLElement>('.popup, .page') ?? document.body;
  const created = new ServerList<Note>(area, {
    async fetch(page, text) {
      return (await noteCommands.fetchNotes.promise(page, notelistPage.options, text)).data;
    },
    renderRow: (note) => notelistPage.generateListHTML([note]),
    searchForm: find(host, '.searchbar:has(#notelistSearch)'),
  });
  on(host, 'click', '.notelist-newNote', notelistPage.newNote);
  const signal = pageOf(area)?.signal;
  if (signal) followChanges(['records'], signal, async () => created.reload());
  lists.set(area, created);
  return created;
}
