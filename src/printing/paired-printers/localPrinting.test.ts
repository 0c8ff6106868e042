/*
 * Checks printing on this device's own printers: that a dish comes out once, that dishes owed by a
 * failed printer move to another, and what callers learn of a failure. The fake transport turns
 * the bytes back into text and notes each paper as the printer's id and the dishes on it. The
 * record of printed tickets outlives a single test, so the kitchen tests use order ids of their
 * own.
 */
import { paperText } from '#tests/paper/paperText';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { setThermalTransportFactory } from '../transport/transportRegistry';
import { kickDrawer, printBytes } from './printBytes';
import { printDishes } from './printDishes';
import { printReceipt, printReceiptFromOrder } from './printReceipt';
import { useThermalPrinters } from './thermalPrinters';

jest.mock('@/domain/orders/ordersApi', () => ({ fetchOrderById: jest.fn() }));

const pair = (deviceId: string): ThermalPrinter => ({
  deviceId,
  name: `Impresora ${deviceId}`,
  cols: 48,
  hasAutoCutter: true,
});

const order = {
  ...sampleOrder(),
  items: [
    { ...sampleItem('Cazuela'), id: 'main' },
    { ...sampleItem('Helado'), id: 'dessert' },
  ],
};
const withDrink = {
  ...order,
  items: [...order.items, { ...sampleItem('Pisco sour'), id: 'drink' }],
};

/**
 * The global flag makes `match` return every dish on a paper, in printed order, rather than the
 * first.
 */
const DISHES = /Pisco sour|Cazuela|Helado/g;

let papers: string[];
let broken: string | null;

const transport: ThermalTransport = {
  isConnected: () => true,
  connect: async () => undefined,
  async write({ deviceId, cols }, bytes) {
    // Fails before the paper is noted, so `papers` holds only what came out.
    if (deviceId === broken) throw new Error('sin papel');
    const text = paperText(Uint8Array.from(bytes), cols).join('\n');
    papers.push([deviceId, ...(text.match(DISHES) ?? [])].join(' '));
  },
  disconnect: async () => undefined,
};

beforeEach(() => {
  papers = [];
  broken = null;
  jest.spyOn(console, 'warn').mockImplementation();
  // Reading an order fails unless a test provides an answer, which shows who depends on the
  // server.
  jest.mocked(fetchOrderById).mockRejectedValue(new Error('sin red'));
  setThermalTransportFactory(async () => transport);
  useThermalPrinters.setState({ printers: [pair('caja')], receiptId: 'caja', kitchenId: null });
});

it('prints each dish once, unless somebody wants it again', async () => {
  const once = { order: { ...order, id: 'once' }, kind: 'first' } as const;
  const print = () => printDishes(pair('cocina'), once);
  // The first call prints. The other two wait for it, find nothing left to print and still answer
  // true.
  expect(await Promise.all([print(), print(), print()])).toEqual([true, true, true]);
  // `splice(0)` also empties the list, so the next check sees only later papers.
  expect(papers.splice(0)).toEqual(['cocina Cazuela Helado']);
  // Standing in for another printer, a wanted repeat and added dishes each print in full, although
  // the ticket is on record: three more papers.
  await printDishes(pair('cocina'), { ...once, standsInFor: 'barra' });
  await printDishes(pair('cocina'), { ...once, kind: 'again' });
  await printDishes(pair('cocina'), { ...once, kind: 'added' });
  expect(papers).toEqual(Array(3).fill('cocina Cazuela Helado'));
});

it('prints what a broken printer owes on the one that takes its place', async () => {
  broken = 'barra';
  const [, , drink] = withDrink.items;
  const id = 'moved';
  const drinks = { ...order, id, items: drink ? [drink] : [] };
  await printDishes(pair('cocina'), { order: { ...order, id }, kind: 'first' });
  // The failed ticket leaves the drink owed, whichever printer comes next.
  expect(await printDishes(pair('barra'), { order: drinks, kind: 'first' })).toBe(false);
  const whole = { order: { ...withDrink, id }, kind: 'first' } as const;
  const print = () => printDishes(pair('cocina'), whole);
  // The kitchen's ticket is on record, so of the three dishes only the owed drink is printed. That
  // settles the debt, and the second call finds nothing to do.
  expect(await Promise.all([print(), print()])).toEqual([true, true]);
  expect(papers).toEqual(['cocina Cazuela Helado', 'cocina Pisco sour']);
});

it('answers what came of a print, and never rejects', async () => {
  jest.mocked(fetchOrderById).mockResolvedValueOnce(order as never);
  expect(await printReceipt('read')).toBe('printed');
  expect(await printReceiptFromOrder(order, { businessName: undefined })).toBe('printed');
  expect(papers.map((paper) => paper.split(' ')[0])).toEqual(['caja', 'caja']);
  broken = 'caja';
  // With the order given, the failure comes while writing, when some paper may be out, hence in
  // doubt. Without it, the read fails before any printing, which is a plain failure.
  expect(await printReceipt('given', {}, order)).toBe('in-doubt');
  expect(await printReceipt('unread')).toBe('failed');
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  // The drawer reports its failure in a notice as well as in its answer; `printBytes` leaves the
  // telling to its caller.
  expect(await kickDrawer()).toBe(false);
  expect(notices).toMatchObject([{ title: 'No se pudo abrir el cajón', description: 'sin papel' }]);
  expect(await printBytes([], pair('caja'))).toEqual({ ok: false, error: 'sin papel' });
  // The receipt printer's id is still set, but no paired printer matches it, so this counts as
  // none selected.
  useThermalPrinters.setState({ printers: [] });
  expect(await printBytes([])).toEqual({ ok: false, error: 'No hay impresora seleccionada.' });
});
