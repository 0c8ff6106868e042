/*
 * Checks which papers divideWebOrder takes for a whole web order, and that each printer then gets
 * its part. Each test builds an order and its paper with orderOf, from the shift that beforeEach
 * starts anew. The refusals are asked of divideWebOrder directly, with a job and a printer. The
 * other tests run the whole queue through drainHere and compare what came out at kitchen and bar.
 * In between they often change the order, so that it no longer matches its paper word for word.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { queueKitchenTicket } from '#demo/flows/printJobs';
import type { OrderItem } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { sampleOption } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import type { SalesChannel } from '@/domain/orders/types';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { divideWebOrder } from './divideWebOrder';
import { drainPrintQueue } from './drainPrintQueue';
import { toDrainTargets } from './drainTargets';
import { stationServices } from './stationServices';

const KITCHEN = printerId('Cocina');
const BAR = printerId('Barra');

let shift: Awaited<ReturnType<typeof startTestShift>>;

/** The branch accepts all by itself, and its service writes whole orders on the kitchen's paper. */
beforeEach(async () => {
  shift = await startTestShift();
  const { state, settings } = shift.demo;
  shift.setBranch({
    defaultKitchenPrinterId: KITCHEN,
    onlineOrderConfirmMode: 'AUTO',
    qrConfirmMode: 'AUTO',
    kioskConfirmMode: 'AUTO',
  });
  Object.assign(settings, { dividesKitchenTickets: false, writesPlainTickets: true });
  // The bar is a copy of the kitchen's record with an id, name and station of its own, so the
  // dishes marked BARRA have a printer to go to.
  const kitchen = found(state.printers.get(KITCHEN) ?? null, 'the printer');
  state.printers.set(BAR, { ...kitchen, id: BAR, name: 'Barra', printStation: 'BARRA' });
});
afterEach(() => shift.end());

type Dish = { name: string; station?: string; quantity?: number; choice?: string };

/** An order of these, and how to queue a paper of some of them. */
function orderOf(channel: SalesChannel, dishes: readonly Dish[]) {
  const { state, clock } = shift.demo;
  const order = found([...state.orders.values()][0] ?? null, 'an order');
  const [model] = order.items;
  if (!model) throw new Error('An order without dishes.');
  // Ids hold the test's name and a running number. Two dishes of one name stay two that way, and
  // none is mistaken for a dish of an earlier test by modules that remember ids, as dishesOut
  // does.
  let count = 0;
  const asItem = ({ name, station = 'COCINA', quantity = 1, choice }: Dish): OrderItem => ({
    ...model,
    id: `${expect.getState().currentTestName} ${count++}`,
    productId: name,
    productNameSnapshot: name,
    variantNameSnapshot: null,
    printStation: station,
    quantity,
    options: choice
      ? [{ ...sampleOption(choice), ticketPriority: 2 } as (typeof model.options)[number]]
      : [],
    createdAt: clock.iso(),
  });
  // The demo's order is changed in place, so what the service answers about it later follows these
  // dishes and this channel.
  Object.assign(order, { status: 'PREPARING', channel, items: dishes.map(asItem) });
  return {
    order,
    asItem,
    // Without an argument the paper lists the whole order. The job it returns is the newest one,
    // as a Map keeps its entries in the order they were added.
    queue(listed: readonly OrderItem[] = order.items) {
      queueKitchenTicket(shift.demo, order, [...listed]);
      return found([...state.printJobs.values()].at(-1) ?? null, 'a job');
    },
  };
}

function drainHere() {
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  return drainPrintQueue(targets, stationServices(BRANCHES.center));
}

const CAZUELA = { name: 'Cazuela' };
const LIMONADA = { name: 'Limonada', station: 'BARRA' };
const LOMO = { name: 'Lomo', choice: 'Papas' };

it.each<[string, SalesChannel, Dish[], Dish[], { isMixed?: boolean }?]>([
  ['another one of the same', 'QR', [CAZUELA, CAZUELA, LIMONADA], [CAZUELA, LIMONADA]],
  ['the same on the web', 'ONLINE', [CAZUELA, CAZUELA, LIMONADA], [CAZUELA, LIMONADA]],
  ['the same at a kiosk', 'KIOSK', [CAZUELA, CAZUELA, LIMONADA], [CAZUELA, LIMONADA]],
  [
    'one that was added to an earlier line',
    'QR',
    [{ ...CAZUELA, quantity: 2 }, LIMONADA],
    [CAZUELA, LIMONADA],
  ],
  [
    'one with an option that is called like an earlier one',
    'QR',
    [{ name: 'Papas' }, LOMO, LIMONADA],
    [LOMO, LIMONADA],
  ],
  ['one for the same printer', 'ONLINE', [CAZUELA, LOMO], [LOMO], { isMixed: false }],
  [
    'one whose name the service writes otherwise',
    'ONLINE',
    [CAZUELA, LOMO],
    [{ name: 'Lomo - grande' }],
    { isMixed: false },
  ],
  [
    'one with a wish that has a line of its own',
    'QR',
    [CAZUELA, LOMO, LIMONADA],
    [{ name: 'Lomo' }, { name: 'Papas' }, LIMONADA],
  ],
])(
  'leaves a round to whoever has sold it, though it is written like an order: %s',
  async (_which, channel, ordered, listed, { isMixed = true } = {}) => {
    // The second printer has a station, so hasOthers holds even where isMixed is false. The answer
    // false then comes from comparing paper and order, not from the early return for a device with
    // nothing else to print on.
    pairTestPrinters({ printerId: KITCHEN }, { deviceId: 'barra', station: 'BARRA' });
    const [kitchen] = useThermalPrinters.getState().printers;
    if (!kitchen) throw new Error('A device without printers.');
    const { queue, asItem } = orderOf(channel, ordered);
    const job = queue(listed.map(asItem));
    // In the first case the order has two Cazuelas and the paper one, so the paper can't be the
    // whole order. With isMixed false only dishes of the listed stations count: Cazuela and Lomo
    // share COCINA, so a paper with Lomo alone still lacks one.
    expect(await divideWebOrder(job, kitchen, { branchId: BRANCHES.center, isMixed })).toBe(false);
  },
);

it.each(['ONLINE', 'QR'] as const)(
  'divides what was ordered first, also where people have added to it since: %s',
  async (channel) => {
    const { papers } = pairTestPrinters({ printerId: KITCHEN });
    const bar = kitchenTablet(shift.demo, BAR);
    const { order, queue, asItem } = orderOf(channel, [CAZUELA, LIMONADA]);
    queue();
    // orderedBy sets aside only what is more than STEP_MS younger than the paper, so the flan has
    // to be ordered at a later moment.
    shift.demo.clock.set(new Date(Date.now() + 5000));
    const added = asItem({ name: 'Flan' });
    order.items = [...order.items, added];
    queue([added]);
    await drainHere();
    const dishes = () => papers.map((paper) => paper.match(/\d x .*/g)?.join()).sort();
    await waitFor(() =>
      expect([dishes(), bar.papers]).toEqual([['1 x Cazuela', '1 x FLAN'], ['Limonada']]),
    );
  },
);

it('divides an order whose service has its own way to write a name, and has written a line anew', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  const bar = kitchenTablet(shift.demo, BAR);
  const { order, queue, asItem } = orderOf('ONLINE', [CAZUELA, LOMO, LIMONADA]);
  const [stew, ...others] = order.items;
  if (!stew) throw new Error('An order without dishes.');
  // No dish of the order is called "Lomo - grande", so orderedBy finds a line beside the order and
  // keeps all items, also the Cazuela that is written anew below with a later time.
  queue([stew, asItem({ name: 'Lomo - grande' }), asItem(LIMONADA)]);
  shift.demo.clock.set(new Date(Date.now() + 5000));
  order.items = [asItem(CAZUELA), ...others];
  await drainHere();
  await waitFor(() => expect(bar.papers).toEqual(['Limonada']));
  expect(papers.join()).toMatch(/1 x Cazuela.*1 x Lomo/s);
});

it('leaves out none of two dishes that are alike once the service has written one anew', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  const bar = kitchenTablet(shift.demo, BAR);
  const { order, queue, asItem } = orderOf('ONLINE', [CAZUELA, CAZUELA, LIMONADA]);
  queue();
  shift.demo.clock.set(new Date(Date.now() + 5000));
  // The paper lists Cazuela twice, but only one of the order's is now as old as the paper. As 2 is
  // more than 1, isMissed keeps the younger one too, and both come out.
  order.items = [...order.items.slice(1), asItem(CAZUELA)];
  await drainHere();
  await waitFor(() => expect(bar.papers).toEqual(['Limonada']));
  expect(papers).toHaveLength(1);
  expect(papers[0]?.match(/1 x Cazuela/g)).toHaveLength(2);
});

it('brings each printer its part where the service has written one paper for each, and only this device knows the bar’s', async () => {
  shift.demo.settings.dividesKitchenTickets = true;
  const { from } = pairTestPrinters(
    { printerId: KITCHEN },
    { deviceId: 'barra', station: 'BARRA' },
  );
  orderOf('ONLINE', [CAZUELA, LIMONADA]).queue();
  await drainHere();
  // Each device stands here once, so neither printer got a second paper of the same order.
  await waitFor(() => expect([...from].sort()).toEqual(['barra', 'caja']));
});

it('brings the bar its drinks though the service was slow to answer the first look', async () => {
  const { from } = pairTestPrinters(
    { printerId: KITCHEN },
    { deviceId: 'barra', station: 'BARRA' },
  );
  const { order, queue } = orderOf('ONLINE', [CAZUELA, LIMONADA]);
  queue();
  // The same request is slowed twice, by 2.5 seconds and then by 0.8. The drinks must reach the
  // bar although the first answer about the order is late.
  for (const delayMs of [2500, 800]) {
    shift.demo.switches.add({ method: 'GET', path: `pos-orders/${order.id}`, delayMs });
  }
  await drainHere();
  await waitFor(() => expect([...from].sort()).toEqual(['barra', 'caja']));
});
