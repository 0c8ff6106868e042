import '@/core/device/writeBehindStorage';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { warnOfUnassigned } from './warnOfUnassigned';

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
  expect(actions).toEqual([]);
  await arrive(order?.id);
  await arrive(another?.id);
  expect(actions).toEqual(['Elegir impresora']);
  await end();
});
