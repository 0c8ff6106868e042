/*
 * Kills the app at one request after another of a checkout, starts it again and finishes the sale
 * as a colleague would. What the demo service then holds has to be one sale, paid once. Two
 * shorter tests check that a refused payment isn't taken for an unanswered one, and that the
 * kitchen ticket is kept while the cart still has its lines.
 */
import { act } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import {
  addLine,
  cart,
  killOver,
  newOrders,
  openCheckout,
  openTill,
  restartCheckoutShift,
  shift,
  sold,
  switches,
} from '#tests/checkoutShift';
import { unansweredCharge } from './earlier-attempts/unansweredCharge';

const GIFT_CARD = paymentMethodId('Gift card');

async function openWith(method: string) {
  const checkout = await openCheckout(method);
  if (method === 'Gift card') act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
  return checkout;
}

/** What the service has of this shift's sales, and whether the gift card agrees with it. */
function whatWasSold() {
  const orders = newOrders().filter(({ status }) => status !== 'CANCELLED');
  // Only completed payments count here, while the card's balance shows whatever was taken. Money
  // taken for a payment that stayed pending makes the two sums differ.
  const cardPayments = orders
    .flatMap(({ payments }) => payments)
    .filter(({ paymentMethodId: id, status }) => id === GIFT_CARD && status === 'COMPLETED');
  const cards = [...shift.demo.state.giftCards.values()];
  const card = cards.find(({ code }) => code === SAMPLE_CARDS.full);
  return {
    dishes: orders
      .flatMap(({ items }) => items)
      .map(({ quantity, productNameSnapshot }) => `${quantity} ${productNameSnapshot}`),
    unpaid: sold().filter(({ status, total, paid }) => status !== 'CANCELLED' && total !== paid),
    takenFromCard: Number(card?.initialBalance) - Number(card?.balance),
    paidByCard: cardPayments.reduce((sum, { amount }) => sum + Number(amount), 0),
  };
}

it.each([
  { next: 'charges it again', first: 'Crédito', second: 'Crédito' },
  { next: 'takes another tender', first: 'Gift card', second: 'Efectivo', hasOwnTill: true },
  { next: 'adds a dish', first: 'Gift card', second: 'Débito', dish: 'Espresso', hasOwnTill: true },
])('sells once when the app dies over any request, and a colleague $next', async (colleague) => {
  const { first, second, dish, hasOwnTill } = colleague;
  for (const lose of ['request', 'answer'] as const) {
    // `after` moves the kill on by one each round, until a checkout gets through without being
    // killed.
    for (let after = 0; ; after++) {
      await restartCheckoutShift();
      const { checkout } = (await openWith(first)).current;
      const wasKilled = await killOver({ path: 'pos-orders**', lose, after }, checkout);
      // Rounds 0 to 3 have to be killed, so a path that matches nothing can't pass for success.
      expect(wasKilled || after > 3).toBe(true);
      if (!wasKilled) break;

      if (hasOwnTill) openColleaguesTill();
      const again = await openWith(second);
      // Added after the restart, so what was sent before the kill lacks this dish.
      if (dish) addLine(dish, '1990.00');
      for (let presses = 1; cart().items.length > 0; presses++) {
        await act(() => again.current.checkout());
        // The cart has to be empty after three presses at most: a fourth one fails here.
        expect(presses).toBeLessThan(4);
      }
      const result = whatWasSold();
      // `lose` and `after` are compared only so that a failure shows its round. A dish sold twice
      // would be listed twice, and `unpaid` also catches an order that received too much.
      expect({ lose, after, ...result }).toEqual({
        lose,
        after,
        dishes: ['2 Barros Luco', ...(dish ? [`1 ${dish}`] : [])],
        unpaid: [],
        takenFromCard: result.paidByCard,
        paidByCard: result.paidByCard,
      });
    }
  }
});

it('takes a refused payment for no unanswered one after a restart', async () => {
  const { checkout } = (await openWith('Crédito')).current;
  // The service refuses the payment with a 400, and the app dies only after that answer.
  switches().add({ method: 'POST', path: 'pos-orders/*/payments', answer: { status: 400 } });
  await killOver({ path: 'after the charge', lose: 'request' }, checkout);
  expect(cart().items).toHaveLength(1);
  expect(unansweredCharge()).toBeNull();
});

function openColleaguesTill() {
  const [till] = shift.demo.state.tills.values();
  if (!till) throw new Error('no till');
  // A copy that differs only by its id, so the second charge is made from another till.
  shift.demo.state.tills.set('other', { ...till, id: 'other' });
  openTill('other', BRANCHES.center);
}

it('puts the kitchen ticket on record before the cart forgets what was sold', async () => {
  const dishesInCart: number[] = [];
  // Counts lines, not dishes: one line may stand for a quantity of 2.
  const count = () => dishesInCart.push(cart().items.length);
  const callbacks = { keepTicket: async () => count(), onSale: count, onOpenTab: count };
  const checkout = await openCheckout('Débito', callbacks);
  await act(() => checkout.current.checkout());
  addLine('Espresso', '1990.00');
  await act(() => checkout.current.openTab());
  // Each pair is one sale: the ticket is kept with 1 line in the cart, and the callback that
  // follows finds 0.
  expect(dishesInCart).toEqual([1, 0, 1, 0]);
});
