/*
 * Accepts a web order through the inbox hook, at most until once has been told done; a failed
 * accept leaves the desk asking again.
 */
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useOnlineOrderAcceptance } from '@/features/orders-inbox/acceptance/useOnlineOrderAcceptance';
import { openScreen } from '../openScreen';
import type { Desk, Task } from './Desk';
import { FREE, once, SAID_IN_NOTICES } from './once';

/** An order from the web, which becomes a sale and goes to the kitchen. */
export async function openAcceptanceDesk({ orderId = '' }: Task): Promise<Desk> {
  const { convertedToPosOrderId } = await fetchOnlineOrder(orderId);
  // A converted order is finished from the start; the loose comparison treats both null and
  // undefined as not converted.
  return once(FREE, convertedToPosOrderId != null, (done) => {
    const screen = openScreen(() => useOnlineOrderAcceptance(done));
    return {
      async press() {
        await (await screen.now()).accept(orderId);
        return true;
      },
      problem: SAID_IN_NOTICES,
    };
  });
}
