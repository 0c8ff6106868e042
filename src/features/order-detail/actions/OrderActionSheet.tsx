/*
 * Draws the one sheet that is open over an order, chosen by the name in `sheet`. The caller owns
 * that state: sheets ask to close through onClose, report a changed order through onChanged, and
 * hand over to another sheet through onOpen. Charging and splitting lead to each other that way,
 * since a bill may turn out to need the other one.
 */
import { AssignCourierSheet } from '@/domain/orders/couriers/AssignCourierSheet';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { ChargeOrderSheet } from '@/features/checkout/charge-order/ChargeOrderSheet';
import { ReceiptPreviewSheet } from '@/printing/receipts/ReceiptPreviewSheet';
import { CancelOrderSheet } from '../changes/CancelOrderSheet';
import { MoveTableSheet } from '../changes/MoveTableSheet';
import { RenameOrderSheet } from '../changes/RenameOrderSheet';
import { NetworkPrintSheet } from '../network-print/NetworkPrintSheet';
import { RefundSheet } from '../RefundSheet';
import { SplitByItemSheet } from '../SplitByItemSheet';
import { VoidOrderSheet } from '../VoidOrderSheet';
import type { OpenOrderSheet } from './openOrderSheet';
import { chargeOf } from './useOrderActionSpecs';

type OrderActionSheetProps = {
  order: PosOrder;
  sheet: OpenOrderSheet;
  onOpen: (sheet: OpenOrderSheet) => void;
  onClose: () => void;
  onChanged: () => void;
};

export function OrderActionSheet({
  order,
  sheet,
  onOpen,
  onClose,
  onChanged,
}: OrderActionSheetProps) {
  const { id } = order;
  // Props that several sheets have in common. Those that take an order's id under another name, or
  // need no label, get theirs one by one.
  const ofOrder = { orderId: id, orderLabel: orderLabel(order), onClose };
  // There is a case for each name in OpenOrderSheet. A name added there without a case here would
  // make this return undefined, and its sheet would not appear.
  switch (sheet.name) {
    case 'charge':
      return (
        <ChargeOrderSheet
          order={sheet.target}
          onDivided={() => onOpen({ name: 'split' })}
          onClose={onClose}
          onDone={() => {
            // The sheet goes first, then the order is read again. It charges `sheet.target`, fixed
            // when it was opened, so a fresh `order` doesn't alter what it shows.
            onClose();
            onChanged();
          }}
        />
      );
    // Going on to charge builds the target from the order as it is at that moment, not from the
    // one an earlier charge sheet held.
    case 'split':
      return (
        <SplitByItemSheet
          order={order}
          onClose={onClose}
          onChanged={onChanged}
          onGoToCharge={() => onOpen(chargeOf(order))}
        />
      );
    // Here, as in the cases below that change the order, success is reported through onChanged,
    // while closing stays a separate call that the sheet makes.
    case 'cancel':
      return <CancelOrderSheet {...ofOrder} onCancelled={onChanged} />;
    case 'void':
      return <VoidOrderSheet {...ofOrder} onVoided={onChanged} />;
    case 'refund':
      return <RefundSheet orderId={id} onRefunded={onChanged} onClose={onClose} />;
    case 'move':
      return (
        <MoveTableSheet
          {...ofOrder}
          locationId={order.locationId}
          currentTableId={order.tableId}
          onMoved={onChanged}
        />
      );
    case 'rename':
      return (
        <RenameOrderSheet
          orderId={id}
          current={order.orderName}
          onRenamed={onChanged}
          onClose={onClose}
        />
      );
    case 'network-print':
      return <NetworkPrintSheet orderId={id} onClose={onClose} />;
    case 'assign-courier':
      return (
        <AssignCourierSheet
          posOrderId={id}
          orderLabel={ofOrder.orderLabel}
          onAssigned={onChanged}
          onClose={onClose}
        />
      );
    case 'preview':
      return <ReceiptPreviewSheet orderId={id} footer={sheet.footer} onClose={onClose} />;
  }
}
