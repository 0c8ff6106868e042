/*
 * Shows either a button or the reference field, depending on a local flag. The text itself belongs
 * to the parent.
 */
import { useState } from 'react';
import { Button, TextField } from '@/ui';

type ReferenceFieldProps = { reference: string; onChange: (reference: string) => void };

/** The number of a voucher or a transfer. Few need one, so it takes its room only when asked for. */
export function ReferenceField({ reference, onChange }: ReferenceFieldProps) {
  // Read once, at mount: a reference that is already there opens the field straight away.
  const [isShown, setShown] = useState(reference !== '');
  if (!isShown) {
    return (
      <Button
        title="Agregar referencia"
        accessibilityLabel="Agregar referencia del pago"
        variant="ghost"
        size="md"
        fullWidth={false}
        onPress={() => setShown(true)}
      />
    );
  }
  // An empty field was just asked for and takes the focus; a filled one does not raise the
  // keyboard. "Ocultar" is offered only while the field is empty, so a number that goes with the
  // payment is not hidden by it.
  return (
    <>
      <TextField
        autoFocus={reference === ''}
        label="Referencia del pago · opcional"
        accessibilityLabel="Referencia del pago"
        placeholder="N° de voucher o transferencia"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={60}
        value={reference}
        onChangeText={onChange}
      />
      {reference === '' ? (
        <Button
          title="Ocultar"
          accessibilityLabel="Ocultar referencia del pago"
          variant="ghost"
          size="md"
          fullWidth={false}
          onPress={() => setShown(false)}
        />
      ) : null}
    </>
  );
}
