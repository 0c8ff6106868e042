/*
 * Charges the balance of a scanned sale, whole or item by item. It starts with the sheet for the
 * whole balance; once the user divides it, the split sheet takes over and follows the sale through
 * its query.
 */
import { useState } from 'react';
import { balanceDue, isPaid } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { ChargeOrderSheet } from '@/features/checkout/charge-order/ChargeOrderSheet';
import { SplitByItemSheet } from '@/features/order-detail/SplitByItemSheet';

type ScannedOrderChargeSheetProps = {
  /**
   * Null shows nothing. A sale with another id mounts afresh, so a division chosen for the last
   * one isn't carried over.
   */
  scannedOrder: PosOrder | null;
  onDismiss: () => void;
  /** Instead of `onDismiss`, once it is paid. */
  onPaid?: () => void;
};

/** Charges what is left to pay of a sale that was found by its code. */
export const ScannedOrderChargeSheet = ({ scannedOrder, ...props }: ScannedOrderChargeSheetProps) =>
  scannedOrder && <ChargeFound key={scannedOrder.id} found={scannedOrder} {...props} />;

type ChargeFoundProps = Omit<ScannedOrderChargeSheetProps, 'scannedOrder'> & { found: PosOrder };

/**
 * Without `onPaid`, a paid sale ends in `onDismiss` too.
 */
function ChargeFound({ found, onDismiss, onPaid = onDismiss }: ChargeFoundProps) {
  const [isDivided, setDivided] = useState(false);
  return isDivided ? (
    <PartsOfFound found={found} onDismiss={onDismiss} onPaid={onPaid} />
  ) : (
    <ChargeOrderSheet
      order={{ ...found, total: balanceDue(found.total, found.amountPaid) }}
      onDivided={() => setDivided(true)}
      onClose={onDismiss}
      onDone={onPaid}
    />
  );
}

function PartsOfFound({ found, onDismiss, onPaid }: Required<ChargeFoundProps>) {
  // The scanned copy fills in until the query has data. It is read again after each change,
  // because closing counts as paid or dismissed by the latest `order`.
  const { data: order = found, refetch } = useOrder(found.id);
  return (
    <SplitByItemSheet
      order={order}
      onChanged={() => void refetch()}
      onClose={isPaid(order) ? onPaid : onDismiss}
    />
  );
}
