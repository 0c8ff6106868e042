import type { CheckoutCallbacks } from './end/finishSale';
import type { Tender } from './payment/payOrder';
import type { Pay } from './payment/useProcessPayment';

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
  pay: Pay;
};
