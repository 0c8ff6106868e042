import type { ReactNode } from 'react';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type ChargeSheetProps = {
  checkout: PosCheckout;
  headerLeft?: ReactNode;
  headerAccessory?: ReactNode;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

const code = lateCode(async () => (await import('./CartChargeSheet')).CartChargeSheet);

/** Charges the cart. Draw it while it is open. */
export const ChargeSheet = (props: ChargeSheetProps) => <LateSheet code={code} {...props} />;
