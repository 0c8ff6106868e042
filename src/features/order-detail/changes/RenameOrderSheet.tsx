/*
 * Edits the name an order is called by. The stored name may also carry a paid mark, which is taken
 * off for the field and put back on saving, so the person typing neither sees nor loses it.
 */
import { useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useSetOrderName } from '@/domain/orders/orderQueries';
import {
  nameBesideMark,
  paidMarkOf,
  withMark,
} from '@/domain/sales/offline-queue/sending/paidMark';
import { Button, CancelFormButton, FormSheet, Text, TextField } from '@/ui';

type RenameOrderSheetProps = {
  orderId: string;
  current: string | null;
  onRenamed: () => void;
  onClose: () => void;
};

export function RenameOrderSheet({ orderId, current, onRenamed, onClose }: RenameOrderSheetProps) {
  // Read once, when the sheet opens. If `current` changes later, the text being typed stays.
  const [name, setName] = useState(nameBesideMark(current) ?? '');
  const { mutate: rename, isPending } = useSetOrderName();
  // The name is trimmed before the mark from the present `current` is joined to it.
  const save = () =>
    rename(
      { orderId, orderName: withMark(paidMarkOf(current), name.trim()) },
      {
        onSuccess() {
          onRenamed();
          onClose();
        },
        // The sheet stays open with what was typed, so saving can be tried again.
        onError: (error) => addToast(errorToast(error, 'No se pudo renombrar la orden')),
      },
    );
  return (
    <FormSheet title="Nombre de la orden" onClose={() => !isPending && onClose()}>
      <Text tone="muted">
        Nombre para llamar al cliente al retirar. Se muestra en la comanda, la cuenta y el
        historial.
      </Text>
      <TextField
        label="Nombre"
        placeholder="Ej. Camila / Mesa del ventanal"
        autoFocus
        maxLength={60}
        returnKeyType="done"
        value={name}
        onChangeText={setName}
        onSubmitEditing={() => !isPending && save()}
      />
      <Button title="Guardar" loading={isPending} onPress={save} />
      <CancelFormButton disabled={isPending} onPress={onClose} />
    </FormSheet>
  );
}
