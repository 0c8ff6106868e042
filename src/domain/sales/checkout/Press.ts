import type { CheckoutCallbacks } from './on-screen/finishSale';

/** What the screen knows when the cashier presses. */
export type Press = CheckoutCallbacks & {
  /** Why this sale can't be made without network, if so. */
  offlineBlockedReason: string | null;
  /** Why it can't be saved, either. */
  offlineTabBlockedReason: string | null;
  /** A tender that costs nothing extra. */
  plainMethodId: string | undefined;
  /** The cart is empty, and the sheet that it was charged on leaves with it. */
  onSold?: () => void;
};
