import type { QueuedSale } from './queuedSale';
import { refusalOf } from './refusal';
import { type SendRequest, serverIdOf } from './serverRecords';
import { tellOfMovedCash } from './tellOfMovedCash';

/**
 * While a sale waited, its till may have been closed, and its table may have got an account. Answers
 * what to change so that the server takes the order, or throws what it was refused for.
 */
export async function refitSale(
  request: SendRequest,
  { order, payments, drawer }: QueuedSale,
  refusal: unknown,
): Promise<Partial<QueuedSale>> {
  const { code, needsOtherTill } = refusalOf(refusal);
  if (order && needsOtherTill) {
    const sessionId = serverIdOf(await request('pos-sessions/active', 'GET'));
    if (sessionId && sessionId !== order.sessionId) {
      if (drawer && drawer.tillId !== sessionId) tellOfMovedCash(sessionId, drawer.cash);
      return { order: { ...order, sessionId } };
    }
  }
  if (order?.tableId && code === 'TABLE_ALREADY_OCCUPIED' && !order.joinExisting) {
    // A sale that brings its money needs no seat, and its discount must not lower other guests' account.
    const seat = payments.length > 0 ? { tableId: undefined } : { joinExisting: true as const };
    return { order: { ...order, ...seat } };
  }
  throw refusal;
}
