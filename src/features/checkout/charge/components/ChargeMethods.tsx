/*
 * Offers the branch's payment methods and, while none has been picked, the way to split the sale
 * among several. Selection lives in the checkout; the split itself opens in the parent.
 */
import { View } from 'react-native';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { Section } from '@/domain/sales/payments/blocks/Section';
import { Button } from '@/ui';

type ChargeMethodsProps = { checkout: PosCheckout; onSplit: () => void };

export function ChargeMethods({ checkout, onSplit }: ChargeMethodsProps) {
  // `methodPicked` is separate from the selected id, as a method can be in use without anybody
  // having picked it. Only a picked one can be cleared.
  const { methods, methodPicked } = checkout;
  if (methods.length === 0) return null;
  // A split needs at least two methods to choose from, and the offer goes once one is picked for
  // the whole sale.
  return (
    <View>
      <Section label="Método de pago">
        <PaymentMethodSelector
          methods={methods}
          selectedId={checkout.selectedMethodId}
          onSelect={checkout.selectMethod}
          surchargeLabels={checkout.surchargeLabels}
          onClear={methodPicked ? checkout.clearMethod : undefined}
        />
      </Section>
      {methods.length > 1 && !methodPicked ? (
        <Button
          title="Dividir entre varios medios"
          accessibilityLabel="Dividir pago entre varios medios"
          variant="ghost"
          size="md"
          fullWidth={false}
          disabled={checkout.isProcessing}
          onPress={onSplit}
        />
      ) : null}
    </View>
  );
}
