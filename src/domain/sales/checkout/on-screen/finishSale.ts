import { hapticSuccess } from '@/core/haptics/haptics';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { UnansweredRound } from '../../offline-queue/storage/queuedSale';
import { endSale } from '../end/endSale';
import type { SoldOffline } from '../end/printedCart';
import { cancelGivenUp } from '../given-up/giveUpSale';
import { EMPTY_FIELDS } from './checkoutState';
import { checkoutApproval, checkoutStore } from './checkoutStore';

/** What the kitchen has to hear of. */
export type SoldTicket = {
  orderId: string;
  dishes?: PrintedOrder;
  tableLabel?: string | null;
  kind?: 'encargo' | 'delivery';
  /** Its dishes were added to an account that others had opened. */
  isJoined?: boolean;
  /** When it was sent first for that. */
  sentAt?: string;
  /** The kitchen may have them from a colleague. */
  repeated?: 'perhaps';
};

/** What the terminal does with whatever leaves the cart. */
export type CheckoutCallbacks = {
  /** Awaited while the cart still holds what was sold, so that its ticket outlives the app, too. */
  keepTicket?: (ticket: SoldTicket) => Promise<unknown>;
  /** `sold` is the cart: the server's order may leave out what was chosen for a combo. */
  onSale?: (orderId: string, sold: PrintedOrder) => void;
  /** There is no order on the server yet, only this. */
  onOfflineSale?: (order: PrintedOrder, tableLabel: string | null) => void;
  onOfflineTab?: (order: PrintedOrder, tableLabel: string | null, round?: UnansweredRound) => void;
  /** The cart may have joined an order that was open at its table. */
  onOpenTab?: (ticket: SoldTicket) => void;
  onRoundDelta?: (order: PrintedOrder, tableLabel: string | null, label: string | null) => void;
  /** The account of a round was paid before it came. The products are still in the cart. */
  onAccountClosed?: () => void;
};

type Ending = Pick<CheckoutCallbacks, 'keepTicket'> & {
  /** Called in the moment in which the cart is emptied: all that changes with it is drawn once. */
  onSold?: () => void;
};

/** The cart is sold, saved or queued, and the sheet is ready for the next customer. */
export async function finishSale(ticket?: SoldTicket, { keepTicket, onSold }: Ending = {}) {
  if (ticket) await keepTicket?.(ticket);
  const ending = endSale();
  checkoutApproval.cancel();
  checkoutStore.setState(EMPTY_FIELDS);
  onSold?.();
  await ending;
  // The cart may have been another branch's order before.
  void cancelGivenUp();
}

export function registerSale(orderId: string, sold: PrintedOrder, { onSale }: CheckoutCallbacks) {
  hapticSuccess();
  checkoutStore.setState({ lastSale: { orderId } });
  onSale?.(orderId, sold);
}

export function registerOfflineSale(sale: SoldOffline, { onOfflineSale }: CheckoutCallbacks) {
  hapticSuccess();
  checkoutStore.setState({ lastSale: sale });
  onOfflineSale?.(sale.order, sale.tableLabel);
}

/** It is over. Another one may have been made since. */
export const forgetLastSale = (orderId: string) =>
  checkoutStore.setState(({ lastSale }) => {
    const isOther = lastSale && 'orderId' in lastSale && lastSale.orderId !== orderId;
    return isOther ? {} : { lastSale: null };
  });
