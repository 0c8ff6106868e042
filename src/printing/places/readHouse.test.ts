import '@/core/device/writeBehindStorage';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys } from '@/core/cache/queryKeys';
import { pKeys } from '../server-printers/printerQueries';
import { readHouse } from './readHouse';

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

it('knows the printers that the branch has had for a minute, and doesn’t ask for each paper', async () => {
  const defaultKitchenPrinterId = printerId('Cocina');
  shift.setBranch({ defaultKitchenPrinterId });
  const earlier = { updatedAt: Date.now() - 2 * 60_000 };
  queryClient.setQueryData(pKeys.lists(), [], earlier);
  queryClient.setQueryData(branchKeys.settings(BRANCHES.center), {}, earlier);
  const { registered, assigned } = await readHouse(BRANCHES.center);
  expect(registered.map(({ name }) => name)).toEqual(['Caja', 'Cocina']);
  expect(assigned.kitchen).toBe(defaultKitchenPrinterId);
  shift.takeCalls();
  await readHouse(BRANCHES.center);
  expect(shift.takeCalls()).toEqual([]);
});
