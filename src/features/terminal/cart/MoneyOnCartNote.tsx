/*
 * Chooses one warning for a cart on which money was already taken or may have been. The cases are
 * tried in order: a payment from before the cart changed, then a sale that others have to charge,
 * then one that can be charged here.
 */
import {
  moneyOnCartText,
  useMoneyOnCart,
} from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import { useWhoCharges } from '@/domain/sales/payments/useWhoCharges';
import { Callout } from '@/ui';

type MoneyOnCartNoteProps = { onCharge: () => void; onSave: () => void };

/** Tells whoever has the cart now that some of it is paid, and what they can do about the rest. */
export function MoneyOnCartNote({ onCharge, onSave }: MoneyOnCartNoteProps) {
  const money = useMoneyOnCart();
  const whoCharges = useWhoCharges();
  if (!money) return null;

  const title = moneyOnCartText(money);
  const note = (description: string, action?: { label: string; onPress: () => void }) => (
    <Callout variant="warning" title={title} description={description} action={action} />
  );
  const save = { label: 'Guardar la venta', onPress: onSave };

  // Comes first because that payment belongs to an earlier state of the cart, so neither charging
  // nor saving is offered.
  if (money.isBeforeChange) {
    return note(
      money.isUnanswered
        ? 'Fue antes de que cambiara el carrito. Preguntale al cliente si ya lo pagó, antes de pedirle este total.'
        : 'Fue antes de que cambiara el carrito, y se termina de cobrar en Pedidos.',
    );
  }
  // While the payment is unanswered, no waiter is passed on. A text that comes back opens the
  // sentence of the note.
  const others = whoCharges({ amount: 0, waiterId: money.isUnanswered ? null : money.waiterId });
  if (others) return note(`${others}: guardala y avisale.`, save);
  return money.isUnanswered
    ? note('Si el cliente ya pagó, no le pidas otro pago: cobrá, y se registra una sola vez.')
    : note('No cobres el total.', { label: 'Cobrar lo que falta', onPress: onCharge });
}
