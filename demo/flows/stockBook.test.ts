import { itemId } from '../seed/inventory';
import { orderAt, payInCash } from '../seed/staff';
import { type Demo, startDemo } from '../startDemo';
import { changed, moveOrder } from './orderBook';

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo({ situation: 'full-year' });
});
afterAll(() => demo.close());

it('takes a sale off the stock once, as it was cooked, whatever becomes of recipe and payment', () => {
  const { state } = demo;
  const flour = () => Number(state.inventoryItems.get(itemId('Harina'))?.quantityOnHand);
  const before = flour();
  const soldLastWeek = [...state.orders.values()].find(
    ({ status, items }) =>
      status === 'COMPLETED' &&
      items.some(({ productNameSnapshot }) => productNameSnapshot === 'Empanada de pino'),
  );
  if (!soldLastWeek) throw new Error('Nobody bought an empanada.');
  changed(demo, soldLastWeek);
  expect(flour()).toBe(before);

  const order = orderAt(demo, null, [['Empanada de pino', 2]]);
  payInCash(demo, order);
  expect(flour()).toBeCloseTo(before - 0.24);
  for (const line of state.recipeLines.values()) line.quantityRequired = '1';
  changed(demo, order);
  expect(flour()).toBeCloseTo(before - 0.24);
  moveOrder(demo, order, 'REFUNDED');
  expect(flour()).toBeCloseTo(before);
});
