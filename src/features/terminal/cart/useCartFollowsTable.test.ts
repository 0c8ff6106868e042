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

  await apiClient.patch(`pos-orders/${order.id}/table`, { json: { tableId: tableId('T5') } });
  await queryClient.invalidateQueries();
  await waitFor(() => expect(place()).toMatchObject({ tableId: tableId('T5'), tableLabel: 'T5' }));
  await end();
});
