import type { QueuedSale } from '../queuedSale';
import { refusalOf } from '../refusal';
import { SaleWaits } from '../SaleWaits';
import type { SendRequest } from '../serverRecords';
import { tellCooks } from '../tellCooks';

/** Sends a round again that had no answer. Its account takes what it doesn't have yet. */
export async function addRound(
  request: SendRequest,
  sale: QueuedSale,
  lineIds: readonly string[],
): Promise<Partial<QueuedSale>> {
  const { seat } = sale;
  const orderId = seat?.accountIds[0];
  const order = await tellCooks(sale).catch(() => sale.order);
  const addItems = order?.items.map((item, place) => ({ ...item, offlineId: lineIds[place] }));
  try {
    await request(`pos-orders/${orderId}/modify`, 'POST', { addItems });
    return { orderId };
  } catch (error) {
    const { isUnjudged, isAboutDish } = refusalOf(error);
    if (isUnjudged) throw error;
    // It can't be there then, and joins the account as any other order.
    if (isAboutDish) return { seat: seat && { ...seat, sentLineIds: undefined } };
    throw new SaleWaits('Puede estar ya en su cuenta: revisala antes de decidir', 'account');
  }
}
