/*
 * Runs the hook beside a list of open sales against the demo backend and counts the requests. An
 * order that is already a sale when first seen must cause exactly one new read of the list, while
 * the first reading and older pages must cause none.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { placeOnlineOrder } from '#demo/flows/guests';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOrders } from '@/domain/orders/orderQueries';
import { useRefetchOnConversion } from './useRefetchOnConversion';

it('brings in the sale of an order that was accepted by itself before anybody saw it', async () => {
  const shift = await startTestShift();
  // With the announcement off, the sale has to reach the list through the hook and not by a
  // message of its own.
  shift.demo.settings.announcesAutomaticSales = false;
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  const readOnline = async () =>
    (await apiClient.get('online-orders?limit=50').json<{ items: OnlineOrder[] }>()).items;
  const before = await readOnline();
  type Props = { online: OnlineOrder[] | null };
  const page = renderHook<ReturnType<typeof useOrders>, Props>(
    ({ online }) => {
      useRefetchOnConversion(online, true);
      return useOrders({ open: true });
    },
    { wrapper: shift.wrapper, initialProps: { online: null } },
  );
  await waitFor(() => expect(page.result.current.isSuccess).toBe(true));
  shift.takeCalls();
  // The first orders that are read are no news, nor are older ones that are read on demand.
  page.rerender({ online: before.slice(0, 1) });
  // The added orders are not newer than the one already known, so they count as an older page
  // being loaded, not as news.
  page.rerender({ online: before });

  const web = placeOnlineOrder(shift.demo, { items: [{ product: 'Barros Luco' }] });
  // Makes sure the order was converted on placing; otherwise the test would cover an ordinary
  // acceptance instead.
  expect(web.convertedToPosOrderId).not.toBeNull();
  page.rerender({ online: await readOnline() });
  const isListed = () =>
    page.result.current.data?.items.some(({ id }) => id === web.convertedToPosOrderId);
  await waitFor(() => expect(isListed()).toBe(true));
  // Exactly one read since the calls were last taken: the two earlier rerenders asked for nothing,
  // and the conversion asked once.
  expect(shift.takeCalls().filter((call) => call === 'GET pos-orders')).toHaveLength(1);
  await shift.end();
});
