import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';
import type { PrintSavedOrder } from './printSavedOrder';

export type OpenTabSheetProps = {
  /** The terminal's engine, whose lock holds for every way of saving. */
  checkout: PosCheckout;
  /** Without it nothing is printed, and nothing offers to. */
  print?: PrintSavedOrder;
  /** Back to the cart. */
  onClose: () => void;
  /** The order is saved, and the cart is empty. */
  onDone: () => void;
};

const code = lateCode(async () => (await import('./SaveOrderFaces')).SaveOrderFaces);

/** Saves the cart unpaid: as an open account, a pickup or a delivery. Draw it while it is open. */
export const OpenTabSheet = (props: OpenTabSheetProps) => <LateSheet code={code} {...props} />;
