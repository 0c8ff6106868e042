/*
 * Asks for a reason and voids an order, switching to a PIN panel when approval is needed. The
 * button hands the reason to the approval flow of useVoidOrder, and usePinStep decides from that
 * flow which of the two views shows. Success ends in a toast, then onVoided and onClose; a failure
 * of the run ends in an error toast, and the form stays.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { CourierNote } from '@/domain/orders/couriers/CourierNote';
import { PaidOnWebNote } from '@/domain/orders/online/PaidOnWebNote';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import { PaymentToComeNote } from '@/domain/sales/offline-queue/decisions/PaymentToComeNote';
import { Button, FormSheet, Text, TextField } from '@/ui';
import { PAPER_ADVICE, PAPER_ADVICE_MS } from '../paperAdvice';
import { useVoidOrder } from './useVoidOrder';

type VoidOrderFormProps = {
  orderId: string;
  /** How people call the order. */
  orderLabel?: string;
  onVoided: () => void;
  /**
   * Also called when the PIN step is cancelled, without onVoided before it.
   */
  onClose: () => void;
};

export function VoidOrderForm({ orderId, orderLabel, onVoided, onClose }: VoidOrderFormProps) {
  // Kept here and not in the field, which is unmounted while the PIN panel shows.
  const [text, setText] = useState('');
  // Spaces alone leave this empty, which keeps the button disabled.
  const reason = text.trim();
  const voiding = useVoidOrder(orderId, () => {
    addToast({
      title: 'Orden anulada',
      description: PAPER_ADVICE,
      color: 'success',
      timeout: PAPER_ADVICE_MS,
    });
    onVoided();
    onClose();
  });
  const pinStep = usePinStep(voiding, { onCancel: onClose });
  // Blocks the closing of the sheet as well as showing the button as busy.
  const isPending = voiding.state === 'pending';

  return (
    // Whoever left now would not hear what became of the order.
    <FormSheet title="Anular orden" onClose={() => !isPending && onClose()}>
      {pinStep.isAsking ? (
        <ApprovalPinPanel
          {...pinStep.panel}
          action="POS_VOID_ORDER"
          subtitle="Anular una orden requiere autorización de un gerente."
        />
      ) : (
        <>
          <PaymentToComeNote orderId={orderId} />
          <PaidOnWebNote orderId={orderId} />
          <CourierNote orderId={orderId} />
          {orderLabel ? <Text variant="caption" tone="muted">{`Orden ${orderLabel}`}</Text> : null}
          <TextField
            label="Motivo de la anulación"
            placeholder="Ej. error de digitación, cliente desistió…"
            multiline
            numberOfLines={3}
            value={text}
            onChangeText={setText}
          />
          <Button
            variant="danger"
            title={isPending ? 'Anulando…' : 'Anular orden'}
            loading={isPending}
            disabled={!reason}
            onPress={() => void voiding.run({ reason }).catch(showErrorToast)}
          />
        </>
      )}
    </FormSheet>
  );
}
