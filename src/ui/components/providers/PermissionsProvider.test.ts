/*
 * Checks that the store sends forced requests one at a time, spares the server when permissions
 * are known, and ignores an answer that arrives after a reset. The server's replies are held in
 * answers and released by hand.
 */
import { expect, test, vi } from 'vitest';
import { DbTableHelpers } from '../../helpers/dbtable-helpers';
import { PermissionsStore } from './PermissionsProvider';

const { fetch, reset } = PermissionsStore.getState();

test('permissions are asked for one after the other, and belong to who is signed in', async () => {
  const answers: ((data: object) => void)[] = [];
  vi.spyOn(DbTableHelpers, 'fetchJson').mockImplementation(
    () => new Promise((resolve) => answers.push((data) => resolve({ data }))),
  );
  const both = Promise.all([fetch(true), fetch(true)]);
  expect(answers).toHaveLength(1);
  answers[0]?.({ first: true });
  // The second call looks only every 100 ms whether the first is done, so its request comes with a
  // delay.
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]?.({ second: true });
  await both;
  await fetch();
  expect(answers).toHaveLength(2);
  expect(PermissionsStore.getState().permissions).toEqual({ second: true });

  const late = fetch(true);
  reset();
  answers[2]?.({ third: true });
  await late;
  expect(PermissionsStore.getState()).toMatchObject({ permissions: {}, fetching: false });
});
