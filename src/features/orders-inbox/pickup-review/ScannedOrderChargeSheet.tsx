import { balanceDue } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { ChargeOrderSheet } from '@/features/checkout/charge-order/ChargeOrderSheet';

type ScannedOrderChargeSheetProps = {
  scannedOrder: PosOrder | null;
  onDismiss: () => void;
  /** Instead of `onDismiss`, once it is paid. */
  onPaid?: () => void;
};

/** Charges what is left to pay of a sale that was found by its code. */
export const ScannedOrderChargeSheet = ({
  scannedOrder,
  onDismiss,
  onPaid = onDismiss,
}: ScannedOrderChargeSheetProps) =>
  scannedOrder && (
    <ChargeOrderSheet
      order={{ ...scannedOrder, total: balanceDue(scannedOrder.total, scannedOrder.amountPaid) }}
      onClose={onDismiss}
      onDone={onPaid}
    />
  );
