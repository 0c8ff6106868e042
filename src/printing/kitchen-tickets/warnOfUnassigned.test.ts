/*
 * Checks when a notice about guests' orders is given and when it stays away. The first test walks
 * one demo shift through changing settings, printers and jobs; its steps build on each other, so
 * their order matters. The second runs a table of settings and users, each row in a new shift, and
 * follows the notice up to the press that prints.
 */
import '@/core/device/writeBehindStorage';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import type { BranchSettings } from '@/domain/branches/types';
import { settingsAt } from '../places/settingsAt';
import { pause } from '../transport/pause';
import { setPrintFromNotice } from './offerToPrint';
import { oweTicket, settleTicket } from './ticketRecords';
import { warnOfUnassigned } from './warnOfUnassigned';

// Resolves at once, so no test waits for real. What `meanwhile` is given runs in place of the next
// pause, so it has to come right before the call whose wait it should disturb.
jest.mock('../transport/pause', () => ({ pause: jest.fn() }));

/** While the queue has time for an order. */
const meanwhile = (act: () => unknown) =>
  jest.mocked(pause).mockImplementationOnce(async () => void act());

it('says once that web orders which enter by themselves have no printer, and leads to the setting', async () => {
  const actions: (string | undefined)[] = [];
  setToastAdapter({ add: ({ action }) => String(actions.push(action?.label)) });
  const { demo, end } = await startTestShift();
  const { settings } = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  const [order, another] = demo.state.onlineOrders.values();
  const arrive = (id = '') => {
    // What was read a moment ago is good for minutes.
    queryClient.clear();
    return warnOfUnassigned(id);
  };

  await arrive(order?.id);
  Object.assign(order ?? {}, { convertedToPosOrderId: 'accepted' });
  settings.defaultKitchenPrinterId = printerId('Cocina');
  await arrive(order?.id);
  expect(actions).toEqual([]);

  Object.assign(demo.state.printers.get(printerId('Cocina')) ?? {}, { deletedAt: 'today' });
  await arrive(order?.id);
  // Nobody accepts orders by hand there.
  Object.assign(settings, { onlineOrderConfirmMode: 'AUTO', qrConfirmMode: 'AUTO' });
  // Some services go by the stations of its dishes all the same.
  const till = found(demo.state.printers.get(printerId('Caja')) ?? null, 'the printer');
  till.printStation = 'COCINA';
  put(demo.state.printers, { ...till, id: printerId('Barra'), printStation: 'BARRA' });
  const items = [{ product: 'Barros Luco' }, { product: 'Pisco sour' }];
  const divided = placeOnlineOrder(demo, { items });
  const [food, drinks] = demo.state.printJobs.values();
  Object.assign(food ?? {}, { status: 'PRINTED' });
  // The food is printed and the drink's job moves on during the wait, so no notice is due.
  meanwhile(() => Object.assign(drinks ?? {}, { status: 'SENT' }));
  await arrive(divided.id);
  Object.assign(drinks ?? {}, { status: 'PENDING' });
  const { setActiveBranch } = useCurrentUserStore.getState();
  // This time the job stays PENDING and only the active branch changes during the wait, which must
  // be enough to keep the notice away.
  meanwhile(() => setActiveBranch(BRANCHES.beach));
  await arrive(divided.id);
  setActiveBranch(BRANCHES.center);
  demo.switches.add({ method: 'GET', path: 'print-jobs', answer: { status: 503 } });
  await arrive(divided.id);
  // The kitchen hears of it when somebody sends it on.
  settings.requiresReviewBeforeFulfillment = true;
  await arrive(placeOnlineOrder(demo, { items }).id);
  // Stands for every step since the printer was deleted: one notice from any of them fails here.
  expect(actions).toEqual([]);

  // Two looks run side by side and another order follows, yet a single label is expected: the
  // notice isn't repeated.
  await Promise.all([finishLook(`unassigned ${divided.id}`), arrive(order?.id)]);
  await arrive(another?.id);
  expect(actions).toEqual(['Elegir impresora']);
  await end();
});

const BY_HAND: Partial<BranchSettings> = { autoprintKitchenTicket: false };

// The first column is more than a title: rows ending in "before" or "decided so" get a set-up of
// their own, so rewording them changes the test. The fourth and sixth rows differ in nothing else
// but the expected result: an earlier print by hand turns false into true.
it.each<[string, string, Partial<BranchSettings>, 'screen' | 'none', boolean]>([
  ['where all tickets are printed by hand', 'duena', BY_HAND, 'none', true],
  ['where only those of guests are', 'duena', { qrAutoprintKitchenTicket: false }, 'none', true],
  ['unless cooks have a screen', 'duena', BY_HAND, 'screen', false],
  ['unless its cashier can’t know of a screen', 'caja', BY_HAND, 'none', false],
  [
    'where its cashier prints all others for the kitchen',
    'caja',
    { qrAutoprintKitchenTicket: false },
    'none',
    true,
  ],
  ['where its cashier has printed by hand before', 'caja', BY_HAND, 'none', true],
  ['where the office has only just decided so', 'duena', BY_HAND, 'none', true],
])('offers to print what guests have ordered and nobody has accepted, %s', async (...row) => {
  const [where, who, settings, screens, isOffered] = row;
  const toasts: AddToastOptions[] = [];
  setToastAdapter({
    add: (toast) => String(toasts.push(toast)),
    // Ids are positions in the list, so "1" counts as shown from the first notice on; none is ever
    // closed.
    isShown: (id) => Number(id) <= toasts.length,
  });
  const printed: unknown[] = [];
  setPrintFromNotice((order) => printed.push(order));
  const { demo, setBranch, end } = await startTestShift(`${who}@boldo.test`);
  const defaultKitchenPrinterId = printerId('Cocina');
  setBranch({ qrConfirmMode: 'AUTO', kdsEnabled: true, defaultKitchenPrinterId });
  // Reads the settings before the row's own are set, so what was read is older than the change.
  if (where.endsWith('decided so')) await settingsAt(BRANCHES.center);
  setBranch(settings);
  if (screens === 'none') demo.state.kdsScreens.clear();
  if (where.endsWith('before')) {
    // Settled at once, but hasPrintedByHand goes by `wanted` and the branch, not by the state, so
    // a ticket that is done still counts.
    await settleTicket(await oweTicket({ id: 'earlier', orderId: 'earlier', wanted: 'anywhere' }));
  }
  const order = () =>
    placeOnlineOrder(demo, { channel: 'QR', table: 'T1', items: [{ product: 'Pisco sour' }] });
  const [first, second] = [order(), order()];
  await warnOfUnassigned(first.id);
  await warnOfUnassigned(second.id);
  const mayBeOnScreen = toasts.some(({ description }) => description?.includes('tiene pantalla'));
  expect(mayBeOnScreen).toBe(isOffered && who === 'caja');
  expect(toasts.map(({ title, timeout }) => [title, timeout])).toEqual(
    isOffered
      ? [
          ['Entró un pedido: su comanda se imprime a mano', 0],
          ['Entraron 2 pedidos: sus comandas se imprimen a mano', 0],
        ]
      : [],
  );
  toasts.at(-1)?.action?.onPress();
  await pause(0);
  const ids = [first, second].map(({ convertedToPosOrderId }) => convertedToPosOrderId);
  // One press prints both orders, as the second notice stands for the first as well. Without an
  // offer there is no notice to press, and the list stays empty.
  expect(printed).toMatchObject(isOffered ? ids.map((orderId) => ({ orderId })) : []);
  await end();
});
