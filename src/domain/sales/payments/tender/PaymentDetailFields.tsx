import { type ComponentType, useState } from 'react';
import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import { asksAlways, type PaymentOccasion } from '../paymentBody';
import {
  PAYMENT_DETAIL_NAMES,
  PAYMENT_DETAILS,
  type PaymentDetailName,
  type PaymentDetails,
} from './paymentDetails';
import type { TenderKind } from './tenderKinds';

type FieldProps = {
  /** How it is paid, once that is chosen. */
  kind: TenderKind | null;
  text: string;
  onChange: (text: string) => void;
  /** Nobody can pay without it. */
  isNeeded: boolean;
  /** Stays in sight. */
  isKept: boolean;
};

const FIELDS: Record<PaymentDetailName, ComponentType<FieldProps>> = {
  reference: ReferenceField,
};

type PaymentDetailFieldsProps = {
  occasion: PaymentOccasion;
  kind: TenderKind | null;
  /** As `detailsFor` has them: what nobody is asked for has no field. */
  details: PaymentDetails;
  onChange: (changed: PaymentDetails) => void;
  /** What is paid, with surcharge and tip. */
  total: number;
};

/** Asks for all that people tell of a payment. */
export const PaymentDetailFields = ({
  occasion,
  kind,
  details,
  onChange,
  total,
}: PaymentDetailFieldsProps) =>
  PAYMENT_DETAIL_NAMES.map((name) => {
    const text = details[name];
    if (text === undefined) return null;
    const Field = FIELDS[name];
    const isMissing = PAYMENT_DETAILS[name].whatIsMissing('', total) !== null;
    return (
      <Field
        key={name}
        kind={kind}
        text={text}
        onChange={(typed) => onChange({ [name]: typed })}
        isNeeded={isMissing || kind?.mustSend === name}
        isKept={asksAlways(occasion)}
      />
    );
  });

/**
 * The number of a voucher or a transfer. Few need one, so it takes its room only when asked for, or where
 * there is no such payment without it.
 */
function ReferenceField({ kind, text, onChange, isNeeded, isKept }: FieldProps) {
  const [isShown, setShown] = useState(false);
  if (isNeeded) {
    return (
      <TextField
        label={kind?.asksFor}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={60}
        value={text}
        onChangeText={onChange}
      />
    );
  }
  // It may be put back after a restart: nobody sends what they don't see.
  if (!isKept && !isShown && text === '') {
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
        autoFocus={!isKept && text === ''}
        label={isKept ? 'Referencia (opcional)' : 'Referencia del pago · opcional'}
        accessibilityLabel={isKept ? 'Referencia (opcional)' : 'Referencia del pago'}
        placeholder="N° de voucher o transferencia"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={60}
        value={text}
        onChangeText={(typed) => {
          // Emptied, it stays under the fingers.
          setShown(true);
          onChange(typed);
        }}
      />
      {!isKept && text === '' ? (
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
