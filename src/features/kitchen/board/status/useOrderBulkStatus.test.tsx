/*
 * Runs bulk changes for the kitchen station within a test shift and judges them by the PATCH calls
 * that go out. The list of changes is worked out once and then used again after the lines have
 * moved on, as happens when a cook presses late. The three parts share one shift and depend on
 * their order.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { stationId } from '#demo/seed/stations';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { kdsKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useKdsBoard } from '@/domain/kitchen/screens/kdsBoardQueries';
import { resolveOrderBulkActions } from './orderBulkActions';
import { useOrderBulkStatus } from './useOrderBulkStatus';

const KITCHEN = stationId('Cocina');

it('ends at the first line that is refused, takes one press at a time, and goes on from there', async () => {
  expectFailures();
  const toasts: AddToastOptions[] = [];
  // The new length of the list serves as the id of the toast.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const shift = await startTestShift();
  const { result } = renderHook(
    () => ({ bulk: useOrderBulkStatus(KITCHEN), lines: useKdsBoard(KITCHEN, false).data }),
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.lines).toBeDefined());
  const { start } = resolveOrderBulkActions(result.current.lines ?? [], true);
  const [first, second, third] = start?.map(({ id }) => id) ?? [];
  // Makes sure that a line follows the refused one; otherwise stopping there would prove nothing.
  expect(third).toBeDefined();
  const pathOf = (id?: string) => `kds-screens/${KITCHEN}/items/${id}/status`;
  // The first line goes through and the second is refused, so the third must not be tried.
  shift.demo.switches.add({ path: pathOf(second), answer: { status: 409 } });
  shift.takeCalls();

  // Both presses fall into one act, before a render could have disabled a button. The second has
  // to be dropped by the hook itself.
  act(() => {
    result.current.bulk.run(start ?? []);
    result.current.bulk.run(start ?? []);
  });
  expect(result.current.bulk.isRunning).toBe(true);
  await waitFor(() => expect(result.current.bulk.isRunning).toBe(false));
  const changes = shift.takeCalls().filter((call) => call.startsWith('PATCH'));
  expect(changes).toEqual([`PATCH ${pathOf(first)}`, `PATCH ${pathOf(second)}`]);
  // One refusal gives one toast, and the dropped press adds none.
  expect(toasts).toHaveLength(1);

  // What has begun by then is left alone at the next press.
  act(() => result.current.bulk.run(start ?? []));
  await waitFor(() => expect(result.current.bulk.isRunning).toBe(false));
  // The same list is passed again, but the first line is in progress by now and no longer due, so
  // the second leads.
  const [next] = shift.takeCalls().filter((call) => call.startsWith('PATCH'));
  expect(next).toBe(`PATCH ${pathOf(second)}`);

  // A waiter adds one more of a dish under the question whether all are ready.
  const { finish } = resolveOrderBulkActions(result.current.lines ?? [], true);
  const grown = [...shift.demo.state.orders.values()]
    .flatMap(({ items }) => items)
    .find(({ id }) => id === third);
  if (grown) grown.quantity += 1;
  // The run compares with the cache, so the larger quantity has to be read into it first. With 1
  // read and 2 in the cache, the line is skipped.
  await act(() => queryClient.refetchQueries({ queryKey: kdsKeys.all }));
  act(() => result.current.bulk.run(finish ?? []));
  await waitFor(() => expect(result.current.bulk.isRunning).toBe(false));
  // The grown line is passed over without ending the run: all the others are still changed, in
  // their order.
  const finished = finish?.filter(({ id }) => id !== third).map(({ id }) => `PATCH ${pathOf(id)}`);
  expect(shift.takeCalls().filter((call) => call.startsWith('PATCH'))).toEqual(finished);
  await shift.end();
});
