import { hasRound } from '@/domain/orders/hasRound';
import type { PosOrder, PosOrderItemDto } from '@/domain/orders/types';
import { refusalOf, unlessRefused } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import { leaveOut } from '../fitting/withoutRefused';
import { tellCooks } from '../kitchen/tellCooks';
import type { QueuedSale } from '../storage/queuedSale';
import { SaleWaits } from '../why-it-waits/SaleWaits';

/** Sends a round again that had no answer. Its account takes what it doesn't have yet. */
export async function addRound(
  request: SendRequest,
  sale: QueuedSale,
  lineIds: readonly string[],
): Promise<Partial<QueuedSale>> {
  const { seat } = sale;
  const orderId = seat?.accountIds[0];
  const order = await tellCooks(sale).catch(() => sale.order);
  const lines = order?.items.map((item, place) => ({ ...item, offlineId: lineIds[place] })) ?? [];

  /** An account that was paid since takes nothing more, and may have it all. */
  async function hasAlready(addItems: readonly PosOrderItemDto[]): Promise<boolean> {
    const order = await unlessRefused(request(`pos-orders/${orderId}`, 'GET'));
    return order !== null && hasRound(order as PosOrder, addItems);
  }

  /** Answers why a dish is refused, if one is. */
  async function add(...addItems: PosOrderItemDto[]): Promise<unknown> {
    try {
      await request(`pos-orders/${orderId}/modify`, 'POST', { addItems });
    } catch (error) {
      const { isUnjudged, isAboutDish } = refusalOf(error);
      if (isUnjudged) throw error;
      if (isAboutDish) return error;
      if (await hasAlready(addItems)) return undefined;
      throw new SaleWaits('Puede estar ya en su cuenta: revisala antes de decidir', 'account', {
        isRepeated: true,
      });
    }
  }

  if (!(await add(...lines))) return { orderId };
  // What was picked after the first try may be refused while the rest is there.
  const refusals = new Map<number, unknown>();
  for (const [place, line] of lines.entries()) {
    const refusal = await add(line);
    if (refusal) refusals.set(place, refusal);
  }
  if (refusals.size < lines.length) return { orderId, ...leaveOut(sale, refusals) };
  // None of it can be there then, and it joins the account as any other order.
  return { seat: seat && { ...seat, sentLineIds: undefined } };
}
