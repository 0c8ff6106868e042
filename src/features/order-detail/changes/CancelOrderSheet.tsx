/*
 * Asks for an optional reason and cancels the order. A press first goes through `mayTakeStep` and
 * only then sends the 'cancel' transition; a failure appears as a callout above the buttons. While
 * either is going on the sheet can't be closed.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { CourierNote } from '@/domain/orders/couriers/CourierNote';
import { PaidOnWebNote } from '@/domain/orders/online/PaidOnWebNote';
import { useOrder, useTransitionOrder } from '@/domain/orders/orderQueries';
import { useMayTakeStep } from '@/domain/orders/useMayTakeStep';
import { lookForOwedCards } from '@/domain/sales/checkout/payment/settleGiftCard';
import { PaymentToComeNote } from '@/domain/sales/offline-queue/decisions/PaymentToComeNote';
import { Button, Callout, FormSheet, TextField } from '@/ui';

type CancelOrderSheetProps = {
  orderId: string;
  /**
   * Completes the warning's title, which without it reads "Se cancela la orden".
   */
  orderLabel?: string;
  onCancelled: () => void;
  onClose: () => void;
};

export function CancelOrderSheet({
  orderId,
  orderLabel = 'la orden',
  onCancelled,
  onClose,
}: CancelOrderSheetProps) {
  const [reason, setReason] = useState('');
  const { mutateAsync: takeStep } = useTransitionOrder();
  // Undefined until the order has been read, and passed on to `useMayTakeStep` like that.
  const { data: order } = useOrder(orderId);
  const mayTakeStep = useMayTakeStep(order, { showsDishes: false });
  const { run, isRunning } = useOneAtATime();
  // The search for owed cards isn't awaited, so a slow one doesn't hold the sheet open. The owner
  // hears of the cancellation before the sheet closes.
  const { failure, send } = useSheetWrites(() => {
    void lookForOwedCards(orderId);
    onCancelled();
    onClose();
  });
  // One `run` spans the question and the write. `isRunning` therefore blocks closing and "Volver"
  // from the first press, not just once the request is on its way.
  const cancel = () =>
    void run(async () => {
      if (!(await mayTakeStep('cancel'))) return;
      // A reason of nothing but spaces is trimmed to an empty one, and the order is cancelled all
      // the same.
      await send(() => takeStep({ id: orderId, action: 'cancel', reason: reason.trim() }), {
        doneText: 'Orden cancelada',
        failedText: 'No se pudo cancelar',
      });
    });
  return (
    <FormSheet title="Cancelar orden" onClose={() => !isRunning && onClose()}>
      <PaymentToComeNote orderId={orderId} />
      <PaidOnWebNote orderId={orderId} />
      <CourierNote orderId={orderId} />
      <Callout
        variant="warning"
        title={`Se cancela ${orderLabel}`}
        description="Vuelve el stock que se haya descontado y se libera la mesa. Si su comanda ya salió en papel, avisá a la cocina. No se puede deshacer."
      />
      <TextField
        label="Motivo (opcional)"
        placeholder="Ej. el cliente se retiró"
        maxLength={200}
        value={reason}
        onChangeText={setReason}
      />
      {failure ? <Callout role="alert" variant="danger" {...failure} /> : null}
      <Button variant="danger" title="Cancelar la orden" loading={isRunning} onPress={cancel} />
      <Button variant="secondary" title="Volver" disabled={isRunning} onPress={onClose} />
    </FormSheet>
  );
}
