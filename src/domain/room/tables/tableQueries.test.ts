/*
 * Runs the hooks of the room against the demo state of a shift that is started before each test
 * and ended after it. Tests change the demo's records or the stored sales directly, or write
 * through the mutations, and then wait until the hooks show the outcome. What they show combines
 * several sources: the table list, the open orders, the joins between tables and the sales still
 * waiting on the device.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lateLook } from '@/core/writes/changeFields';
import { finishLook } from '@/core/writes/lookLater';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { FRESH } from '@/domain/sales/offline-queue/storage/queuedSale';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { useMergeTables, useUnmergeTables } from './tableEditing';
import { useMoveOrderTable, useOpenOrdersByTable, useTables } from './tableQueries';
import { useRoomTables } from './useRoomTables';

type Choose = () => Promise<unknown>;

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const openFloor = () =>
  renderHook(
    () => ({ tables: useTables(), orders: useOpenOrdersByTable(), move: useMoveOrderTable() }),
    { wrapper: shift.wrapper },
  ).result;

it('shows on the floor where an order has moved to', async () => {
  const floor = openFloor();
  const ordersAt = (code: string) => floor.current.orders.byTableList.get(tableId(code)) ?? [];
  const statusOf = (code: string) =>
    floor.current.tables.data?.find((table) => table.code === code)?.status;
  await waitFor(() => expect(ordersAt('T1')).toHaveLength(1));
  await waitFor(() => expect(statusOf('T1')).toBe('OCCUPIED'));

  // Both lists must have arrived before this: without an order, the id would fall back to an empty
  // string and the move would name none.
  const orderId = ordersAt('T1')[0]?.id ?? '';
  await act(() => floor.current.move.mutateAsync({ orderId, tableId: tableId('T2') }));
  // Both counts stand in one expectation, so an order shown at both tables, or at neither, doesn't
  // pass.
  await waitFor(() => expect([ordersAt('T1').length, ordersAt('T2').length]).toEqual([0, 1]));
  await waitFor(() => expect([statusOf('T1'), statusOf('T2')]).toEqual(['AVAILABLE', 'OCCUPIED']));
});

it('leaves an order and a joined table where people put them last, also when an earlier move arrives late', async () => {
  const { orders, tables } = shift.demo.state;
  const id = tableId('3');
  const table = tables.get(id);
  // This is the record that the demo itself holds, not a copy: `now` reads it again later and has
  // to see what the requests did to it.
  const order = [...orders.values()].find((one) => one.tableId === tableId('T1'));
  if (!order || !table) throw new Error('Nobody sits there.');
  const { move, join, separate } = renderHook(
    () => ({
      move: useMoveOrderTable().mutateAsync,
      join: useMergeTables().mutateAsync,
      separate: useUnmergeTables().mutateAsync,
    }),
    { wrapper: shift.wrapper },
  ).result.current;
  // `path` both picks the request to delay and names the change whose late look is awaited.
  // Separating a table sends to `unmerge`, yet it is recorded under the `merge` path, so both
  // choices about table 3 share one name.
  const choices: { path: string; first: Choose; last: Choose; now: () => unknown }[] = [
    {
      path: `pos-orders/${order.id}/table`,
      first: () => move({ orderId: order.id, tableId: tableId('6') }),
      last: () => move({ orderId: order.id, tableId: tableId('T2') }),
      now: () => order.tableId,
    },
    {
      path: `dining-tables/${id}/merge`,
      first: () => join({ id, intoTableId: tableId('T1') }),
      last: () => separate(id),
      now: () => table.mergedIntoTableId,
    },
  ];
  const told: string[] = [];
  // `push` answers the new length, so the adapter returns "1", "2" and so on while the titles are
  // collected.
  setToastAdapter({ add: ({ title }) => String(told.push(title)) });
  for (const { path, first, last, now } of choices) {
    // The promise runs its callback at once, so `arrive` is the real resolver before anything can
    // call it.
    let arrive = () => {};
    const arrives = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    shift.demo.switches.add({ path, arrives });
    // The sender is told of a failure here, although the write still takes effect once `arrives`
    // resolves.
    await act(() => expect(first()).rejects.toBeInstanceOf(Error));
    await act(last);
    const wanted = now();
    arrive();
    // The late write must first be seen to displace the last choice. Otherwise the final check
    // would pass with nothing having been put back.
    await waitFor(() => expect(now()).not.toBe(wanted));
    await act(() => finishLook(lateLook(path)));
    expect(now()).toBe(wanted);
  }
  expect(told.filter((title) => title.endsWith('había vuelto a lo de antes'))).toEqual([
    `“Mesa de #${order.orderNumber}” había vuelto a lo de antes`,
    '“Mesa 3” había vuelto a lo de antes',
  ]);
});

it('knows where guests sit whose order this device has not sent yet', async () => {
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  const order = { tableId: tableId('3'), items: [] } as unknown as CreatePosOrderDto;
  const createdAt = '2026-03-07T21:00:00.000Z';
  // The sale exists only in this device's store, so the mark on table 3 comes from the offline
  // sales and not from the server's orders.
  await store.enqueue({ ...FRESH, id: 'tab', createdAt, order, adjustments: [], payments: [] });
  const floor = openFloor();
  const taken = () => floor.current.tables.data?.filter(({ hasUnsentOrder }) => hasUnsentOrder);
  // An array given to `toMatchObject` must also agree in length, so no second table may carry the
  // mark.
  await waitFor(() => expect(taken()).toMatchObject([{ code: '3' }]));
  await store.change('tab', () => null);
  await act(refreshOfflineSales);
  expect(taken()).toEqual([]);
});

it('takes joined tables for occupied where only an open order tells of their guests', async () => {
  const { tables } = shift.demo.state;
  // T1 is marked free, which leaves its open order to tell of the guests. That order counts under
  // T2, the table it is joined to.
  Object.assign(tables.get(tableId('T1')) ?? {}, {
    status: 'AVAILABLE',
    mergedIntoTableId: tableId('T2'),
  });
  const room = renderHook(useRoomTables, { wrapper: shift.wrapper }).result;
  const main = () => room.current.tables?.find(({ code }) => code === 'T2');
  await waitFor(() => expect(main()?.status).toBe('OCCUPIED'));
});

it('leaves out tables that are switched off, unless somebody sits at them', async () => {
  const { tables } = shift.demo.state;
  const change = (code: string, changes: object) =>
    Object.assign(tables.get(tableId(code)) ?? {}, changes);
  // Only tables 1 to 6 stay in service. The other eight are switched off, and four of them are
  // still expected below: B2, T1, T2 and T4.
  for (const { code } of tables.values()) change(code, { isActive: /^[1-6]$/.test(code) });
  // Somebody sits at T1, T4 is chosen, and B2 is joined to one that is in service.
  change('T2', { status: 'CLEANING' });
  change('B2', { mergedIntoTableId: tableId('6') });
  // B1 is switched off itself, so being joined to it doesn't keep B3 in the list.
  change('B3', { mergedIntoTableId: tableId('B1') });
  const room = renderHook(() => useRoomTables(tableId('T4')), { wrapper: shift.wrapper }).result;
  const codes = () => room.current.tables?.map(({ code }) => code).sort();
  await waitFor(() =>
    expect(codes()).toEqual(['1', '2', '3', '4', '5', '6', 'B2', 'T1', 'T2', 'T4']),
  );
  // The full list still has all 14, the four left out above among them.
  expect(room.current.allTables).toHaveLength(14);
});

it('shows the tables of the active branch only', async () => {
  const floor = openFloor();
  // Seeing the 14 tables first proves that the empty list below comes from the change of branch.
  // The branch is part of the query's key, and tables of another location are filtered out after
  // loading.
  await waitFor(() => expect(floor.current.tables.data).toHaveLength(14));
  act(() => useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach));
  await waitFor(() => expect(floor.current.tables.data).toEqual([]));
});
