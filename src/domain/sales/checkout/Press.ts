import type { CheckoutCallbacks } from './end/finishSale';
import type { Tender } from './payment/payOrder';

/** What the screen knows when the cashier presses. */
export type Press = CheckoutCallbacks & {
  /** Null without any payment method, and where nothing is charged. */
  tender: Tender | null;
  /** Why this sale can't be made without network, if so. */
  offlineBlockedReason: string | null;
  /** Why it can't be saved, either. */
  offlineTabBlockedReason: string | null;
  /** A tender that costs nothing extra. */
  plainMethodId: string | undefined;
  /** The cart is empty, and the sheet that it was charged on leaves with it. */
  onSold?: () => void;
};
