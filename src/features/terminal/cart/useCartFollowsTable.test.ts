/*
 * Renders the hook that keeps the cart at its guests' table and checks which table and label the
 * cart ends with. The tests change orders or tables in a demo shift, invalidate the queries so
 * that the hook sees the change, and wait for the store's place to follow. All of them share one
 * cart store, so those that fill a cart clear it first, and each ends the shift it started.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { tableId } from '#demo/seed/floor';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import type { PosOrder } from '@/domain/orders/types';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { takeCartToOrder } from '@/features/order-detail/actions/useAddItems';
import { useCartFollowsTable } from './useCartFollowsTable';

it('a round goes with its guests when a colleague moves them while others take their table', async () => {
  const { demo, wrapper, end } = await startTestShift();
  const order = found(
    [...demo.state.orders.values()].find((one) => one.tableId && one.status === 'PREPARING'),
    'an order at a table',
  );
  await readTableCode(queryClient, order.tableId);
  await takeCartToOrder(await apiClient.get(`pos-orders/${order.id}`).json<PosOrder>());
  const place = () => useActiveOrderStore.getState().place;
  expect(place().tableId).toBe(order.tableId);
  renderHook(() => useCartFollowsTable(), { wrapper });

  // The order moves while the cart still names the earlier table. The hook finds the round's order
  // among the open ones, and the table of that order goes before the cart's own, so the cart
  // arrives at T5.
  await apiClient.patch(`pos-orders/${order.id}/table`, { json: { tableId: tableId('T5') } });
  await queryClient.invalidateQueries();
  await waitFor(() => expect(place()).toMatchObject({ tableId: tableId('T5'), tableLabel: 'T5' }));
  await end();
});

const COFFEE = {
  productId: 'coffee',
  variantId: null,
  name: 'Café',
  quantity: 1,
  unitPrice: '1800.00',
  options: [],
  notes: null,
  modifierFreeQuota: {},
};
const T3 = tableId('3');
const T4 = tableId('4');
const cart = () => useActiveOrderStore.getState();

// In each row, the second value is the code of the table where the cart is once the tables are
// separated. What a row does meanwhile runs while they are joined, and what it does before runs
// ahead of the hook's first render.
test.each<[cart: string, at: string, meanwhile: () => unknown, before?: () => unknown]>([
  ['that waits', '3', () => undefined],
  ['whose customer gets a name', '3', () => cart().setOrderName('Ana')],
  ['of an app that starts anew', '3', () => useActiveOrderStore.persist.rehydrate()],
  ['that somebody takes to the other table', '4', () => cart().openAtTable(T4, '4')],
  ['that joins an account there', '4', () => cart().setTable(T4, '4', 'account')],
  ['that was sent', '4', () => cart().commit()],
  ['that was sent from its own table', '3', () => undefined, () => cart().commit()],
  [
    'that begins right after it',
    '4',
    () => {
      // The new cart opens at the very table that the old one was led to. If table 3 were still
      // remembered as the chosen one, the hook would take this cart there after the separation.
      cart().clearOrder();
      cart().openAtTable(T4, '4');
    },
  ],
])('of tables that are joined and separated again, a cart %s ends at %s', async (...row) => {
  const [, at, meanwhile, before] = row;
  const { demo, wrapper, end } = await startTestShift();
  cart().clearOrder();
  cart().addItem(COFFEE);
  cart().setTable(T3, '3');
  before?.();
  const table = found(demo.state.tables.get(T3), 'the table');
  const follower = renderHook(() => useCartFollowsTable(), { wrapper });

  table.mergedIntoTableId = T4;
  await queryClient.invalidateQueries();
  // The cart has to reach table 4 before anything else happens. Without this wait, the rows that
  // end at 3 could pass though the cart had never left it.
  await waitFor(() => expect(cart().place).toMatchObject({ tableId: T4, tableLabel: '4' }));
  await meanwhile();
  table.mergedIntoTableId = null;
  await queryClient.invalidateQueries();
  await waitFor(() => expect(cart().place).toMatchObject({ tableId: tableId(at), tableLabel: at }));
  follower.unmount();
  await end();
});

test('a cart has the name that its table has now, unless it was sent with the earlier one', async () => {
  const { demo, wrapper, end } = await startTestShift();
  cart().clearOrder();
  cart().addItem(COFFEE);
  cart().setTable(T3, '3');
  renderHook(() => useCartFollowsTable(), { wrapper });
  const rename = async (code: string) => {
    found(demo.state.tables.get(T3), 'the table').code = code;
    await queryClient.invalidateQueries();
  };
  await rename('Ventana');
  await waitFor(() => expect(cart().place.tableLabel).toBe('Ventana'));
  // From here on the hook only asks that the cart has some label, not that it is the table's
  // present one. So 'Rincón' reaches the table and the cart keeps 'Ventana'.
  cart().commit();
  await rename('Rincón');
  expect(cart().place.tableLabel).toBe('Ventana');
  await end();
});
