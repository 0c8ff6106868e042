import { useState } from 'react';
import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import type { TenderKind } from './tenderKinds';

type ReferenceFieldProps = {
  kind: TenderKind | null;
  reference: string;
  onChange: (reference: string) => void;
  /** Stays in sight. */
  isKept?: boolean;
};

/**
 * The number of a voucher or a transfer. Few need one, so it takes its room only when asked for, or where
 * there is no such payment without it.
 */
export function ReferenceField({ kind, reference, onChange, isKept = false }: ReferenceFieldProps) {
  const [isShown, setShown] = useState(false);
  if (kind?.mustSend) {
    return (
      <TextField
        label={kind.asksFor}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={60}
        value={reference}
        onChangeText={onChange}
      />
    );
  }
  // It may be put back after a restart: nobody sends what they don't see.
  if (!isKept && !isShown && reference === '') {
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
  return (
    <View>
      <TextField
        autoFocus={!isKept && reference === ''}
        label={isKept ? 'Referencia (opcional)' : 'Referencia del pago · opcional'}
        accessibilityLabel={isKept ? 'Referencia (opcional)' : 'Referencia del pago'}
        placeholder="N° de voucher o transferencia"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={60}
        value={reference}
        onChangeText={(text) => {
          // Emptied, it stays under the fingers.
          setShown(true);
          onChange(text);
        }}
      />
      {!isKept && reference === '' ? (
        <Button
          title="Ocultar"
          accessibilityLabel="Ocultar referencia del pago"
          variant="ghost"
          size="md"
          fullWidth={false}
          onPress={() => setShown(false)}
        />
      ) : null}
    </View>
  );
}
