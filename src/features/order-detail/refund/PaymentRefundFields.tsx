/*
 * Renders the inputs for refunding a single payment, with all state and limits held by the form
 * passed in. A split order first offers its payments to choose from; amount, items and method
 * appear only once the form has a payment.
 */
import { formatCLP } from '@/core/money/money';
import { availableOf } from '@/domain/sales/payments/leftOf';
import { ChoiceGroup, MoneyTextField, Text } from '@/ui';
import { RefundItemsPicker } from './RefundItemsPicker';
import { RefundMethodSelect } from './RefundMethodSelect';
import type { RefundFormState } from './useRefundForm';

/** How much of one payment goes back. */
export function PaymentRefundFields({ form }: { form: RefundFormState }) {
  const { payment, methods, lines } = form;
  const payments = form.refundable.map((one) => {
    // A payment whose method is not in the list stays selectable under a generic name.
    const name = methods.find(({ id }) => id === one.paymentMethodId)?.name ?? 'Método';
    const available = formatCLP(availableOf(one));
    // The visible hint is abbreviated, so the accessibility label spells the word out and joins it
    // to the name.
    return {
      value: one.id,
      label: name,
      hint: `${available} disp.`,
      accessibilityLabel: `${name}, ${available} disponible`,
    };
  });
  // A fixed amount locks the field; otherwise `undefined` leaves `editable` to the field's own
  // default.
  return (
    <>
      {form.isSplit ? (
        <ChoiceGroup
          label="Pago a reembolsar"
          value={payment?.id}
          options={payments}
          onChange={form.pickPayment}
        />
      ) : null}
      {payment ? (
        <>
          <MoneyTextField
            label={`Monto (máx. ${formatCLP(form.most)})`}
            editable={form.isAmountFixed ? false : undefined}
            value={form.amountText}
            onChangeText={form.setAmount}
          />
          {form.mayDiscountBeRefund ? (
            <Text variant="caption">
              Esta orden tiene un descuento. Si fue por un reembolso anterior, corregí el monto:
              devolvé el precio completo.
            </Text>
          ) : null}
          {lines.length > 0 ? <RefundItemsPicker form={form} /> : null}
          <RefundMethodSelect form={form} />
        </>
      ) : null}
    </>
  );
}
