/*
 * Checks how a variant's row is found in a long branch stock, and how many transfers can be told
 * from two readings of the shelves. The first test runs against the demo state, the second on
 * plain numbers.
 */
import '@/core/device/writeBehindStorage';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { toDecimal } from '@/core/money/money';
import { findBranchStock } from './findBranchStock';
import { timesSent } from './shelves';

test('a variant is found among thousands, and the next time without looking through all of them', async () => {
  const shift = await startTestShift();
  const { branchStock } = shift.demo.state;
  countByBranch(shift.demo.state, RESTAURANT);
  const wanted = [...branchStock.values()].find(({ branchId }) => branchId === BRANCHES.center);
  if (!wanted) throw new Error('the branch counts nothing');
  for (let size = 0; size < 1200; size += 1) {
    branchStock.set(`size ${size}`, { ...wanted, id: `size ${size}`, variantId: `size ${size}` });
  }
  // A Map keeps the order of insertion, so deleting the row and setting it again puts it behind
  // the 1200 copies.
  branchStock.delete(wanted.id);
  branchStock.set(wanted.id, wanted);

  const find = () => findBranchStock(BRANCHES.center, wanted.variantId);
  expect(await find()).toMatchObject({ id: wanted.id });
  shift.takeCalls();
  // Only the place of a row is remembered, not its content, so the second search has to bring the
  // new quantity.
  wanted.quantityOnHand = '3';
  expect(await find()).toMatchObject({ quantityOnHand: '3' });
  expect(shift.takeCalls()).toHaveLength(1);
  await shift.end();
});

// Whole transfers gone are rounded down and those arrived rounded up, and the smaller number
// counts. In the third case 6 / 5 gone gives 1 and 4 / 5 arrived gives 1, so it was sent once.
test.each([
  ['nothing was sent, and five were sold here', [20, 15], [2, 2], 0],
  ['nothing was sent, and five came in there', [20, 20], [2, 7], 0],
  ['it was sent once, while both branches sold', [20, 14], [2, 6], 1],
  ['it was sent twice', [20, 10], [2, 12], 2],
])('of a transfer of five, the shelves tell that %s', (_what, here, there, times) => {
  const [before, now] = [0, 1].map((at) => ({
    name: 'Empanada',
    here: toDecimal(here[at] ?? 0),
    there: toDecimal(there[at] ?? 0),
  }));
  expect(before && now && timesSent({ quantity: '5' }, before, now)).toBe(times);
});
