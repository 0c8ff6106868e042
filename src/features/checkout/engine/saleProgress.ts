import { withinLimit } from '@/core/api/timeLimit';
import { saveCartNow, useActiveOrderStore } from '@/domain/cart/activeOrderStore';

/** What the server has of a cart that is being sold. Every attempt goes on where the last one stopped. */
export type SaleProgress = {
  /** The cart's commit id. */
  readonly cartId: string;
  orderId: string | null;
  /** What is left to pay, as last read; null while a change of the order waits for that. */
  due: number | null;
  hasDiscount: boolean;
  hasExtras: boolean;
  /** The coupon that the server took. */
  coupon: string;
  hasRedemption: boolean;
  /** A tender's surcharge is part of the total, so that the next tender has to ask for its own. */
  hasSurcharge: boolean;
  /** The payment that was sent last. The server may have it, whatever became of its answer. */
  paymentOfflineId: string | null;
  isPaid: boolean;
};

const NOTHING_SENT: Omit<SaleProgress, 'cartId'> = {
  orderId: null,
  due: null,
  hasDiscount: false,
  hasExtras: false,
  coupon: '',
  hasRedemption: false,
  hasSurcharge: false,
  paymentOfflineId: null,
  isPaid: false,
};

/** Outlives the screen: whoever comes back to the cart goes on with the same order. */
let current: SaleProgress | null = null;

/** The sale of the cart as it is. Other lines or another discount make it another sale. */
export function currentSale(): SaleProgress {
  const cartId = useActiveOrderStore.getState().commit();
  if (current?.cartId !== cartId) current = { ...NOTHING_SENT, cartId };
  return current;
}

/** Whether the cart was sent before this app started, so that nobody knows what became of it. */
export function isFromBefore() {
  const { committedOfflineId } = useActiveOrderStore.getState();
  return committedOfflineId !== null && committedOfflineId !== current?.cartId;
}

/** For a cart whose order somebody has cancelled. */
export const forgetSale = () => useActiveOrderStore.setState({ committedOfflineId: null });

const STORE_LIMIT_MS = 3000;

/** A device that can't be written must not stop the till: at worst, a crash brings the cart back. */
export const storeCart = () =>
  withinLimit(saveCartNow(), { milliseconds: STORE_LIMIT_MS, cancel: () => {} }).catch(
    () => undefined,
  );
