/*
 * Runs sales, rounds and opened accounts against a demo server and fake printers, then looks at
 * three traces: the papers that came out, the toasts shown and the print jobs left on the server.
 * Each test starts its own shift, so orders and jobs don't carry over. Many reactions go on after
 * the call that started them has returned, which is why results are often awaited with waitFor.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { paymentMethodId } from '#demo/seed/catalog';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import type { BranchSettings } from '@/domain/branches/types';
import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import { setKitchenPrinter, setReceiptPrinter } from '@/printing/paired-printers/thermalPrinters';
import { pause } from '@/printing/transport/pause';
import { useTerminalPrinting } from '../screen/useTerminalPrinting';
import { printOfflineSale } from './printOfflineSale';
import { printSale } from './printSale';

jest.mock('@/platform/printHtml', () => ({ printHtml: jest.fn() }));
// Waits end at once, and a test can slip in what happens during one by giving the mock an
// implementation for its next call.
jest.mock('@/printing/transport/pause', () => ({ pause: jest.fn() }));
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

const META = { businessName: 'Boldo' };
/**
 * Any paper without the word "total" counts as a kitchen ticket, so a dish with that word in its
 * name would be mistaken for a receipt.
 */
const kindOf = (paper: string) => (/total/i.test(paper) ? 'receipt' : 'kitchen');

let shift: Awaited<ReturnType<typeof startTestShift>>;
let orderId: string;
let otherId: string;
let toasts: (string | undefined)[];

beforeEach(async () => {
  // Forgets recorded calls but keeps the implementations, so the console stays silent.
  jest.clearAllMocks();
  toasts = [];
  // push returns the new length, so the first toast gets the id "1". Ids start again once a test
  // has emptied the list.
  setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });
  shift = await startTestShift();
  // A Map yields its keys in the order of insertion, so these are the first two orders of the
  // demo. The defaults only satisfy the type.
  [orderId = '', otherId = ''] = shift.demo.state.orders.keys();
});
afterEach(() => shift.end());

/** Its dishes, as the cart had them. */
function soldAs(id: string, options = [sampleOption('Sin sal')]) {
  // Built from the order on the demo server, so the dishes passed to printing match those it holds
  // under this id.
  const order = found(shift.demo.state.orders.get(id), 'an order');
  const items = order.items.map(({ productNameSnapshot, quantity }) =>
    sampleItem(productNameSnapshot, { quantity, options }),
  );
  return sampleOrder({ items });
}

it.each<[Partial<BranchSettings>, string[]]>([
  // What a branch left undecided prints.
  [
    { autoprintReceiptOnPayment: undefined, autoprintKitchenTicket: undefined },
    ['receipt', 'kitchen'],
  ],
  [{ autoprintReceiptOnPayment: false, autoprintKitchenTicket: false }, []],
  [{ autoprintReceiptOnPayment: false, autoprintKitchenTicket: true }, ['kitchen']],
])('a paid sale with the settings %j leaves %j', async (settings, expected) => {
  shift.setBranch(settings);
  const { papers } = pairTestPrinters({});
  await printSale(orderId, soldAs(orderId), META);
  // Compares the order as well: the receipt comes before the kitchen ticket.
  expect(papers.map(kindOf)).toEqual(expected);
  expect(toasts).toEqual([]);
});

it('names what was chosen for a combo, also where the service leaves it out', async () => {
  const { papers } = pairTestPrinters({});
  await printSale(
    orderId,
    soldAs(orderId, [sampleOption('Bebida: Jugo', { modifierOptionId: '' })]),
    META,
  );
  // Requires exactly two papers, with the choice on both.
  expect(papers).toEqual(Array(2).fill(expect.stringContaining('Bebida: Jugo')));
});

it('leaves time to tear off the receipt, and says which paper is missing', async () => {
  const { papers, broken } = pairTestPrinters(
    { hasAutoCutter: false },
    { deviceId: 'cocina', name: 'Cocina' },
  );
  await printSale(orderId, soldAs(orderId), META);
  // The pause is the time for tearing off a paper that no cutter separates. Being mocked, it can
  // be checked without being waited for.
  expect(pause).toHaveBeenCalledWith(2500);
  act(() => setKitchenPrinter('cocina'));
  broken.add('cocina');
  await printSale(otherId, soldAs(otherId), META);
  // splice(0) reads and empties at once, so later checks see only what is new. The first sale left
  // two papers; the second left its receipt alone, since the kitchen printer had broken by then.
  expect(papers.splice(0).map(kindOf)).toEqual(['receipt', 'kitchen', 'receipt']);
  expect(toasts.splice(0)).toEqual(['No se pudo imprimir la comanda de Cocina']);

  broken.add('caja');
  await printSale(orderId, soldAs(orderId), META);
  // From here no printer is set for receipts, so they go to the server as print jobs.
  act(() => setReceiptPrinter(null));
  // Only a receipt that another device doesn't print meanwhile is news.
  const { printJobs } = shift.demo.state;
  // Plays the other device: while the code waits before looking, every job gets done.
  jest.mocked(pause).mockImplementationOnce(async () => {
    for (const job of printJobs.values()) job.status = 'PRINTED';
  });
  const looks = () => shift.takeCalls().filter((call) => call === 'GET print-jobs').length;
  await printSale(orderId, soldAs(orderId), META);
  // Proves that the look at the jobs has taken place. Without it, the absence of a further toast
  // below could just mean that it was too early.
  await waitFor(() => expect(looks()).toBeGreaterThan(0));
  // The one title belongs to the sale on the broken printer; the sale whose job was done adds
  // none.
  expect(toasts.splice(0)).toEqual(['No se pudo imprimir el ticket. Reimprimí desde el menú.']);
  await printSale(orderId, soldAs(orderId), META);
  // This time nobody marks the job as printed, so the same path ends in a notice.
  await waitFor(() => expect(toasts.splice(0)).toEqual(['El comprobante no salió en Caja']));
  // The network blinks just when somebody looks.
  jest.mocked(pause).mockImplementationOnce(async () => {
    // Added during the pause, so that the job itself is accepted and it is the look at it that
    // meets the 503. The cashier must still hear of the receipt.
    shift.demo.switches.add({ method: 'GET', path: 'print-jobs', answer: { status: 503 } });
  });
  await printSale(orderId, soldAs(orderId), META);
  await waitFor(() => expect(toasts.splice(0)).toEqual(['El comprobante no salió en Caja']));
  // Now the job is refused outright, which is told with the same words as a failure of the printer
  // here.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', answer: { status: 400 } });
  await printSale(orderId, soldAs(orderId), META);
  expect(toasts).toEqual(['No se pudo imprimir el ticket. Reimprimí desde el menú.']);
});

it('tells whoever has asked for a receipt that another device doesn’t print it', async () => {
  pairTestPrinters();
  const { result } = renderHook(() => useTerminalPrinting(), { wrapper: shift.wrapper });
  act(() => result.current.reprint(orderId));
  // Asking by hand is confirmed first, unlike the automatic receipt, and the failure follows as a
  // second toast.
  await waitFor(() =>
    expect(toasts).toEqual(['Comprobante enviado a imprimir', 'El comprobante no salió en Caja']),
  );
});

it('prints a sale that the server has not heard of', async () => {
  const { papers, broken } = pairTestPrinters({});
  // The guest owes 23300 + 700 = 24000 and gets 1000 back, so the receipt must show 25000 in cash.
  // In the pattern below the s flag lets .* run across lines.
  const payments = [{ paymentMethodId: paymentMethodId('Efectivo'), amount: 23_300, tip: 700 }];
  const paid = { payments, change: 1000 };
  await printOfflineSale(
    { ...sampleOrder({ offlineId: 'first', id: OFFLINE_ORDER_ID }), paid },
    'T7',
    META,
  );
  expect(papers.map(kindOf)).toEqual(['receipt', 'kitchen']);
  expect(papers[0]).toMatch(/CON PROPINA: +\$24.000.*Efectivo +\$25.000\nVuelto: +\$1.000/s);
  for (const paper of papers) expect(paper).toContain('[MESA T7]');
  // One printer serves both papers here, so the second sale loses its receipt and its kitchen
  // ticket, and each loss has a notice of its own.
  broken.add('caja');
  await printOfflineSale(sampleOrder({ offlineId: 'second' }), 'T7', META);
  // The list was never emptied, so its first title is from the sale that did print.
  expect(toasts).toEqual([
    'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
    'Venta offline cobrada. No se pudo imprimir el ticket.',
    'No se pudo imprimir la comanda de Térmica',
  ]);
});

it.each([
  [null, 'is sent to another device'],
  ['cocina', 'is left to the server'],
])('without a printer here and with %s for the branch, a round %s', async (printer, _how) => {
  shift.setBranch({ defaultKitchenPrinterId: printer });
  pairTestPrinters();
  const { result } = renderHook(() => useTerminalPrinting(), { wrapper: shift.wrapper });
  // The reactions are optional in their type, hence the ?. in the calls. If one were absent, the
  // call would do nothing and the wait at the end would fail.
  const { onRoundDelta, onOpenTab } = result.current.reactions;
  act(() => {
    onRoundDelta?.({ ...sampleOrder({ offlineId: 'round' }), id: orderId }, 'T1', 'RONDA');
    onOpenTab?.({ orderId: otherId, tableLabel: 'T1', dishes: soldAs(otherId) });
  });
  const printed = () => [...shift.demo.state.printJobs.values()].map((job) => job.orderId).sort();
  // With a kitchen printer set for the branch only the opened account makes a job from here;
  // without one the round does too. Both sides are sorted because the two run side by side and may
  // finish in either order.
  const expected = printer ? [otherId] : [orderId, otherId].sort();
  await waitFor(() => expect(printed()).toEqual(expected));
});

it('tells the kitchen of every account and round, however quickly they follow, and though one can not be read', async () => {
  const { papers } = pairTestPrinters({});
  const { result } = renderHook(() => useTerminalPrinting(), { wrapper: shift.wrapper });
  const { onOpenTab, onRoundDelta } = result.current.reactions;
  // Three orders, leaving out the first two of the demo.
  const ids = [...shift.demo.state.orders.keys()].slice(2, 5);
  // Reading the first of them fails, so its ticket can only come from the dishes handed over with
  // the account.
  shift.demo.switches.add({ path: `pos-orders/${ids[0]}`, answer: { status: 500 } });
  // Nothing is awaited between the calls, so all five tickets are under way together.
  act(() => {
    for (const id of ids) {
      const dishes = { ...soldAs(id), offlineId: `tab ${id}` };
      onOpenTab?.({ orderId: id, tableLabel: 'T1', dishes });
    }
    const items = [sampleItem('Pisco sour', { notes: 'sin hielo' })];
    onRoundDelta?.(
      { ...sampleOrder({ offlineId: 'quick', items }), id: ids[0] ?? '' },
      'T1',
      'RONDA ADICIONAL',
    );
    // The order of a check-in had no dishes yet.
    const first = [sampleItem('Cazuela')];
    onRoundDelta?.(
      { ...sampleOrder({ offlineId: 'checked in', items: first }), id: ids[1] ?? '' },
      'T2',
      null,
    );
  });
  // Three accounts and two rounds make five papers. A ticket that displaced another would leave
  // fewer.
  await waitFor(() => expect(papers).toHaveLength(ids.length + 2));
  // The lookahead with the s flag searches the whole paper: a null label must leave no trace of a
  // round.
  expect(papers.find((paper) => paper.includes('[MESA T2]'))).toMatch(/^(?!.*RONDA).*Cazuela/s);
  const round = papers.find((paper) => paper.includes('Pisco sour'));
  expect(round).toMatch(/RONDA ADICIONAL.*sin hielo/s);
  // The failed read stays silent, since the kitchen got its paper all the same.
  expect(toasts).toEqual([]);
});
