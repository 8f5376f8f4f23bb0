/*
 * Checks the preview of a form's report: which templates it offers, which one it shows, and what
 * becomes of a template's markup inside the frame. Each test stores templates as files of the form
 * or lets them be downloaded, calls previewPage.init, and reads the document in the frame. The
 * number of the form grows with each test, so that templates kept by one aren't found by the next.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { dataFiles, inFolder, writeFile } from '../../api/file-tree/data-files';
import { reportFileName } from '../../api/form/report-templates';
import { wait } from '../../core/wait';
import { openForm } from '../../form/open-form';
import { myNS } from '../../namespace';
import { activePage, find } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { answersTo, section, showForm, text } from '../../testing/open-form';
import { previewPage } from './previewPage';

let company: TestCompany;
let formID = 600;

beforeAll(() => {
  freshDevice();
  myNS.session.companyID = 4120;
});
beforeEach(async () => {
  company = await sampleCompany();
  const topic = { ...text('Topic'), name: 'topic' };
  await showForm([section([topic])], answersTo(topic, { 0: { text: 'Ladders' } }));
  // Each test has templates of its own.
  formID += 1;
  // Has to match the number given to init and the folder that keep writes to.
  openForm.formID = formID;
});
afterEach(() => previewPage.close());

const keep = (title: string, template: string): Promise<void> =>
  writeFile(`forms/${formID}`, reportFileName(title), template);

const frame = (): HTMLIFrameElement => find(document, '#preview_iframe');
/**
 * Looked up anew on each call, since choosing another template may replace the document in the
 * frame.
 */
const report = (): HTMLElement | null | undefined => frame().contentDocument?.body;
const chooser = (): HTMLSelectElement => find(document, '#preview_selection');
const titles = (): string[] => [...chooser().options].map((option) => option.value);

function choose(title: string): void {
  chooser().value = title;
  // Setting the value from code fires no change event, so it is sent by hand.
  chooser().dispatchEvent(new Event('change'));
}

test('opens on the template that the company has made, and shows the one chosen last', async () => {
  await keep('Minimal Report', 'Minimal: [action:id]');
  // The title has two spaces and a slash, so it must survive the way through reportFileName and
  // back unchanged.
  await keep('Quote  3/4', 'Quote on <i tvl="variable" var="topic"></i>');
  await previewPage.init(formID);
  expect(titles().sort()).toEqual(['Minimal Report', 'Quote  3/4']);
  expect(chooser().value).toBe('Quote  3/4');
  await expect.poll(() => report()?.textContent).toBe('Quote on Ladders');
  // Nothing is awaited between the choices, so their loads overlap and only the last may be drawn.
  choose('Minimal Report');
  choose('Quote  3/4');
  choose('Minimal Report');
  await expect.poll(() => report()?.textContent).toBe('Minimal: 00000');
  choose('Quote  3/4');
  choose('Minimal Report');
  // Whoever asks for both after the preview has them after the preview.
  for (const title of titles()) {
    // Reads the same files after the preview has asked for them, so its own reads are done by the
    // time the final check runs. Without this the check could pass before a late template had its
    // chance to overwrite the right one.
    await (await dataFiles.read(inFolder(`forms/${formID}`, reportFileName(title)))).text();
  }
  await wait();
  expect(report()?.textContent).toBe('Minimal: 00000');
});

test('templates that the device lacks are downloaded, once', async () => {
  const path = `form/4120/${formID}/reports/`;
  // The answer is plain text: a marker line with the title, then the template.
  await company.reply('file', path, { body: '===REPORT===Minimal Report\nPlain' });
  await previewPage.init(formID);
  expect(document.querySelector('.preloader')).toBeNull();
  await expect.poll(() => report()?.textContent).toBe('Plain');
  previewPage.close();
  expect([previewPage.modalView, document.getElementById('form-preview-modal')]).toEqual([
    null,
    null,
  ]);

  // This form has no templates on the device or in the sample company, so the chooser stays empty.
  formID += 1;
  await previewPage.init(formID);
  expect(titles()).toEqual([]);
  // One request for each of the two forms.
  expect(await company.requests('file')).toHaveLength(2);
});

test('nothing in a report runs or leads away, and its looks stay', async () => {
  const alert = vi.spyOn(dialogs, 'alert');
  // Every script, handler and script link in the template would set this to true on the outer
  // window.
  Object.assign(window, { stolen: false });
  await keep(
    'Tricky',
    `<html><head><style>body { padding: 40px; color: rgb(1, 2, 3); } .stamp, .seal { position: fixed; }
       @media screen { .seal { position: absolute; } } .form-table { width: 300px; } td span { display: none; }</style>
     <script>parent.stolen = true</script></head>
     <body><img src="none:" onerror="parent.stolen = true"><svg onload="parent.stolen = true"></svg>
     <iframe srcdoc="<script>parent.parent.stolen = true</script>"></iframe>
     <a href="https://elsewhere.example/" target="_self">Away</a><a href="javascript:parent.stolen = true">Run</a>
     <svg><a href="data:text/html,Elsewhere"><text>Drawn</text></a></svg>
     <table class="form-table"><tr><td width="90"><span>in a cell</span></td><td width="40%"></td></tr></table>
     <p class="stamp seal">Paid</p><img id="sized" src="data:,?width=120&height=30"></body></html>`,
  );
  await previewPage.init(formID);
  await expect.poll(() => report()?.textContent).toContain('Paid');
  const inside = frame().contentDocument as Document;
  for (const link of inside.querySelectorAll('a')) link.dispatchEvent(new MouseEvent('click'));
  // Loading errors and navigation happen a moment later, so checking at once would prove nothing.
  await wait(300);
  expect('stolen' in window && window.stolen).toBe(false);
  // Following a link would put another document in the frame; the same object means that neither
  // click led away.
  expect(frame().contentDocument).toBe(inside);
  expect(alert).not.toHaveBeenCalled();

  const look = (selector: string): CSSStyleDeclaration =>
    (inside.defaultView as Window).getComputedStyle(find(inside, selector));
  // The template's padding of 40px is dropped while its colour stays.
  expect([look('body').padding, look('body').color]).toEqual(['0px', 'rgb(1, 2, 3)']);
  // The stamp was fixed and the span hidden; both are brought back into the normal flow.
  expect([look('.stamp').position, look('td span').display]).toEqual(['static', 'inline']);
  // A bare width of 90 becomes pixels, while a percentage is kept as it is.
  expect(find(inside, 'td').style.width).toBe('90px');
  expect(find(inside, 'td + td').style.width).toBe('40%');
  // The size comes from width and height in the address of the image.
  expect([look('#sized').width, look('#sized').height]).toEqual(['120px', '30px']);
  // The template asks for 300px, yet the table fills the body.
  expect(find(inside, 'table').offsetWidth).toBe(inside.body.clientWidth);
});

test('the report is as wide as paper, on a phone too', async () => {
  await keep('One', 'One');
  await previewPage.init(formID);
  expect(frame().getBoundingClientRect().width).toBe(794);
  // The wrapper follows the window while the frame keeps its own width, however narrow the screen.
  expect(find(document, '#preview_iframe_wrapper').offsetWidth).toBe(window.innerWidth - 15);
});

test('a form that has been left meanwhile gets no preview', async () => {
  // Not awaited yet: the form has to be cleared while init is still at work.
  const opened = previewPage.init(formID);
  openForm.clear();
  await opened;
  expect(previewPage.modalView).toBeNull();
  expect(activePage()?.name).toBe('form');
});
