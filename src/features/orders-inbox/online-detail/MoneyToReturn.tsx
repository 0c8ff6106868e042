/*
 * Tells the staff which money may have to go back to the customer of an order. The cases run from
 * certain to uncertain and the first that fits wins: a payment on record, then a charge that was
 * begun without a known end, then a transfer still awaited. If none applies, nothing is shown.
 */
import { formatCLP } from '@/core/money/money';
import { GuestPaidNote } from '@/domain/orders/online/PaidOnWebNote';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useUnheardPayment } from '@/domain/sales/payments/unheardPayments';
import { Callout } from '@/ui';
import { isAwaitingTransfer } from '../online/awaitingTransfer';

/** What a rejected order leaves to do: nobody gives the customer's money back by rejecting it. */
export function MoneyToReturn({ order }: { order: OnlineOrder }) {
  const total = formatCLP(order.total);
  const begun = useUnheardPayment(order.id);
  if (order.paymentStatus === 'PAID') {
    // Once it is rejected, everybody who opens it reads this.
    return order.status === 'CANCELLED' ? (
      <Callout
        variant="warning"
        title={`El cliente ya había pagado ${total}`}
        description="Hay que devolvérselos una sola vez: antes, preguntá si otra persona ya lo hizo."
      />
    ) : (
      <GuestPaidNote amount={order.total} />
    );
  }
  // The amount comes from the begun charge and not from the order's total, since the two may
  // differ.
  if (begun) {
    const paid = formatCLP(begun.amount);
    return (
      <Callout
        variant="warning"
        title={`Si el cliente ya pagó, hay que devolverle ${paid}`}
        description="Su cobro quedó a medias: preguntale antes de que se vaya."
      />
    );
  }
  // Whether a transfer arrived can't be told here, so the text stays conditional and sends the
  // reader to the bank account first.
  if (!isAwaitingTransfer(order)) return null;
  return (
    <Callout
      variant="warning"
      title={`Si la transferencia llegó, hay que devolver ${total}`}
      description="Revisá la cuenta del negocio antes de rechazar el pedido."
    />
  );
}
