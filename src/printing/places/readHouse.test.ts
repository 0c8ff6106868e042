/*
 * Runs readHouse against a demo service, to pin down when it asks again, when the cache will do,
 * and to which branch a paired printer belongs. The tests share one shift, the query cache and the
 * store of paired printers, so each prepares what it depends on: it ages or removes queries, or
 * pairs printers anew.
 */
import '@/core/device/writeBehindStorage';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys } from '@/core/cache/queryKeys';
import { changeBranch } from '@/core/session/changeBranch';
import { noteBranchName } from '@/domain/branches/branchNames';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import { placeOldPairings } from '../paired-printers/placeOldPairings';
import {
  addThermalPrinter,
  updateThermalPrinter,
  useThermalPrinters,
} from '../paired-printers/thermalPrinters';
import { pKeys } from '../server-printers/printerQueries';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { readHouse } from './readHouse';
import { printersHere } from './whereItPrints';

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

it('knows the printers that the branch has had for a minute, and doesn’t ask for each paper', async () => {
  const defaultKitchenPrinterId = printerId('Cocina');
  // The cached settings below are empty, so this id can only come from reading them again.
  shift.setBranch({ defaultKitchenPrinterId });
  const earlier = { updatedAt: Date.now() - 2 * 60_000 };
  queryClient.setQueryData(pKeys.lists(), [], earlier);
  queryClient.setQueryData(branchKeys.settings(BRANCHES.center), {}, earlier);
  const { registered, assigned } = await readHouse(BRANCHES.center);
  expect(registered.map(({ name }) => name)).toEqual(['Caja', 'Cocina']);
  expect(assigned.kitchen).toBe(defaultKitchenPrinterId);
  // Drops the calls of the first read, so that the next expectation sees those of the second
  // alone.
  shift.takeCalls();
  await readHouse(BRANCHES.center);
  expect(shift.takeCalls()).toEqual([]);
});

it('waits for a menu that is on its way, and asks for none', async () => {
  // No request for products is running yet, so readProducts gives up at once and starts none.
  expect((await readHouse(BRANCHES.center)).menu?.products).toBeUndefined();
  // Not awaited, so that readProducts finds the query still fetching and joins it.
  void queryClient.prefetchQuery(allProductsQuery({ isActive: true }));
  const { menu } = await readHouse(BRANCHES.center);
  expect(menu?.products?.length).toBeGreaterThan(0);
});

const IN_CENTER = { printerId: printerId('Cocina') };
const pair = () => {
  const [printer] = useThermalPrinters.getState().printers;
  if (printer) addThermalPrinter(printer);
};

it.each<[string, Partial<ThermalPrinter>, () => unknown, (keyof typeof BRANCHES)[]]>([
  ['was paired', {}, pair, ['beach']],
  ['was linked last', { branchId: BRANCHES.center }, () => link('x'), ['beach']],
  ['had its link taken off', { branchId: BRANCHES.center, ...IN_CENTER }, link, ['center']],
  ['has its registered printer, as older pairings tell', IN_CENTER, () => {}, ['center']],
  ['was used first after that, without a link', {}, placeOldPairings, ['beach']],
])('a printer belongs to the branch in which it %s', async (_where, printer, act, expected) => {
  noteBranchName(BRANCHES.beach, 'Boldo Concón');
  await changeBranch(BRANCHES.beach);
  pairTestPrinters(printer);
  await act();
  // A printer with neither branch nor link counts for the active branch, which is the center from
  // here on. A result of `beach` therefore shows that the printer kept the branch in which it was
  // used.
  await changeBranch(BRANCHES.center);
  const places: string[] = [];
  for (const place of ['center', 'beach'] as const) {
    const house = await readHouse(BRANCHES[place]);
    if (printersHere(house).length > 0) places.push(place);
  }
  expect(places).toEqual(expected);
});

/**
 * The table also passes this function itself as an action: called without an id, it clears the
 * link.
 */
function link(id?: string) {
  updateThermalPrinter('caja', { printerId: id });
}

it('misses the registered printer of its kitchen only where it was deleted', async () => {
  pairTestPrinters(IN_CENTER);
  useThermalPrinters.setState({ kitchenId: 'caja' });
  const registered = shift.demo.state.printers.get(IN_CENTER.printerId);
  const isMissed = async (changes: object) => {
    // Changes the service's own record, and the changes add up: in the last step the printer is
    // still deleted, but the failed request leaves nobody able to tell.
    Object.assign(registered ?? {}, changes);
    // A cached list would otherwise answer in place of the service, and readPrinters would fall
    // back on it when the request fails.
    queryClient.removeQueries({ queryKey: pKeys.lists() });
    return (await readHouse(BRANCHES.center)).isKitchenUnlisted;
  };
  expect(await isMissed({ isActive: false })).toBe(false);
  expect(await isMissed({ deletedAt: 'today' })).toBe(true);
  shift.demo.switches.add({ method: 'GET', path: 'printers', times: 9, answer: { status: 500 } });
  expect(await isMissed({})).toBeUndefined();
});
