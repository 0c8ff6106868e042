import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { refusalOf } from '../../requests/refusal';
import { readList, type SendRequest, serverIdOf } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import { atItsGuests } from '../why-it-waits/atItsGuests';
import { SaleWaits } from '../why-it-waits/SaleWaits';
import { deletedDishText } from './deletedDishText';
import { refitLines } from './refitLines';
import { noteMovedCash } from './tellOfMovedCash';
import { withoutRefused } from './withoutRefused';

/** Refusals that tell of a line. */
const ABOUT_A_LINE = /^(PRODUCT_NOT_AVAILABLE|MODIFIER|BUNDLE|OPEN_PRICE|MEASURE)_/;

async function isDeleted(request: SendRequest, tableId: string | undefined): Promise<boolean> {
  if (!tableId) return false;
  const deleted = await readList(request, 'dining-tables', { deleted: 'true' });
  return deleted.some(({ id }) => id === tableId);
}

/**
 * While a sale waited, its till may have been closed, its table may have got an account, and what it sold
 * may be gone from the menu. Answers what to change so that the server takes the order, or throws what it
 * was refused for.
 */
export async function refitSale(
  request: SendRequest,
  sale: QueuedSale,
  refusal: unknown,
): Promise<Partial<QueuedSale>> {
  const { order, payments, drawer, shown } = sale;
  const { status, code, needsOtherTill } = refusalOf(refusal);
  if (order && needsOtherTill) {
    const sessionId = serverIdOf(await request('pos-sessions/active', 'GET'));
    if (sessionId && sessionId !== order.sessionId) {
      if (drawer && drawer.tillId !== sessionId) noteMovedCash(sessionId, drawer.cash);
      return {
        order: { ...order, sessionId },
        drawer: drawer && { ...drawer, tillId: sessionId },
      };
    }
  }
  // The service has no code for something that isn't there, and says no more than what it can't find.
  const isGone = status === 404 && code === undefined;
  const hasLostTable =
    code === 'TABLE_NOT_IN_BRANCH' || (isGone && (await isDeleted(request, order?.tableId)));
  if (order?.tableId && hasLostTable) {
    const { orderName = shown?.table && `Mesa ${shown.table}` } = order;
    return { order: { ...order, orderName, tableId: undefined } };
  }
  if (order?.tableId && code === 'TABLE_ALREADY_OCCUPIED') {
    // A sale that brings its money needs no seat, and its discount must not lower other guests' account.
    if (payments.length > 0) return { order: { ...order, tableId: undefined } };
    // A colleague was faster by a moment. The next try joins the account, if it is that of the same guests.
    const isJoined = (await atItsGuests(request, sale))?.joinExisting === true;
    if (isJoined && !order.joinExisting) return {};
  }
  if (isGone || ABOUT_A_LINE.test(code ?? '')) {
    const fitted = await refitLines(request, sale);
    if (fitted) return { order: fitted };
  }
  const cooked = payments.length === 0 && (await withoutRefused(request, sale, refusal));
  if (cooked) return cooked;
  const isUnsold = isGone || code === 'PRODUCT_NOT_AVAILABLE_AT_BRANCH';
  const deleted = isUnsold && payments.length > 0 && (await deletedDishText(request, sale));
  if (deleted) throw new SaleWaits(deleted, 'dish');
  const senderId = useCurrentUserStore.getState().user?.id;
  if (order && isGone && senderId && senderId !== order.waiterId) {
    return { order: { ...order, waiterId: senderId } };
  }
  throw refusal;
}
