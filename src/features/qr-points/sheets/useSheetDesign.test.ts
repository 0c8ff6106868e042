/*
 * Runs the hook against the demo backend, from reading the design to saving it, and compares what
 * the page shows with what is stored. Requests are delayed or refused through the demo's switches,
 * which brings out the order of saves, the wait for a fresh read and the single notice of failure.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { RESTAURANT } from '#demo/seed/businesses';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useSheetDesign } from './useSheetDesign';

expectFailures();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const open = () => renderHook(useSheetDesign, { wrapper: shift.wrapper });
const stored = () => shift.demo.state.tenantSettings.get(RESTAURANT)?.qrSheetLayout;

async function openAndRead() {
  const sheet = open();
  // The hook takes a design into its own state only after a successful read, so changes have to
  // wait for this.
  await waitFor(() => expect(sheet.result.current.canChange).toBe(true));
  return sheet;
}

test('the latest change is what stays, and a sheet opened meanwhile shows it', async () => {
  const { result, unmount } = await openAndRead();
  shift.takeCalls();
  // Keeps the first save under way while the other four titles arrive.
  shift.demo.switches.add({ method: 'PATCH', path: 'tenant-settings', delayMs: 200 });
  for (const title of ['C', 'Ca', 'Car', 'Cart', 'Carta']) {
    act(() => result.current.change({ title }));
  }
  unmount();
  // Read without waiting: the new hook starts from the unsaved design, which is kept outside the
  // component and survives the unmount.
  expect(open().result.current.layout.title).toBe('Carta');
  await waitFor(() => expect(stored()).toMatchObject({ title: 'Carta', columns: 3 }));
  // 'C' goes out at once; 'Ca', 'Car' and 'Cart' are replaced while it runs, and 'Carta' follows
  // as the second request.
  expect(shift.takeCalls().filter((call) => call === 'PATCH tenant-settings')).toHaveLength(2);
});

test('nothing can change before the design of a colleague is read', async () => {
  await openAndRead();
  const settings = shift.demo.state.tenantSettings.get(RESTAURANT);
  // Changes the stored design behind the hook's back, so what was read before is now outdated.
  Object.assign(settings ?? {}, { qrSheetLayout: { columns: 2 } });
  shift.demo.switches.add({ path: 'tenant-settings', answer: { status: 404 } });
  const { result } = open();
  // Settings from the earlier read don't count; the hook wants a fetch of its own after mounting.
  expect(result.current.canChange).toBe(false);
  await waitFor(() => expect(result.current.isFailed).toBe(true));
  act(() => result.current.retry());
  await waitFor(() => expect(result.current.canChange).toBe(true));
  act(() => result.current.change({ title: 'Carta' }));
  // Designs are saved whole, so two columns remain only if the change was built on the retried
  // read.
  await waitFor(() => expect(stored()).toMatchObject({ title: 'Carta', columns: 2 }));
});

test('a design that is refused is told once, and stays on the page', async () => {
  const told: string[] = [];
  setToastAdapter({ add: ({ title }) => String(told.push(title)) });
  const { result } = await openAndRead();
  shift.demo.switches.add({
    method: 'PATCH',
    path: 'tenant-settings',
    times: 2,
    answer: { status: 403 },
  });
  for (const columns of [4, 5]) {
    shift.takeCalls();
    act(() => result.current.change({ columns }));
    // Waiting here makes two separate failures. A refusal that comes after a newer change is
    // swallowed in favour of that change.
    await waitFor(() => expect(shift.demo.switches.received[0]?.status).toBe(403));
  }
  expect(result.current.layout.columns).toBe(5);
  await waitFor(() => expect(told).toEqual(['No se pudo guardar el diseño']));
  // Both refusals are used up, so this save gets through, with the design people still had in
  // front of them.
  act(() => result.current.change({ columns: 6 }));
  await waitFor(() => expect(stored()).toMatchObject({ columns: 6 }));
});
