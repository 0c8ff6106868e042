/*
 * Parks the question in the checkout store and returns false at once; its wrapped answer later
 * closes it and hands the reply to the caller's own.
 */
import { takerHere } from '../payment/whoTookIt';
import { knownSale } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import type { MoneyQuestion } from './checkoutState';
import { checkoutStore } from './checkoutStore';

/** Nothing is charged before that is answered. */
export function askWhoTookIt({ answer, ...question }: MoneyQuestion): false {
  checkoutStore.setState({
    moneyQuestion: {
      ...question,
      answer(isColleague) {
        const sale = knownSale();
        // Closed before the charge goes on, or a new question raised by that would be wiped.
        checkoutStore.setState({ moneyQuestion: null });
        if (sale && !isColleague) noteSale(sale, 'paymentTakenOver', takerHere());
        return answer(isColleague);
      },
    },
  });
  return false;
}
