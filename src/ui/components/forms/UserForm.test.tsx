/*
 * Runs the user form and its helpers in a real browser. The form tests go through the visible
 * page, by label and role, against a test company that answers in place of the server. Other tests
 * call the schema and the photo handler directly, or replace the maps service with a stub. Before
 * each test a fresh company is set up and the host page is pointed at its address.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { showScreen } from '../../../testing/show-screen';
import { setEnvironment } from '../../adapters/adapter';
import { hostPage } from '../../host-page';
import userSchema from '../../validation-schemas/user';
import { AddressAutocomplete } from './fields/AddressAutocomplete';
import { handlePhotoFile } from './fields/handle-photo-file';
import { UserForm } from './UserForm';

/**
 * A locator looks the button up anew at each use, so it can be defined before anything is on
 * screen.
 */
const save = page.getByRole('button', { name: 'Save' });
/**
 * Just the beginning of the form's message; getByText finds it as part of the longer text.
 */
const SUMMARY = 'It looks like one or more fields are invalid.';

let company: TestCompany;

// The host page's settings must name the new company's address before a screen is shown, or its
// requests would have nowhere to go.
beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address }, session: {} };
  setEnvironment('network');
});

test('a new user is checked whole, and joins the usual groups however late they come', async () => {
  const groups = [
    { id: 4, title: 'Plumbers', default: '1' },
    { id: 9, title: 'Office', default: '0' },
  ];
  // The answer is held back until release is called, so that the fields can be filled in before
  // the groups arrive.
  await company.reply('dbtable', 'grouplist', { body: { data: groups }, held: true });
  // An invalid form writes to console.error. The spy keeps that out of the test output and lets
  // the test look at what was written.
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const submit = vi.fn();
  showScreen(
    <UserForm FieldsComponentProps={{ hide: ['meta', 'profilePhoto'] }} onSubmit={submit} />,
  );
  // A loose match for "Name" also finds "Username"; the plain name field comes first on the page.
  await page.getByLabelText('Name', { exact: false }).first().fill('Ana');
  await page.getByLabelText(/^Username/).fill('ana$');
  await page.getByLabelText(/^Password/).fill('hi!!!');
  // From here the default groups are merged into a record that already has a name, username and
  // password. The final check on the name would fail if they overwrote it.
  await company.release();
  await expect.element(page.getByLabelText('Office')).not.toBeChecked();
  // Adds 9 by hand to the default 4, which gives the [4, 9] expected below.
  await page.getByLabelText('Office').click();

  // Three faults at once, a missing email, a "$" in the username and a password of five
  // characters, show that validation doesn't stop at the first.
  await save.click();
  await expect.element(page.getByText('email is a required field')).toBeVisible();
  await expect.element(page.getByText('Username must contain only')).toBeVisible();
  await expect.element(page.getByText('newPassword must be at least 6')).toBeVisible();
  await expect.element(page.getByText(SUMMARY)).toBeVisible();
  expect(submit).not.toHaveBeenCalled();
  // The rejected password must not turn up anywhere in the logged messages.
  expect(JSON.stringify(log.mock.calls)).not.toContain('hi!!!');
  log.mockRestore();

  // A single change clears all field errors, and the summary with them, before the form is checked
  // again. The space in the username is accepted.
  await page.getByLabelText(/^Username/).fill('ana b');
  await expect.element(page.getByText(SUMMARY)).not.toBeInTheDocument();
  await page.getByLabelText(/^Email/).fill('ana@copperline.example');
  await page.getByLabelText(/^Password/).fill('hammer');
  await save.click();
  await vi.waitFor(() => expect(submit).toHaveBeenCalledOnce());
  expect(submit.mock.calls[0]?.[0]).toMatchObject({
    id: 0,
    name: 'Ana',
    userName: 'ana b',
    newPassword: 'hammer',
    groups: [4, 9],
  });
});

test.each([
  ['0412345678', true],
  ['0412 345 678', false],
  ['(02) 5550 1190', true],
  [' 0412345678 ', true],
  ['', true],
  ['12345678', false],
])('the phone number "%s" passes: %s', (phone, passes) => {
  // The other fields are valid and the id marks an existing user, who needs no new password, so
  // the phone number alone decides the result.
  const user = { id: 5, userType: '4', name: 'Ana', email: 'a@b.example', userName: 'ana', phone };
  expect(userSchema.isValidSync(user)).toBe(passes);
});

test('photos are made to fit, and other files refused', async () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  const canvas = new OffscreenCanvas(600, 300);
  canvas.getContext('2d')?.fillRect(0, 0, 600, 300);
  const picture = await canvas.convertToBlob();
  const done = vi.fn();
  // Both files hold a real PNG picture, yet they are refused for their names: one has another
  // extension, the other has no dot at all.
  for (const name of ['me.webp', 'png']) {
    await handlePhotoFile({ target: { files: [new File([picture], name)] } }, done);
  }
  expect(alert).toHaveBeenCalledTimes(2);
  expect(done).not.toHaveBeenCalled();

  // The same picture passes under an extension in capitals.
  await handlePhotoFile({ target: { files: [new File([picture], 'me.PNG')] } }, done);
  const { base64Photo, base64PhotoSmall } = done.mock.calls[0]?.[0] ?? {};
  expect(base64Photo).toBe(base64PhotoSmall);
  const image = await createImageBitmap(await (await fetch(base64Photo)).blob());
  // 600 by 300 shrinks to 300 by 150: the longer side is brought down to 300 and the proportions
  // stay.
  expect([image.width, image.height]).toEqual([300, 150]);
});

test('an address is suggested once people pause, and put together from its parts', async () => {
  const asked: string[] = [];
  // Each part carries a second type, so it has to be found by looking through its types.
  const part = (long_name: string, type: string) => ({ long_name, types: [type, 'political'] });
  // Unit 3 and number 12 join with the road to "3/12 Mill Road". State and country are absent, and
  // come out as empty strings.
  const address_components = [
    part('3', 'subpremise'),
    part('12', 'street_number'),
    part('Mill Road', 'route'),
    part('Sydney', 'locality'),
    part('2000', 'postal_code'),
  ];
  class AutocompleteService {
    getPlacePredictions({ input }: { input: string }, done: (...answer: unknown[]) => void): void {
      asked.push(input);
      done([{ description: '3/12 Mill Road, Sydney', place_id: 'a' }], 'OK');
    }
  }
  class PlacesService {
    getDetails(_: object, done: (...answer: unknown[]) => void): void {
      done({ address_components }, 'OK');
    }
  }
  vi.stubGlobal('google', { maps: { places: { AutocompleteService, PlacesService } } });
  const select = vi.fn();
  // With an undefined value the input is uncontrolled, so the letters stay in it although onChange
  // does nothing.
  showScreen(
    <AddressAutocomplete
      label="Home"
      defaultValue=""
      value={undefined as unknown as string}
      onChange={() => {}}
      onSelectAddress={select}
    />,
  );
  await page.getByLabelText('Home').click();
  // The letters go in without a wait between them, so each restarts the pause and a single
  // request, for "mil", is made.
  for (const letter of 'mil') document.execCommand('insertText', false, letter);
  const suggestion = page.getByRole('menuitem');
  await expect.element(suggestion).toBeVisible();
  expect(asked).toEqual(['mil']);
  // The earlier suggestion stays up while the next pause runs, and can still be clicked.
  await userEvent.keyboard('l');
  expect(suggestion.elements()).toHaveLength(1);
  await suggestion.click();
  expect(select).toHaveBeenCalledWith({
    street1: '3/12 Mill Road',
    street2: '',
    city: 'Sydney',
    state: '',
    country: '',
    postcode: '2000',
  });
  await expect.element(page.getByRole('menuitem')).not.toBeInTheDocument();
  vi.unstubAllGlobals();
});
