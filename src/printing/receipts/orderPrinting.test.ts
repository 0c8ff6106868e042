/*
 * Tests printing by hand, of receipts and kitchen tickets, against a demo service whose state the
 * cases read and change directly. A case pairs test printers, gets both print functions from
 * openPrinting, presses, and then compares the papers, the queued jobs, the calls of printHtml and
 * the notices. Every case starts a new shift and ends it afterwards. Within a case the steps build
 * on each other: jobs and calls add up, while reading the titles empties the list of notices.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { totalsOf } from '#demo/flows/pricing';
import { addPrintJob } from '#demo/flows/printJobs';
import { RESTAURANT } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { paperText } from '#tests/paper/paperText';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { tableKeys } from '@/core/cache/queryKeys';
import { writeBehindStorage } from '@/core/device/writeBehindStorage';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { processPayment } from '@/domain/sales/checkout/payment/processPayment';
import { noteChangeGiven } from '@/domain/sales/payments/changeGiven';
import { otherSumsOnPaper, usePrintedBills } from '@/domain/sales/payments/printedBills';
import { keyValueStore } from '@/platform/keyValueStore';
import { printHtml } from '@/platform/printHtml';
import type { ReceiptModel } from '../documents/formatReceipt';
import { openTickets } from '../kitchen-tickets/ticketRecords';
import { usePrintByHand } from '../kitchen-tickets/usePrintByHand';
import { encodeReceipt } from '../tickets/encodeReceipt';
import { usePrintReceipt } from './usePrintReceipt';

// With the platform's printing replaced, its number of calls tells how often a receipt went that
// way.
jest.mock('@/platform/printHtml', () => ({ printHtml: jest.fn() }));
// Clearing the mocks before each case forgets their calls but keeps their implementations, so the
// console stays quiet throughout.
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
/**
 * Takes the notices out as it reads them, so the next call sees only newer ones. A case that needs
 * a description or an action has to read it from toasts first.
 */
const titles = () => toasts.splice(0).map(({ title }) => title);
/**
 * Lists the types of all jobs in the order they were added, with those from earlier steps of the
 * same case.
 */
const jobs = () => [...shift.demo.state.printJobs.values()].map(({ type }) => type);
/**
 * The cast only tells the compiler that there are two orders; the demo's data has to hold them.
 */
const orderIds = () => [...shift.demo.state.orders.keys()] as [string, string];

beforeEach(async () => {
  jest.clearAllMocks();
  toasts = [];
  // The new length serves as the notice's id: the first one gets "1". It starts again from there
  // once titles() has emptied the list.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Renders both hooks in one component, inside the shift's wrapper. The function it returns looks
 * up the latest render at each press, starts everything asked for together and waits until all of
 * it has settled.
 */
function openPrinting() {
  const { result } = renderHook(
    () => {
      const receipt = usePrintReceipt();
      const kitchen = usePrintByHand();
      return { receipt: receipt.print, kitchen: kitchen.print };
    },
    { wrapper: shift.wrapper },
  );
  /** What is asked for at the same moment. */
  return (ask: (print: typeof result.current) => Promise<unknown>[]) =>
    act(() => Promise.all(ask(result.current)));
}

it('names the table on each bill, though nobody has opened the floor', async () => {
  const { orders, printJobs } = shift.demo.state;
  // The first order that sits at a table. The empty default only satisfies the type.
  const [id = ''] = [...orders.values()].filter(({ tableId }) => tableId).map((order) => order.id);
  const { papers } = pairTestPrinters({});
  const print = openPrinting();
  await print(({ receipt }) => [receipt(id)]);
  expect(papers).toEqual([expect.stringContaining('[MESA 2]')]);

  // With no printer named, the next receipt becomes a job in the queue instead of a paper here.
  pairTestPrinters();
  // Drops what is cached of the tables, so the label has to be found anew for the second receipt.
  queryClient.removeQueries({ queryKey: tableKeys.all });
  await print(({ receipt }) => [receipt(id)]);
  // The array has to match in length too, which also shows that the first receipt, printed here,
  // left no job.
  expect([...printJobs.values()]).toMatchObject([{ payloadJson: { tableLabel: '2' } }]);
});

// The third value pairs a printer with this device or, if undefined, leaves the receipt to the
// queue. The second says whether this device took the money or only the service knows of it.
it.each([
  ['of this device', 'here', {}],
  ['of another device', 'here', undefined],
  ['of this device', 'elsewhere', {}],
])(
  'a receipt on the printer %s says how two guests paid, with tip and the change given %s',
  async (_whose, where, printer) => {
    const { orders, printJobs } = shift.demo.state;
    // Nothing may be paid yet, as the two payments below have to add up to the whole total.
    const order = [...orders.values()].find(({ payments, status }) => {
      return payments.length === 0 && status === 'PREPARING';
    });
    if (!order) throw new Error('Nobody has an open account.');
    const total = Math.round(Number(totalsOf(order).total));
    // Taken here, a payment runs through the app's own checkout. Taken elsewhere, it is posted to
    // the service and completed there directly, so this device has no part in it.
    const pay = async (method: string, amount: number, cash: object = {}) => {
      const json = {
        paymentMethodId: paymentMethodId(method),
        amount,
        ...cash,
        offlineId: newId(),
      };
      if (where === 'here') return processPayment({ orderId: order.id, dto: json });
      const path = `pos-orders/${order.id}/payments`;
      const { id } = await apiClient.post(path, { json }).json<{ id: string }>();
      await apiClient.post(`${path}/${id}/complete`);
    };
    // Elsewhere the service itself is told of the 2000 handed over. Here the same sum is noted on
    // the device after paying.
    const amountTendered = where === 'elsewhere' ? 2000 : undefined;
    await pay('Efectivo', 1000, { tip: 500, amountTendered });
    await pay('Débito', total - 1000);
    if (where === 'here') {
      noteChangeGiven(order.id, 1500, 2000);
      // Whoever has taken the money needs nobody to tell of it.
      shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*/payments', delayMs: 5000 });
    }

    // Spreading an empty list calls the helper with no argument at all, which differs from passing
    // one that is undefined.
    const { papers } = pairTestPrinters(...(printer ? [printer] : []));
    const print = await openPrinting();
    await print(({ receipt }) => [receipt(order.id)]);
    // A job exists only if the receipt was queued. Its payload is then encoded at 48 columns and
    // read back as text, so both ways can be compared by the same rows.
    const [job] = [...printJobs.values()];
    const paper = job
      ? paperText(encodeReceipt(job.payloadJson as ReceiptModel, 48), 48).join('\n')
      : papers.join();
    // The cash row shows the 2000 handed over, not the 1000 that went towards the account: 1000
    // and a tip of 500 make 1500, which leaves 500 as change. The paper spells the card's method
    // without its accent.
    const rows = [
      ['TOTAL:', total],
      ['Propina:', 500],
      ['CON PROPINA:', total + 500],
      ['Efectivo', 2000],
      ['Debito', total - 1000],
      ['Vuelto:', 500],
    ] as const;
    const expected = rows.map(([label, sum]) => `${label} ${formatCLP(sum)}`);
    // Runs of spaces shrink to one, so the padding between label and sum doesn't matter. Other
    // lines may stand between the expected ones.
    expect(paper.replace(/ +/g, ' ').split('\n')).toEqual(expect.arrayContaining(expected));
  },
);

it('the sum of a bill is known after a restart, until its guests have paid some of it', async () => {
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
  if (!order) throw new Error('Nobody has an open account.');
  pairTestPrinters({});
  const print = openPrinting();
  await print(({ receipt }) => [receipt(order.id)]);
  // Writes at once what would otherwise be written later, so the stored text can be read on the
  // next line.
  await writeBehindStorage.writeNow();
  const onDevice = await keyValueStore.getItem('kova-printed-bills');
  // Emptying the store gets written to the device as well. That is why the text was read before
  // and is put back afterwards, ahead of rehydrating.
  usePrintedBills.setState({ bills: {} });
  await writeBehindStorage.writeNow();
  await keyValueStore.setItem('kova-printed-bills', onDevice ?? '');
  await usePrintedBills.persist.rehydrate();
  // Asks which printed bill shows another sum than the one now due, given what has been paid
  // since.
  const onPaper = (due: number, paid = 0) =>
    otherSumsOnPaper(usePrintedBills.getState(), [{ id: order.id, due, paid }]);
  const total = Number(totalsOf(order).total);
  // The paper says the total while 5000 more is due, so the bill is reported with the sum it
  // shows.
  expect(onPaper(total + 5000)).toMatchObject([{ due: total }]);
  // Neither case is reported: the same total is still due, or 1000 of it has been paid and exactly
  // 1000 less is due.
  expect([...onPaper(total), ...onPaper(total - 1000, 1000)]).toEqual([]);

  payAsColleague(order, 'Débito', 1000);
  await print(({ receipt }) => [receipt(order.id)]);
  // The second bill was printed after 1000 had been paid, so its sum of the total less 1000 has
  // replaced the first.
  expect(onPaper(total, 1000)).toMatchObject([{ due: total - 1000 }]);
  // Of what is paid there is a receipt, and no bill.
  payAsColleague(order, 'Débito', total - 1000);
  await print(({ receipt }) => [receipt(order.id)]);
  // The 5000 matches no sum printed before, so an empty list shows that no bill is remembered once
  // everything is paid.
  expect(onPaper(5000, total)).toEqual([]);
});

it('finds a way for every receipt', async () => {
  const [id] = orderIds();
  const { papers, broken, off } = pairTestPrinters({});
  const print = openPrinting();
  // Two presses at the same moment for one order give a single paper, that of the first, and leave
  // nothing in the queue.
  await print(({ receipt }) => [receipt(id, { footer: 'CUENTA' }), receipt(id)]);
  expect(papers).toEqual([expect.stringContaining('CUENTA')]);
  expect(jobs()).toEqual([]);

  // The printer can't be reached, so nothing can have come out and the receipt may go to the queue
  // without asking. The platform's printing stays a choice, offered by the notice's action.
  off.add('caja');
  await print(({ receipt }) => [receipt(id)]);
  expect(jobs()).toEqual(['TICKET_CLIENTE']);
  expect(printHtml).not.toHaveBeenCalled();
  expect(toasts[0]?.description).toContain('Queda en la cola de Caja;');
  // Over the preview, a routine notice shows its title only.
  expect(toasts[0]?.isRoutine).toBeFalsy();
  toasts[0]?.action?.onPress();
  await waitFor(() => expect(printHtml).toHaveBeenCalledTimes(1));
  expect(titles()).toEqual(['Comprobante enviado a imprimir']);

  // With the queue refusing as well, the platform's printing is used without a press, and no
  // notice appears.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', answer: { status: 503 } });
  // Empties the record of calls, so the count below covers this one receipt.
  shift.takeCalls();
  await print(({ receipt }) => [receipt(id)]);
  expect(printHtml).toHaveBeenCalledTimes(2);
  // While the service is silent, people would wait for each reading.
  expect(shift.takeCalls().filter((call) => call === `GET pos-orders/${id}`)).toHaveLength(1);
  expect(titles()).toEqual([]);

  // An order that can't be found gives nothing to print on any way, so here a notice is all that
  // happens.
  await print(({ receipt }) => [receipt('unknown')]);
  expect(titles()).toEqual(['No se pudo imprimir el comprobante']);

  // It may be on paper, which only people can see.
  off.clear();
  // Unlike a printer that is off, one that breaks off may have printed already. The receipt
  // therefore goes nowhere by itself: the one job is still the earlier one, and a second follows
  // only when somebody presses the action.
  broken.add('caja');
  await print(({ receipt }) => [receipt(id)]);
  expect(jobs()).toHaveLength(1);
  expect(toasts).toMatchObject([{ description: expect.stringContaining('Puede haber salido') }]);
  await act(async () => toasts[0]?.action?.onPress());
  await waitFor(() => expect(jobs()).toHaveLength(2));
  expect(printHtml).toHaveBeenCalledTimes(2);

  // The branch has registered it, too, and the other one is the cooks'.
  pairTestPrinters({ printerId: printerId('Caja') }).off.add('caja');
  // The queue would lead to the same printer that is off here, so no third job is added and the
  // platform's printing takes over.
  await print(({ receipt }) => [receipt(id)]);
  expect(jobs()).toHaveLength(2);
  expect(printHtml).toHaveBeenCalledTimes(3);
  shift.setBranch({ defaultReceiptPrinterId: printerId('Cocina') });
  // Makes the app read the changed branch again; otherwise the cached default could still decide.
  await queryClient.invalidateQueries();
  await print(({ receipt }) => [receipt(id)]);
  const last = [...shift.demo.state.printJobs.values()].at(-1);
  expect(last?.printerId).toBe(printerId('Cocina'));
});

it('keeps receipts out of the kitchen on a device that has not read the menu yet', async () => {
  const { printers, printJobs } = shift.demo.state;
  const counter = printerId('Caja');
  const atCounter = printers.get(counter);
  if (!atCounter) throw new Error('Nothing prints at the counter.');
  // After the kitchen's, and with the station that the form suggests.
  printers.delete(counter);
  // A Map keeps the place of a key that is set again. Only because it was deleted first does the
  // counter's printer now come last.
  printers.set(counter, { ...atCounter, printStation: 'CAJA', isDefault: false });
  pairTestPrinters();
  const print = openPrinting();
  await print(({ receipt }) => [receipt(orderIds()[0])]);
  expect([...printJobs.values()]).toMatchObject([{ printerId: counter }]);
});

it('leaves no receipt to a printer for which others wait in vain', async () => {
  const [orderId] = orderIds();
  // Puts a waiting job of a given age into the counter's queue. It is added as a receipt, then its
  // type and time of creation are overwritten in the demo's state.
  const queue = (type: 'TICKET_CLIENTE' | 'CIERRE_CAJA', ageMs: number) => {
    const payloadJson = { lines: [], total: '0' };
    const job = {
      printerId: printerId('Caja'),
      orderId,
      type: 'TICKET_CLIENTE',
      payloadJson,
    } as const;
    const { id } = addPrintJob(shift.demo, RESTAURANT, job);
    const createdAt = new Date(Date.now() - ageMs).toISOString();
    Object.assign(shift.demo.state.printJobs.get(id) ?? {}, { type, createdAt });
  };
  pairTestPrinters();
  const print = openPrinting();
  // The one has just come in, and the other no device prints.
  queue('TICKET_CLIENTE', 30_000);
  // An hour old, but of a type that no device prints, so it says nothing about whether receipts
  // come out there.
  queue('CIERRE_CAJA', 3_600_000);
  await print(({ receipt }) => [receipt(orderId)]);
  // Two waiting jobs and the new receipt make three, and the platform's printing is not needed.
  expect([jobs().length, jest.mocked(printHtml).mock.calls.length]).toEqual([3, 0]);
  // A receipt that has waited three minutes shows that nobody is printing them. The count rises to
  // four through this job alone, and the new receipt goes to the platform's printing.
  queue('TICKET_CLIENTE', 180_000);
  await print(({ receipt }) => [receipt(orderId)]);
  // Nor does the kitchen get it.
  expect([jobs().length, jest.mocked(printHtml).mock.calls.length]).toEqual([4, 1]);
});

it('says so when the order of a kitchen ticket could not be read, and prints it at the next press', async () => {
  const [id] = orderIds();
  const { papers } = pairTestPrinters({});
  // People get what they ask for all the same.
  shift.setBranch({ autoprintKitchenTicket: false });
  const print = openPrinting();
  // The first press fails while reading the order, before anything reaches a printer.
  shift.demo.switches.add({ path: `pos-orders/${id}`, answer: { status: 404 } });
  await print(({ kitchen }) => [kitchen(id)]);
  expect(titles()).toEqual(['No se pudo imprimir la comanda']);
  expect(papers).toEqual([]);
  await print(({ kitchen }) => [kitchen(id)]);
  expect(papers).toHaveLength(1);
  // A press that failed before printing must not count as a first ticket, so this one carries no
  // mark of a repeat.
  expect(papers[0]).not.toContain('REPETIDA');
  expect(titles()).toEqual([]);
});

it('never sends the kitchen a second ticket elsewhere', async () => {
  const [first, second] = orderIds();
  // Two printers on this device, the second for the bar's station. The notices below name the one
  // that failed.
  const { papers, broken } = pairTestPrinters({}, { deviceId: 'barra', station: 'BARRA' });
  const print = openPrinting();
  broken.add('caja').add('barra');
  await print(({ kitchen }) => [kitchen(second)]);
  expect(titles()).toEqual(['No se pudo imprimir la comanda de BARRA']);
  await print(({ kitchen }) => [kitchen(first, 'T1')]);
  expect(titles()).toEqual(['No se pudo imprimir la comanda de Térmica']);
  broken.clear();
  // Two presses at once give one paper, as in the case of receipts.
  await print(({ kitchen }) => [kitchen(first), kitchen(first)]);
  expect(papers).toHaveLength(1);
  // The ticket is out by now, so another press prints nothing and raises a notice. Only its action
  // prints the copy.
  await print(({ kitchen }) => [kitchen(first)]);
  expect(papers).toHaveLength(1);
  await act(async () => toasts[0]?.action?.onPress());
  await waitFor(() => expect(papers).toHaveLength(2));
  // The first paper is marked as a repeat because the try that broke off may have come out
  // already. The one asked for through the notice is marked as a copy.
  expect(papers.map((paper) => /REPETIDA|COPIA/.exec(paper)?.[0])).toEqual(['REPETIDA', 'COPIA']);
  expect(titles()).toEqual(['Esta comanda ya se imprimió']);
  // Though both printers broke off, no ticket was passed on to the queue, where it could have been
  // cooked twice.
  expect(jobs()).toEqual([]);
  // Nobody has seen to the other one yet.
  expect(await openTickets()).toMatchObject([{ orderId: second }]);

  // Without a printer on this device the order still counts as printed. The notice comes first
  // again, and its action now sends a job to the kitchen instead of printing here.
  pairTestPrinters();
  await print(({ kitchen }) => [kitchen(first)]);
  await act(async () => toasts[0]?.action?.onPress());
  await waitFor(() => expect(jobs()).toEqual(['COMANDA_COCINA']));
  await waitFor(() =>
    expect(titles()).toEqual(['Esta comanda ya se imprimió', 'Comanda enviada a la cocina']),
  );
});
