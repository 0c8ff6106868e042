import '@/core/device/writeBehindStorage';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import { pause } from '../transport/pause';
import { warnOfUnassigned } from './warnOfUnassigned';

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
  meanwhile(() => Object.assign(drinks ?? {}, { status: 'SENT' }));
  await arrive(divided.id);
  Object.assign(drinks ?? {}, { status: 'PENDING' });
  const { setActiveBranch } = useCurrentUserStore.getState();
  meanwhile(() => setActiveBranch(BRANCHES.beach));
  await arrive(divided.id);
  setActiveBranch(BRANCHES.center);
  demo.switches.add({ method: 'GET', path: 'print-jobs', answer: { status: 503 } });
  await arrive(divided.id);
  // The kitchen hears of it when somebody sends it on.
  settings.requiresReviewBeforeFulfillment = true;
  await arrive(placeOnlineOrder(demo, { items }).id);
  expect(actions).toEqual([]);

  await Promise.all([finishLook(`unassigned ${divided.id}`), arrive(order?.id)]);
  await arrive(another?.id);
  expect(actions).toEqual(['Elegir impresora']);
  await end();
});
