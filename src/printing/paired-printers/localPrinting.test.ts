import { paperText } from '#tests/paper/paperText';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { setThermalTransportFactory } from '../transport/transportRegistry';
import { kickDrawer, printBytes } from './printBytes';
import { lastKitchenPrintFailures, printKitchen, printKitchenFromOrder } from './printKitchen';
import { printReceipt, printReceiptFromOrder } from './printReceipt';
import type { ThermalPrinter } from './ThermalPrinter';
import { removeThermalPrinter, useThermalPrinters } from './thermalPrinters';

jest.mock('@/domain/orders/ordersApi', () => ({ fetchOrderById: jest.fn() }));

const pair = (deviceId: string, station?: string): ThermalPrinter => ({
  deviceId,
  name: `Impresora ${deviceId}`,
  cols: 48,
  hasAutoCutter: true,
  ...(station && { station }),
});

const order = {
  ...sampleOrder(),
  items: [
    { ...sampleItem('Pisco sour'), id: 'drink', printStation: 'barra' },
    { ...sampleItem('Cazuela'), id: 'main' },
    { ...sampleItem('Helado'), id: 'dessert', printStation: 'POSTRES' },
  ],
};

const DISHES = /Pisco sour|Cazuela|Helado|>> BARRA <</g;

let papers: string[];
let broken: string | null;

const transport: ThermalTransport = {
  isConnected: () => true,
  connect: async () => undefined,
  async write({ deviceId, cols }, bytes) {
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
  jest.mocked(fetchOrderById).mockRejectedValue(new Error('sin red'));
  setThermalTransportFactory(async () => transport);
  const printers = [pair('caja'), pair('vieja', 'BARRA'), pair('barra', 'Barra '), pair('cocina')];
  useThermalPrinters.setState({ printers, receiptId: 'caja', kitchenId: 'cocina' });
});

const BAR_TICKET = 'barra >> BARRA << Pisco sour';
const KITCHEN_TICKET = 'cocina Cazuela Helado';

it('prints each dish once, where it is cooked', async () => {
  const print = (reprint = false) => printKitchen('once', {}, { order, reprint });
  expect(await Promise.all([print(), print()])).toEqual([true, true]);
  expect(papers).toEqual([BAR_TICKET, KITCHEN_TICKET]);
  expect(await print()).toBe(true);
  expect(papers).toHaveLength(2);
  expect(await print(true)).toBe(true);
  expect(papers).toEqual([BAR_TICKET, KITCHEN_TICKET, BAR_TICKET, KITCHEN_TICKET]);
});

it('names the stations that got no ticket, and prints only those the next time', async () => {
  broken = 'barra';
  expect(await printKitchen('failing', {}, { order })).toBe(false);
  expect(lastKitchenPrintFailures()).toEqual(['Barra']);
  expect(papers).toEqual([KITCHEN_TICKET]);
  expect(await printKitchen('unknown')).toBe(false);
  expect(lastKitchenPrintFailures()).toEqual([]);
  broken = null;
  expect(await printKitchen('failing', {}, { order })).toBe(true);
  expect(papers).toEqual([KITCHEN_TICKET, BAR_TICKET]);
});

it('prints what a broken printer owes on the one that takes its place', async () => {
  broken = 'barra';
  expect(await printKitchen('moved', {}, { order })).toBe(false);
  for (const deviceId of ['vieja', 'barra']) removeThermalPrinter(deviceId);
  const print = () => printKitchen('moved', {}, { order });
  expect(await Promise.all([print(), print()])).toEqual([true, true]);
  expect(await print()).toBe(true);
  expect(papers).toEqual([KITCHEN_TICKET, 'cocina Pisco sour']);
});

it('answers what came of a print, and never rejects', async () => {
  jest.mocked(fetchOrderById).mockResolvedValueOnce(order as never);
  expect(await printReceipt('read')).toBe(true);
  expect(await printReceiptFromOrder(order, { businessName: undefined })).toBe(true);
  expect(await printKitchenFromOrder(order)).toBe(true);
  expect(papers.map((paper) => paper.split(' ')[0])).toEqual(['caja', 'caja', 'cocina']);
  broken = 'caja';
  expect(await printReceipt('given', {}, order)).toBe(false);
  expect(await printReceipt('unread')).toBe(false);
  expect(await kickDrawer()).toBe(false);
  expect(await printBytes([], pair('caja'))).toEqual({ ok: false, error: 'sin papel' });
  useThermalPrinters.setState({ printers: [] });
  expect(await printKitchen('no printer', {}, { order })).toBe(false);
  expect(await printBytes([])).toEqual({ ok: false, error: 'No hay impresora seleccionada.' });
});
