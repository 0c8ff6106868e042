/*
 * Puts a caption above the money field and passes its props straight on, so the text stays with
 * the dialog and is not parsed here.
 */
import { MoneyTextField, Text } from '@/ui';

type OpenPriceFieldProps = {
  value: string;
  autoFocus: boolean;
  onChangeText: (amount: string) => void;
  onSubmitEditing: () => void;
};

export const OpenPriceField = (field: OpenPriceFieldProps) => (
  <>
    <Text variant="caption" tone="muted">
      Precio abierto — ingresá el monto
    </Text>
    <MoneyTextField label="Monto (CLP)" placeholder="Ej. 5000" {...field} />
  </>
);
