import { formatCLP, toDecimal } from '@/core/money/money';
import type { OrderPayment, PosPaymentMethod } from '@/domain/sales/payments/types';
import { Callout } from '@/ui';

type BegunPaymentNoteProps = {
  /** Created and never completed, as when the app was closed. */
  payment: OrderPayment;
  methods: readonly Pick<PosPaymentMethod, 'id' | 'name'>[];
  /** What to do when the guest has paid it. */
  advice: string;
};

/** Tells of money that may be in already, before anybody asks for it again. */
export function BegunPaymentNote({ payment, methods, advice }: BegunPaymentNoteProps) {
  const { amount, tip = 0, paymentMethodId } = payment;
  const method = methods.find(({ id }) => id === paymentMethodId);
  const sum = formatCLP(toDecimal(amount).plus(tip));
  return (
    <Callout
      variant="warning"
      title={`Hay un cobro de ${sum}${method ? ` en ${method.name}` : ''} que quedó a medias`}
      description={advice}
    />
  );
}
