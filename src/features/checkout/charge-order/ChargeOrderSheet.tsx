import type { ServerAmount } from '@/domain/orders/types';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type OrderToCharge = {
  id: string;
  orderNumber?: number | null;
  /** What is left to pay; for a part of the order, what that part comes to. */
  total: ServerAmount;
};

export type ChargeOrderSheetProps = {
  order: OrderToCharge;
  /** Charges this part of the order only. */
  splitId?: string;
  /** Nothing was charged. */
  onClose: () => void;
  /** It is paid. After a whole order, the cashier has seen so: keep the sheet until then. */
  onDone: () => void;
};

const code = lateCode(async () => (await import('./ChargeOrderSteps')).ChargeOrderSteps);

/** Charges an order that the server already has. Draw it while it is open. */
export const ChargeOrderSheet = (props: ChargeOrderSheetProps) => (
  // What one order was charged with must never count for the next.
  <LateSheet key={`${props.order.id} ${props.splitId}`} code={code} {...props} />
);
