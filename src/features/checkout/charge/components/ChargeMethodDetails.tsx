/*
 * Chooses the fields that go with the selected payment method: cash received, a gift card code, or
 * an optional reference for the rest. The values live in the checkout, except the counted cash,
 * which comes from the totals hook because it is weighed against the total.
 */
import { View } from 'react-native';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { CashPaymentSection } from '@/domain/sales/payments/blocks/CashPaymentSection';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import type { ChargeTotals } from '../useChargeTotals';
import { ReferenceField } from './ReferenceField';

type ChargeMethodDetailsProps = {
  checkout: PosCheckout;
  cash: ChargeTotals['cash'];
  total: number;
  onScanGiftCard: () => void;
};

/** What has to be known of a payment with the chosen method. */
export function ChargeMethodDetails({
  checkout,
  cash,
  total,
  onScanGiftCard,
}: ChargeMethodDetailsProps) {
  // Until a method is chosen there is nothing to ask, and the checks below could not tell which
  // fields are due.
  if (!checkout.methodName) return null;
  if (checkout.isCashMethod) {
    return (
      <CashPaymentSection
        total={total}
        amountReceived={cash.amountReceived}
        onChange={cash.setAmountReceived}
      />
    );
  }
  // Whatever is neither cash nor a gift card ends here, so a new kind of method gets the reference
  // field by default.
  if (!checkout.isGiftCardMethod) {
    return (
      <View>
        <ReferenceField reference={checkout.reference} onChange={checkout.setReference} />
      </View>
    );
  }
  // `autoCapitalize` only guides the on-screen keyboard. Pasted text and hardware keys pass it by,
  // so the code is also put in capitals on each change.
  return (
    <View style={{ gap: space.xs }}>
      <TextField
        label="Código de la gift card"
        placeholder="Código impreso en la tarjeta"
        autoCapitalize="characters"
        autoCorrect={false}
        value={checkout.giftCardCode}
        onChangeText={(code) => checkout.setGiftCardCode(code.toUpperCase())}
      />
      <Button
        title="Escanear código"
        accessibilityLabel="Escanear el QR de la gift card"
        variant="ghost"
        size="md"
        fullWidth={false}
        onPress={onScanGiftCard}
      />
    </View>
  );
}
