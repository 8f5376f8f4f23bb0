import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { resources } from '../../api/db/resources/resources';
import { dataFiles, writeFile } from '../../api/file-tree/data-files';
import { date } from '../../core/dates';
import { myNS, quillaven } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { answersTo, element, entries, section, text } from '../../testing/open-form';
import { openForm } from '../open-form';
import type { AnswerData, FormElement, Section } from '../types';

const FOLDER = '1700000000123';
const life = new AbortController();

beforeAll(async () => {
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  await import('..');
});
beforeEach(() => {
  myNS.config.server = 'https://copperline.example/';
  myNS.settings.username = 'sam';
  Object.assign(myNS.session, {
    companyID: 4120,
    companyVars: { tradingName: 'Copperline <Ltd>', businessnumber: '51 824', region: 'North' },
    userVars: { name: 'Sam Doyle', Name: 'S.' },
  });
});

const named = (name: string, field: FormElement): FormElement => ({ ...field, name });

async function open(sections: Section[], ...answers: AnswerData[]): Promise<void> {
  const { takeDefinition } = await import('../definition/load');
  openForm.init(7);
  const header = [{ content: { value: 'Check' }, subheader: sections }];
  takeDefinition({ header }, Object.assign({}, ...answers));
  Object.assign(openForm, { storeID: FOLDER, submittedMode: true, syncSFID: 40021 });
  openForm.formExtraData = { title: 'Tap & drain', latitude: -33.9, longitude: '' };
}

async function made(template: string): Promise<HTMLElement> {
  const { process } = await import('./process');
  return process(template, life.signal);
}

const markup = async (template: string): Promise<string> => (await made(template)).innerHTML;

const photo = (file: string, more: object = {}): object => ({ file, ...more });

test('placeholders stand for documents, pictures and the form itself', async () => {
  await open([]);
  const find = vi
    .spyOn(resources.fetchByName, 'promise')
    .mockResolvedValue({ url: 'https://x/a"b' });
  expect(
    await markup(
      '<i>[action:id][action:title]</i>[Action:id]%5Baction:latitude%5d[action:NEWPAGE][action:promo]',
    ),
  ).toBe('<i>00000Tap &amp; drain</i>[Action:id]-33.9');
  const report = await made(
    '<img src="%5Bimage:logo.png%5D"><img src="[image:plan.png]"><a href="[resource:Manual]">[what:ever]</a>',
  );
  expect(find.mock.calls).toEqual([['logo'], ['Manual']]);
  expect([...report.querySelectorAll('img')].map((image) => image.getAttribute('src'))).toEqual([
    'https://x/a"b',
    'https://copperline.example/file/content/7/plan.png',
  ]);
  expect(report.textContent).toBe('[what:ever]');
  find.mockResolvedValue({});
  expect(await markup('[image:logo.jpg]')).toBe('');
  find.mockRestore();
});

test('a template is a web page with some tags closed in themselves, and its footer comes last', async () => {
  await open([]);
  expect(
    await markup(
      'a<br/>b<b id="footer"/><img alt="1 /> 2"/><i tvl="date" var="Y"/><u tvl="what"/>c',
    ),
  ).toBe(`a<br>b<img alt="1 /&gt; 2">${date('Y')}<u></u>c<b id="footer"></b>`);
});

test('variables of the company and the worker', async () => {
  await open([]);
  const template = (kind: string, names: string): string =>
    names
      .split(' ')
      .map((name) => `<i tvl="${kind}" var="${name}">?</i>`)
      .join('|');
  expect(await markup(template('company', 'ABN CompanyName region toString'))).toBe(
    '51 824|Copperline &lt;Ltd&gt;|North|',
  );
  expect(await markup(template('user', 'userName name Name email'))).toBe('sam|Sam Doyle|S.|');
});

test('each type of answer is written as reports have it', async () => {
  const fields: [object: FormElement, value: unknown, shown: string][] = [
    [text(''), { text: '<b>Done</b>' }, '&lt;b&gt;Done&lt;/b&gt;'],
    [text('', { choiceType: 'date' }), { text: '5th Mar 2024' }, '05th Mar, 2024'],
    [text('', { choiceType: 'date' }), { text: '' }, ''],
    [element('formBarcode'), { text: 'A-7' }, 'A-7'],
    [
      element('formMultiple'),
      { 2: 'Roof', 1: 'Gate', _1: 'Shed', other: { _1: 'Shed', _2: 'Pit' } },
      'Gate, Roof, Shed',
    ],
    [
      element('formCalculate', { decimalSpaces: 2, postText: 'kg' }),
      { text: '3.14159' },
      '3.14 kg',
    ],
    [
      element('formCalculate', { decimalSpaces: '', postText: 'kg' }),
      { text: '3.14159' },
      '3.14159 kg',
    ],
    [element('formCalculate'), { text: '3.6' }, '4 '],
    [element('formSlider'), '7.5', '7.5'],
    [
      element('formCRM', { displaySetting: 'default' }),
      { clientName: 'Acme', contactName: 'Amy' },
      'Acme Amy',
    ],
    [
      element('formCRM', { displaySetting: 'contact' }),
      { clientName: 'Acme', contactName: '' },
      'Acme',
    ],
    [element('formCRM', { displaySetting: 'id' }), { clientName: 'Acme' }, ''],
    [element('formCRMLocation'), { primaryAddress: '1 Pier Rd' }, '1 Pier Rd'],
    [element('formGPS'), { latitude: 1, longitude: 2 }, 'as it was'],
  ];
  await open(
    [section(fields.map(([field]) => field))],
    ...fields.map(([field, value]) => answersTo(field, { 0: value })),
  );
  const template = fields.map(([{ name }]) => `<p tvl="variable" var="${name}">as it was</p>`);
  const report = await made(`${template.join('')}<p tvl="variable" var="nobody">?</p>`);
  expect([...report.children].map(({ innerHTML }) => innerHTML)).toEqual([
    ...fields.map(([, , shown]) => shown),
    '?',
  ]);
});

test('a rule takes its element away, or leaves it', async () => {
  const fields = {
    state: element('formMultiple'),
    note: text('', { visible: 0 }),
    place: text(''),
    level: element('formSlider'),
    photos: element('formPhoto'),
    plan: element('formCanvas'),
    signed: element('formSignature'),
    stamped: element('formSignature'),
  };
  const values: Record<keyof typeof fields, Record<string, unknown>> = {
    state: { 0: { 1: 'Yes', _1: 'So so', other: { _1: 'So so' } }, 1: { 1: 'No' } },
    note: { 0: { text: '' } },
    place: { 0: { text: 'Gate', lat: -33.9 }, 1: { text: 'Roof', lat: '' } },
    level: { 0: '0' },
    photos: { 0: { img: {} }, 1: { img: { 1: photo('a.jpg') } } },
    plan: { 0: { data: { layers: [] } }, 1: { data: { layers: [{ key: 'a' }] } } },
    signed: { 0: { json: [] } },
    stamped: { 0: { base64: 'data:' } },
  };
  const all = Object.entries(fields).map(([name, field]) => named(name, field));
  await open(
    [section(all)],
    ...all.map((field) => answersTo(field, values[field.name as keyof typeof fields])),
  );
  Object.assign(openForm.storeData[fields.note.id]?.[0] ?? {}, { visible: false });

  const { processRemoveIf } = await import('./rules');
  type Rule = Parameters<typeof processRemoveIf>[2];
  const cases: [rule: unknown[], index: number, removes: boolean][] = [
    [['noGeoCoords', 'place'], 0, false],
    [['noGeoCoords', 'place'], 1, true],
    [['noPhoto', 'photos'], 0, true],
    [['noPhoto', 'photos'], 1, false],
    [['noPhoto', 'photos', 'any'], 0, false],
    [['noPhoto', 'plan'], 0, true],
    [['noPhoto', 'plan'], 1, false],
    [['noPhoto', 'plan', 'any'], 1, true],
    [['noPhoto', 'state'], 0, true],
    [['noPhoto', 'nobody'], 0, true],
    [['isInvisible', 'note'], 0, true],
    [['isInvisible', 'place'], 0, false],
    [['isInvisible', 'nobody'], 0, false],
    [['chosen', 'state', 'yes'], 0, true],
    [['chosen', 'state', 'yes'], 1, false],
    [['chosen', 'state', '__other__'], 0, true],
    [['chosen', 'state', '__other__'], 1, false],
    [['chosen', 'state', 'yes', 'any'], 0, false],
    [['chosen', 'state', 'No', 'any'], 0, true],
    [['notChosen', 'state', 'No'], 0, true],
    [['notChosen', 'state', 'No', 'any'], 0, false],
    [['notChosen', 'nobody', 'No'], 0, true],
    [['noSignature', 'signed'], 0, true],
    [['noSignature', 'stamped'], 0, false],
    [['noSignature', 'nobody'], 0, false],
    [['noAnswer', 'note'], 0, true],
    [['noAnswer', 'place'], 0, false],
    [['noAnswer', 'level'], 0, true],
    [['noAnswer', 'nobody'], 0, true],
    [['constructor', 'place'], 0, false],
    [
      [
        ['noAnswer', 'place'],
        ['noAnswer', 'note'],
      ],
      0,
      true,
    ],
  ];
  for (const [rule, index, removes] of cases) {
    const inside = document.createElement('div');
    const part = inside.appendChild(document.createElement('p'));
    const message = `${JSON.stringify(rule)} at ${index}`;
    expect(processRemoveIf(part, index, rule as Rule), message).toBe(removes);
    expect(inside.childElementCount, message).toBe(removes ? 0 : 1);
  }
});

test('what goes wrong with one mark empties its element and no other', async () => {
  const topic = named('topic', text(''));
  await open([section([topic])], answersTo(topic, { 0: { text: 'Ladders' } }));
  expect(
    await markup(
      `<p tvl="condition" remove_if="[">a</p>
       <p tvl="condition" remove_if='["noGeoCoords", "nobody"]'>b</p>
       <p tvl="condition" remove_if='["noAnswer", "nobody"]'><b tvl="variable" var="topic"></b></p>
       <p tvl="condition"><b tvl="variable" var="topic"></b></p>`.replaceAll(/\n\s+/g, ''),
    ),
  ).toBe(
    `<p remove_if="["></p><p remove_if="[&quot;noGeoCoords&quot;, &quot;nobody&quot;]"></p><p><b var="topic">Ladders</b></p>`,
  );
});

test('a part is repeated for each entry, and in it another for each of its own', async () => {
  const tool = named('tool', text(''));
  const rows = named('tools', element('formRow', {}, { children: [tool] }));
  const room = named('room', text(''));
  const asset = named('pumps', element('formAsset', {}, { children: [] }));
  const rooms = { ...section([room, rows], { repeatable: 1 }), name: 'rooms' };
  await open(
    [rooms, section([asset])],
    answersTo(rooms, { 0: null, 1: null }),
    answersTo(room, { 0: { text: 'Attic' }, 1: { text: 'Cellar' } }),
    answersTo(rows, { 0: entries('0_1', '0_2'), 1: entries('1_1') }),
    answersTo(tool, { '0_1': { text: 'Saw' }, '0_2': { text: '' }, '1_1': { text: 'Pump' } }),
    answersTo(asset, { 0: { ...entries('0_1', '0_2', '0_3'), inPdf: { '0_1': 0, '0_3': '1' } } }),
  );
  const stored = JSON.stringify(openForm.storeData);
  const shown = async (template: string): Promise<string[]> =>
    [...(await made(template)).querySelectorAll<HTMLElement>('[data-rc]')].map(
      ({ dataset, firstChild }) => `${dataset.rc} ${firstChild?.textContent}`,
    );
  const tools = `<li tvl="each" objectname="tools" remove_if='["noAnswer", "tool"]'><i tvl="variable" var="tool"></i></li>`;
  expect(
    await shown(`<ul tvl="each" objectname="rooms"><b tvl="variable" var="room"></b>${tools}</ul>`),
  ).toEqual(['0 Attic', '0_1 Saw', '1 Cellar', '1_1 Pump']);
  expect(await shown(tools.replace('>', ' parent="rooms">'))).toEqual(['0_1 Saw', '1_1 Pump']);
  expect(await shown('<p tvl="each" objectname="pumps">pump</p>')).toEqual([
    '0_2 pump',
    '0_3 pump',
  ]);
  expect(await markup('<p tvl="each" objectname="nobody">pump</p>')).toBe('');
  expect(JSON.stringify(openForm.storeData)).toBe(stored);
});

test('photos fill the pictures of a part, which is repeated until all are shown', async () => {
  const field = named('photos', element('formPhoto'));
  const img = {
    1: photo('a b.jpg'),
    2: photo('kept.jpg'),
    3: photo('c.jpg', { copyFrom: 39000 }),
    4: photo('d.jpg', { cacheurl: 'https://cache/d.jpg' }),
    5: photo('e.jpg'),
  };
  await open([section([field])], answersTo(field, { 0: { img } }));
  await writeFile(FOLDER, 'kept.jpg', 'a picture');
  const report = await made(
    '<p tvl="variable" var="photos"><img max-width="200" src="none.png"><img><b tvl="company" var="region"></b></p>',
  );
  const pictures = [...report.querySelectorAll('img')];
  await vi.waitFor(() => expect(pictures.filter(({ src }) => src)).toHaveLength(5));
  const upload = 'https://copperline.example/file/upload';
  expect(pictures.map((image) => image.getAttribute('src'))).toEqual([
    `${upload}/40021/a b.jpg`,
    expect.stringMatching(/^blob:/),
    `${upload}/39000/c.jpg`,
    'https://cache/d.jpg',
    `${upload}/40021/e.jpg`,
  ]);
  expect(pictures.map(({ style }) => style.maxWidth)).toEqual(['200px', '', '200px', '', '200px']);
  expect([...report.children].map((part) => part.textContent)).toEqual(['North', 'North', 'North']);
  expect(await markup('<p tvl="variable" var="photos">No picture</p>')).toBe('');
});

test('a picture that takes its time keeps nobody waiting', async () => {
  const field = named('photos', element('formPhoto'));
  await open([section([field])], answersTo(field, { 0: { img: { 1: photo('slow.jpg') } } }));
  let found = (): void => {};
  vi.spyOn(dataFiles, 'read').mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        found = () => resolve(new File(['a picture'], 'slow.jpg'));
      }),
  );
  const report = await made('<p tvl="variable" var="photos"><img></p>');
  const [picture] = report.querySelectorAll('img');
  expect(picture?.getAttribute('src')).toBeNull();
  found();
  await expect.poll(() => picture?.src).toMatch(/^blob:/);
});

test('the photos of all instances are laid out in rows', async () => {
  const field = named('photos', element('formPhoto'));
  const rooms = { ...section([field], { repeatable: 1 }), name: 'rooms' };
  const img = (...files: string[]): object => ({ img: { ...files.map((file) => photo(file)) } });
  await open(
    [rooms],
    answersTo(rooms, { 0: null, 1: null, 2: null }),
    answersTo(field, { 0: img('1', '2', '3', '4'), 1: img(), 2: img('5') }),
  );
  for (const wanted of ['"photos", 3', '"rooms", "photos", 3']) {
    const report = await made(
      `<table><tr tvl="function" function='["value", "flattenImages", ${wanted}]'><td><img max-height="90"></td></tr></table>`,
    );
    const pictures = [...report.querySelectorAll('img')];
    await vi.waitFor(() => expect(pictures.filter(({ src }) => src)).toHaveLength(5));
    const rows = [...report.querySelectorAll('tr')].map(({ cells }) =>
      [...cells].map((cell) => cell.querySelector('img')?.src.split('/').pop() ?? ''),
    );
    expect(rows).toEqual([
      ['1', '2', '3'],
      ['4', '', ''],
      ['5', '', ''],
    ]);
  }
});

test('a box is ticked when one of its options has been chosen', async () => {
  const field = named('state', element('formMultiple'));
  await open([section([field])], answersTo(field, { 0: { 1: 'Yes', _1: 'So so' } }));
  const isTicked = async (wanted: string): Promise<boolean> =>
    (
      await markup(
        `<input tvl="function" function='[["value", "ImagesShowOnce"], ["value", "checkIfChecked", "state", ${wanted}]]'>`,
      )
    ).includes('checked="checked"');
  expect(
    await Promise.all(['"Yes"', '"yes"', '["No", "Yes"]', '"__OTHER__"'].map(isTicked)),
  ).toEqual([true, false, true, true]);
});

test('signatures and classic drawings become pictures', async () => {
  const drawn = named('drawn', element('formSignature'));
  const stamped = named('stamped', element('formSignature'));
  const plan = named('plan', element('formCanvas', { width: '40', height: '20' }));
  const layers = { data: { layers: [{ key: 'paper' }, { key: 'ink' }] } };
  await open(
    [section([drawn, stamped, plan])],
    answersTo(drawn, { 0: { json: [null, { mx: 1, my: 60, lx: 270, ly: 60 }] } }),
    answersTo(stamped, { 0: { base64: 'data:image/png;base64,AA==' } }),
    answersTo(plan, { 0: layers, 1: { sketch: { jsonPayload: 'a.json' } } }),
  );
  Object.assign(openForm.storeData[stamped.id]?.[0] ?? {}, { hasBase64: true });
  const mark = (name: string): string => `<i tvl="variable" var="${name}" max-width="200">?</i>`;

  const report = await made(mark('drawn') + mark('stamped'));
  const [signature, stamp] = report.querySelectorAll('img');
  expect([signature?.style.maxWidth, stamp?.style.maxWidth]).toEqual(['240px', '']);
  expect(stamp?.src).toBe('data:image/png;base64,AA==');
  const shown = new Image();
  shown.src = signature?.src ?? '';
  await shown.decode();
  expect([shown.width, shown.height, await inkAt(shown, 100, 60)]).toEqual([280, 130, true]);

  // The office has the drawing, this phone hasn't.
  const remote = await made(mark('plan'));
  await vi.waitFor(() =>
    expect(remote.querySelector('img')?.src).toBe(
      `https://copperline.example/file/upload-canvas/40021/${plan.id}.0.png?width=200`,
    ),
  );
  expect(remote.querySelector('img')?.style.cssText).toBe('max-width: 200px;');
  const canvas = document.createElement('canvas');
  canvas.getContext('2d')?.fillRect(0, 0, 10, 10);
  await writeFile(FOLDER, `${plan.id}.0.0.paper.base64.png`, canvas.toDataURL());
  await writeFile(FOLDER, `${plan.id}.0.0.ink.base64.png`, canvas.toDataURL());
  const local = await made(mark('plan'));
  await vi.waitFor(() => expect(local.querySelector('img')?.src).toMatch(/^data:image\/png/));
  const drawing = local.querySelector('img') as HTMLImageElement;
  const whole = new Image();
  whole.src = drawing.src;
  await whole.decode();
  expect([whole.width, whole.height, await inkAt(whole, 5, 5)]).toEqual([40, 20, true]);
});

async function inkAt(picture: HTMLImageElement, x: number, y: number): Promise<boolean> {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const paper = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  paper.drawImage(picture, 0, 0);
  return (paper.getImageData(x, y, 1, 1).data[3] ?? 0) > 0;
}
