import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { addToast } from '@/core/notices/addToast';
import { useTransitionOrder } from '@/domain/orders/orderQueries';
import { Button, Callout, FormSheet, TextField } from '@/ui';

type CancelOrderSheetProps = {
  orderId: string;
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
  const { mutate: takeStep, isPending, error } = useTransitionOrder();
  const cancel = () =>
    takeStep(
      { id: orderId, action: 'cancel', reason: reason.trim() },
      {
        onSuccess() {
          addToast({ title: 'Orden cancelada', color: 'success' });
          onCancelled();
          onClose();
        },
      },
    );
  return (
    <FormSheet title="Cancelar orden" onClose={() => !isPending && onClose()}>
      <Callout
        variant="warning"
        title={`Se cancela ${orderLabel}`}
        description="Vuelve el stock que se haya descontado y se libera la mesa. No se puede deshacer."
      />
      <TextField
        label="Motivo (opcional)"
        placeholder="Ej. el cliente se retiró"
        maxLength={200}
        value={reason}
        onChangeText={setReason}
      />
      {error ? (
        <Callout variant="danger" title="No se pudo cancelar" description={errorText(error)} />
      ) : null}
      <Button variant="danger" title="Cancelar la orden" loading={isPending} onPress={cancel} />
      <Button variant="secondary" title="Volver" disabled={isPending} onPress={onClose} />
    </FormSheet>
  );
}
