/*
 * Runs the page hook against the demo server of a test shift and checks what the user is told and
 * shown after rotating or revoking a key. `openPage` mounts the hook and waits for the seeded
 * keys; the tests then add faults to the demo's switches before they write. Toast titles are
 * collected in `titles`, and the outcome is compared with the list of the page or the state of the
 * demo.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { apiKeyId } from '#demo/seed/apiKeys';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useIntegrationsPage } from './useIntegrationsPage';

/**
 * Shared by all tests in the file and emptied before each one, so an expected list such as
 * `['Llave revocada']` also proves that no second toast came.
 */
const titles: string[] = [];
let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  titles.length = 0;
  // `push` returns the new length, so the first toast gets the id "1", the next one "2".
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Waits for the three seeded keys, since `rotate` and the tests look keys up by `last4` in the
 * loaded list.
 */
async function openPage() {
  const { result } = renderHook(useIntegrationsPage, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.query.data).toHaveLength(3));
  const rotate = async (last4: string) => {
    const key = result.current.query.data?.find((one) => one.last4 === last4);
    if (!key) throw new Error('There is no such key.');
    act(() => result.current.rotate(key));
    // Nobody could see the key that is on its way.
    act(() => result.current.dismissSecret());
    // The dismissal just above must have had no effect: the entry is still there, with its secret
    // pending.
    expect(result.current.freshSecret).toMatchObject({ secret: null });
    await waitFor(() => expect(result.current.isBusy).toBe(false));
  };
  return { page: result, rotate };
}

// Looks for the secret in the states of both query caches and in what the hook returns, as text,
// so it is found at any depth.
it('shows a new key once, and keeps it nowhere', async () => {
  const { page, rotate } = await openPage();
  await rotate('90ad');
  const secret = page.current.freshSecret?.secret;
  expect(secret).toMatch(/^kv_live_sk_\w{32}$/);
  const kept = () =>
    JSON.stringify([
      queryClient
        .getMutationCache()
        .getAll()
        .map(({ state }) => state),
      queryClient
        .getQueryCache()
        .getAll()
        .map(({ state }) => state),
      page.current,
    ]);
  // The caches may let go a little later than the dismissal, hence the wait.
  act(() => page.current.dismissSecret());
  await waitFor(() => expect(kept()).not.toContain(secret));
});

// The first two cases leave it open whether the server did the work, so the toast must say so; the
// 403 is a plain refusal and names the failure.
it.each([
  ['was lost', { lose: 'answer' as const }, 'La llave puede haber cambiado'],
  [
    'fails after the work',
    { lose: 'answer' as const, answer: { status: 500 } },
    'La llave puede haber cambiado',
  ],
  ['is a refusal', { answer: { status: 403 } }, 'No se pudo rotar la llave'],
])('says what became of a key when the answer %s', async (_case, fault, title) => {
  const { page, rotate } = await openPage();
  shift.demo.switches.add({ method: 'PATCH', path: 'tenant-api-keys/*/rotate', ...fault });
  await rotate('90ad');
  expect(titles).toEqual([title]);
  expect(page.current.freshSecret).toBeNull();
  // Read from the demo's own state rather than written down per case, so one assertion fits both a
  // rotation that happened and one that didn't.
  const isOver = Boolean(shift.demo.state.apiKeys.get(apiKeyId('Sistema contable'))?.revokedAt);
  const shown = page.current.query.data?.find(({ last4 }) => last4 === '90ad');
  expect(Boolean(shown?.revokedAt)).toBe(isOver);
});

it.each([
  ['the first answer was lost', { lose: 'answer' as const }, {}],
  [
    'a colleague was faster',
    { answer: { status: 409 } },
    { revokedAt: '2026-01-05T12:00:00.000Z' },
  ],
  ['the service had switched it off', { answer: { status: 409 } }, { isActive: false }],
])('says that a key is revoked, also when %s', async (_case, fault, already) => {
  const { page } = await openPage();
  const key = page.current.query.data?.find(({ last4 }) => last4 === '90ad');
  // Changes the key behind the page's back, after the list was loaded, so the page still believes
  // that it can be revoked.
  Object.assign(shift.demo.state.apiKeys.get(key?.id ?? '') ?? {}, already);
  shift.demo.switches.add({ method: 'DELETE', path: 'tenant-api-keys/*', ...fault });
  act(() => key && page.current.revoke(key));
  await waitFor(() => expect(titles).toEqual(['Llave revocada']));
  // The row must differ from the one loaded at first, which shows that the list was brought up to
  // date as well.
  await waitFor(() =>
    expect(page.current.query.data?.find(({ id }) => id === key?.id)).not.toEqual(key),
  );
});
