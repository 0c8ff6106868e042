import '@/core/device/writeBehindStorage';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { findBranchStock } from './findBranchStock';

test('a variant is found among thousands, and the next time without looking through all of them', async () => {
  const shift = await startTestShift();
  const { branchStock } = shift.demo.state;
  countByBranch(shift.demo.state, RESTAURANT);
  const wanted = [...branchStock.values()].find(({ branchId }) => branchId === BRANCHES.center);
  if (!wanted) throw new Error('the branch counts nothing');
  for (let size = 0; size < 1200; size += 1) {
    branchStock.set(`size ${size}`, { ...wanted, id: `size ${size}`, variantId: `size ${size}` });
  }
  branchStock.delete(wanted.id);
  branchStock.set(wanted.id, wanted);

  const find = () => findBranchStock(BRANCHES.center, wanted.variantId);
  expect(await find()).toMatchObject({ id: wanted.id });
  shift.takeCalls();
  wanted.quantityOnHand = '3';
  expect(await find()).toMatchObject({ quantityOnHand: '3' });
  expect(shift.takeCalls()).toHaveLength(1);
  await shift.end();
});
