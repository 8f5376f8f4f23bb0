/*
 * Lists the report templates stored for a form, fetches them from the server when there are none,
 * and shows the chosen one in a popup's iframe. The titles go from init to open, which builds the
 * popup and asks for a first report through change; change reads the template's file and hands it
 * to the ReportFrame. Popup and frame are shared by the whole module, so one preview is open at a
 * time, and the handlers do nothing while modalView is null.
 */
import { log_form_error } from '../../api/base/log-error';
import {
  createDirectory,
  dataFiles,
  getListOfFiles,
  inFolder,
} from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { form } from '../../api/form';
import { reportFileName, reportTitle } from '../../api/form/report-templates';
import { currentOpening } from '../../api/formsync/opening';
import type { Id } from '../../core/values';
import { find, openPopup, type Popup, preloader } from '../../page-kit';
import './preview.css';
import { ReportFrame } from './report-frame';
import tPopupPreview from './tPopupPreview.hbs';

/** Every form has it. Where there is another template, the company has made that for its readers. */
const PLAINEST = 'Minimal Report';

/** A sheet of paper, in pixels. A phone shows a part of it. */
const PAPER_WIDTH = 794;

/**
 * Made anew by open, since a ReportFrame is bound to the one iframe it was given.
 */
let frame: ReportFrame | undefined;

/** How the open form will look to those who get its report. */
export const previewPage = {
  formID: 0 as Id,
  modalView: null as Popup | null,

  /** Opens the preview. Templates that the device lacks are downloaded first. */
  async init(formID: Id, secondTry = false): Promise<void> {
    // Taken before the first await: its signal is checked after the listing and after the
    // download, and once it is aborted no popup opens.
    const opening = currentOpening();
    previewPage.formID = formID;
    const titles = await titlesOf(formID);
    // Only the first try downloads. The second goes on to open even with an empty list, so a form
    // without reports can't loop here.
    if (titles.length === 0 && !secondTry) {
      const endPreloader = preloader.show('Downloading Reports');
      await form.downloadReports(formID).finally(endPreloader);
      if (!opening.signal.aborted) await previewPage.init(formID, true);
    } else if (!opening.signal.aborted) {
      previewPage.open(titles);
    }
  },

  open(titles: readonly string[]): void {
    previewPage.close();
    const popup = openPopup(tPopupPreview({ titles }));
    const { element } = popup;
    previewPage.modalView = popup;
    frame = new ReportFrame(find<HTMLIFrameElement>(element, '#preview_iframe'));
    find(element, '#preview_close').addEventListener('click', previewPage.close);
    const chooser = find<HTMLSelectElement>(element, '#preview_selection');
    // With "Minimal Report" and "Job Sheet" this picks "Job Sheet"; the plainest is taken when
    // there is nothing else.
    chooser.value = titles.find((title) => title !== PLAINEST) ?? PLAINEST;
    chooser.addEventListener('change', previewPage.change);
    // Setting the value in code fires no change event, so the first report has to be asked for
    // here.
    if (titles.length > 0) previewPage.change();
    window.addEventListener('resize', previewPage.resizeFunc);
    previewPage.resizeFunc();
  },

  /** Shows the chosen template. One that can't be read leaves the other on show. */
  change(): void {
    if (!previewPage.modalView) return;
    const { element } = previewPage.modalView;
    const { value: title } = find<HTMLSelectElement>(element, '#preview_selection');
    find(element, '#preview_iframe_wrapper').scrollTo(0, 0);
    const path = inFolder(paths.dir.formReportRelative(previewPage.formID), reportFileName(title));
    // The read is passed as a function, so that show registers the request before reading starts.
    // A slow earlier read then can't replace a later choice.
    frame?.show(async () => (await dataFiles.read(path)).text()).catch(log_form_error);
  },

  resizeFunc(): void {
    if (!previewPage.modalView) return;
    const { element } = previewPage.modalView;
    const height = `${window.innerHeight - 139}px`;
    Object.assign(find(element, '#preview_iframe_wrapper').style, {
      height,
      width: `${window.innerWidth - 15}px`,
    });
    // On a window 400 pixels wide the wrapper gets 385 and the iframe 794, so the page keeps its
    // paper width.
    Object.assign(find(element, '#preview_iframe').style, {
      height,
      width: `${Math.max(PAPER_WIDTH, window.innerWidth)}px`,
    });
  },

  close(): void {
    window.removeEventListener('resize', previewPage.resizeFunc);
    frame?.close();
    previewPage.modalView?.close();
    previewPage.modalView = null;
  },
};

async function titlesOf(formID: Id): Promise<string[]> {
  const folder = paths.dir.formReportRelative(formID);
  await createDirectory(folder);
  const files = await getListOfFiles(folder);
  // Counting this marker file as a template would make an empty folder look filled, and init would
  // skip the download.
  return files.filter(({ name }) => name !== '.nomedia').map(({ name }) => reportTitle(name));
}
