import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { BranchSettings } from '@/domain/branches/types';
import { setReceiptPrinter } from '@/printing/paired-printers/thermalPrinters';
import { pause } from '@/printing/transport/pause';
import { useTerminalPrinting } from '../screen/useTerminalPrinting';
import { printOfflineSale } from './printOfflineSale';
import { printSale } from './printSale';
import { shouldPrintRoundDeltaLocally } from './shouldPrintRoundDeltaLocally';

jest.mock('@/platform/printHtml', () => ({ printHtml: jest.fn() }));
jest.mock('@/printing/transport/pause', () => ({ pause: jest.fn() }));
jest.spyOn(console, 'warn').mockImplementation();

const META = { businessName: 'Boldo' };
const kindOf = (paper: string) => (/total/i.test(paper) ? 'receipt' : 'kitchen');

let shift: Awaited<ReturnType<typeof startTestShift>>;
let orderId: string;
let toasts: (string | undefined)[];

beforeEach(async () => {
  jest.clearAllMocks();
  toasts = [];
  setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });
  shift = await startTestShift();
  [orderId = ''] = shift.demo.state.orders.keys();
});
afterEach(() => shift.end());

it.each<[Partial<BranchSettings> | undefined, string[]]>([
  // Before the branch is known, then where it left everything undecided.
  [undefined, ['receipt']],
  [{}, ['receipt', 'kitchen']],
  [{ autoprintKitchenTicket: true }, ['receipt', 'kitchen']],
  [{ autoprintReceiptOnPayment: false, autoprintKitchenTicket: false }, []],
  [{ autoprintReceiptOnPayment: false, autoprintKitchenTicket: true }, ['kitchen']],
])('a paid sale with the settings %j leaves %j', async (settings, expected) => {
  const { papers } = pairTestPrinters({});
  await printSale(orderId, settings as BranchSettings, META);
  expect(papers.map(kindOf)).toEqual(expected);
  expect(toasts).toEqual([]);
  expect(shift.takeCalls()).toHaveLength(expected.length ? 1 : 0);
});

it('names what was chosen for a combo, also where the service leaves it out', async () => {
  const { papers } = pairTestPrinters({});
  const order = found(shift.demo.state.orders.get(orderId), 'an order');
  const options = [sampleOption('Bebida: Jugo')];
  const items = order.items.map((item) => sampleItem(item.productNameSnapshot, { options }));
  await printSale(orderId, {}, META, sampleOrder({ items }));
  expect(papers).toEqual(Array(2).fill(expect.stringContaining('Bebida: Jugo')));
});

it('leaves time to tear off the receipt, and says what was not printed', async () => {
  const settings = { autoprintKitchenTicket: true } as BranchSettings;
  const { broken } = pairTestPrinters({ hasAutoCutter: false });
  await printSale(orderId, settings, META);
  expect(pause).toHaveBeenCalledWith(2500);
  broken.add('caja');
  await printSale(orderId, settings, META);
  act(() => setReceiptPrinter(null));
  await printSale(orderId, settings, META);
  pairTestPrinters();
  await printSale(orderId, settings, META);
  expect(toasts).toEqual([
    'No se pudo imprimir el ticket. Reimprimí desde el menú.',
    'Venta cobrada — sin impresora de recibo asignada, el ticket no se imprimió.',
  ]);
});

it('prints a sale that the server has not heard of', async () => {
  const { papers, broken } = pairTestPrinters({});
  const sale = { order: sampleOrder(), tableLabel: 'T7' };
  const settings = { autoprintKitchenTicket: true } as BranchSettings;
  await printOfflineSale(sale, settings, META);
  expect(papers.map(kindOf)).toEqual(['receipt', 'kitchen']);
  expect(papers[1]).toContain('T7');
  broken.add('caja');
  await printOfflineSale(sale, undefined, META);
  pairTestPrinters();
  await printOfflineSale(sale, settings, META);
  expect(toasts).toEqual([
    'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
    'Venta offline cobrada. No se pudo imprimir el ticket.',
  ]);
  expect(shift.takeCalls()).toEqual([]);
});

it.each([
  [{}, true],
  [{ hasKitchenPrinter: false }, false],
  [{ stationEnabled: true }, false],
  [{ stationEnabled: true, settings: { defaultKitchenPrinterId: 'cocina' } }, false],
  [{ stationEnabled: true, settings: {} }, true],
  [{ settings: { autoprintKitchenTicket: false } }, false],
  [{ channel: 'QR', settings: { qrAutoprintKitchenTicket: false } }, false],
])('a round prints here with %j: %s', (situation, expected) => {
  const round = { hasKitchenPrinter: true, stationEnabled: false, channel: null, settings: null };
  expect(shouldPrintRoundDeltaLocally({ ...round, ...situation } as typeof round)).toBe(expected);
});

it.each([
  [null, 'is sent to another device'],
  ['cocina', 'is left to the server'],
])('without a printer here and with %s for the branch, a round %s', async (printer, _how) => {
  const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printer });
  pairTestPrinters();
  const { result } = renderHook(
    () => ({ ...useTerminalPrinting(), settings: useBranchSettings(BRANCHES.center).data }),
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.settings).toBeDefined());
  const { onRoundDelta, onOpenTab } = result.current.reactions;
  const [roundId = '', tabId = ''] = shift.demo.state.orders.keys();
  const dishes = sampleOrder();
  act(() => {
    onRoundDelta?.({ ...dishes, id: roundId }, 'T1', 'RONDA ADICIONAL');
    onOpenTab?.(tabId, 'T1', dishes);
  });
  const printed = () => [...shift.demo.state.printJobs.values()].map((job) => job.orderId);
  await waitFor(() => expect(printed()).toContain(tabId));
  expect(printed()).toEqual(printer ? [tabId] : [roundId, tabId]);
});

it('tells the kitchen of every account and round, however quickly they follow', async () => {
  const { papers } = pairTestPrinters({});
  const { result } = renderHook(() => useTerminalPrinting(), { wrapper: shift.wrapper });
  const { onOpenTab, onRoundDelta } = result.current.reactions;
  const ids = [...shift.demo.state.orders.keys()].slice(1, 4);
  const saved = sampleOrder();
  const items = [sampleItem('Pisco sour', { notes: 'sin hielo' })];
  act(() => {
    for (const id of ids) onOpenTab?.(id, 'T1', { ...saved });
    onRoundDelta?.({ ...saved, items }, 'T1', 'RONDA ADICIONAL');
  });
  await waitFor(() => expect(papers).toHaveLength(ids.length + 1));
  const round = papers.find((paper) => paper.includes('Pisco sour'));
  expect(round).toMatch(/RONDA ADICIONAL.*sin hielo/s);
  expect(toasts).toEqual([]);
});
