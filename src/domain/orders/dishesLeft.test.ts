import { dishesLeftAfter, noteDishesLeft, stillToCook } from './dishesLeft';

const order = (soups: number) => ({ id: 'order', items: [{ id: 'soup', quantity: soups }] });
/** What waits for a printer was looked at before. */
const cooked = (soups: number) =>
  stillToCook(stillToCook(order(soups))).items.map(({ quantity }) => quantity);

it('what guests order after they gave some of it back is cooked, also where it joins the same line', () => {
  const giveBackOneOf = (soups: number) =>
    noteDishesLeft('order', dishesLeftAfter(order(soups), { soup: 1 }));
  giveBackOneOf(2);
  expect([cooked(2), cooked(3), cooked(1)]).toEqual([[1], [2], [1]]);
  giveBackOneOf(3);
  expect([cooked(3), cooked(5)]).toEqual([[1], [3]]);
  // Paid in two ways, the same one may go back with each.
  giveBackOneOf(3);
  giveBackOneOf(3);
  expect([cooked(3), cooked(4)]).toEqual([[], [1]]);
});
