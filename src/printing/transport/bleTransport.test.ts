/*
 * Runs the Bluetooth transport against a fake radio and a fake printer that keeps what it
 * receives, with one list for each connection. Most tests create a transport, disturb the link or
 * the printer, and then check which bytes arrived. Each test starts with a fresh printer and
 * permission granted, and those about time move a fake clock.
 */
import { FakeBleManager, FakePrinter } from '#tests/bluetooth/FakeBleManager';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { androidPermissions } from '@/platform/androidPermissions';
import { formatKitchenTicket } from '../documents/formatKitchenTicket';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { createThermalTransport } from './createThermalTransport';
import { mayBeOnPaper } from './mayBeOnPaper';
import type { ThermalPrinter } from './ThermalPrinter';

jest.mock('react-native-ble-plx', () => ({
  BleManager: jest.requireActual('#tests/bluetooth/FakeBleManager').FakeBleManager,
  ScanMode: { LowLatency: 2 },
}));

/**
 * Pauses are noted and not waited for. The name has to begin with "mock", or Jest refuses its use
 * inside the factory below, which it moves to the top.
 */
const mockPauses: number[] = [];
jest.mock('./pause', () => ({ pause: async (time: number) => void mockPauses.push(time) }));

const printer: ThermalPrinter = {
  deviceId: 'AA:BB:CC:DD:EE:01',
  name: 'Cocina',
  cols: 48,
  hasAutoCutter: true,
};

const REMOVALS = ['Sin cebolla', 'Sin tomate', 'Sin palta'].map((name) => sampleOption(name));
const bigOrder = sampleOrder({
  items: Array.from({ length: 25 }, (_, index) =>
    sampleItem(`Completo ${index + 1}`, { options: REMOVALS }),
  ),
});
const bigTicket = encodeKitchen(formatKitchenTicket(bigOrder), 48);

let paper: FakePrinter;
const isAllowed = jest.spyOn(androidPermissions, 'areGranted');

beforeEach(() => {
  mockPauses.length = 0;
  paper = new FakePrinter(printer.deviceId);
  FakeBleManager.reset(paper);
  isAllowed.mockResolvedValue(true);
});
afterEach(() => jest.useRealTimers());

// Three bytes of a link's size go to the protocol, so 23 leaves chunks of 20. Larger links stop at
// 128, though 185 would leave 182.
it.each([
  [23, 20],
  [185, 128],
  [512, 128],
])('prints a long order whole over a link of %d bytes that was lost before', async (mtu, chunk) => {
  paper.mtu = mtu;
  const transport = await createThermalTransport();
  await transport.connect(printer);
  // The transport must notice the loss and connect again by itself within the write.
  paper.breakLink();
  expect(transport.isConnected(printer)).toBe(false);
  await transport.write(printer, bigTicket);
  // Keeps the sample long enough to matter: over 2,000 chunks even at 128 bytes.
  expect(bigTicket.length).toBeGreaterThan(262_144);
  expect(Buffer.from(paper.lastReceived).equals(bigTicket)).toBe(true);
  expect(paper.longestChunk).toBe(chunk);
  expect(mockPauses.at(-1)).toBe(500);
});

it('gives a printer that confirms each small chunk the time for a long ticket', async () => {
  jest.useFakeTimers();
  // 60,000 bytes in chunks of 20 are 3,000 chunks, and at 150 ms each they take 450 seconds. A
  // fixed short limit would end the ticket midway.
  Object.assign(paper, { mtu: 23, chunkMs: 150 });
  const transport = await createThermalTransport();
  const print = transport.write(printer, Array(60_000).fill(65));
  await Promise.all([print, jest.advanceTimersByTimeAsync(500_000)]);
  expect(paper.lastReceived).toHaveLength(60_000);
});

it('prints again from the start after the link broke in mid ticket, but not what was waiting', async () => {
  // The bytes count up, so that a ticket resumed in the middle would not equal a whole one.
  const ticket = Array.from({ length: 2000 }, (_, index) => index % 256);
  paper.breaksAfter = 900;
  const transport = await createThermalTransport();
  const broken = transport.write(printer, ticket);
  const waiting = transport.write(printer, ticket);
  await expect(broken).rejects.toThrow('link lost');
  await expect(waiting).rejects.toThrow('Impresión detenida por un fallo anterior.');
  // The first ticket had begun and may be partly on paper; the second never left the queue, so it
  // can be printed again without doubt.
  const doubts = [broken, waiting].map((print) => print.catch(mayBeOnPaper));
  expect(await Promise.all(doubts)).toEqual([true, false]);
  // Still one connection: the transport doesn't repeat a broken ticket unasked, as half of it may
  // be out.
  expect(paper.connections).toHaveLength(1);
  await transport.write(printer, ticket);
  expect(paper.lastReceived).toEqual(ticket);
  expect(mockPauses).toEqual([]);
});

it('lets go of a printer that answers too late, so that the next ticket has it for itself', async () => {
  jest.useFakeTimers();
  paper.isTaken = true;
  const transport = await createThermalTransport();
  // The expectation is attached before the clock moves, so that the rejection finds a handler.
  const late = expect(transport.connect(printer)).rejects.toThrow('no respondió a tiempo');
  await jest.advanceTimersByTimeAsync(12_000);
  await late;
  paper.isTaken = false;
  await transport.write(printer, [1, 2, 3]);
  // A minute more gives the abandoned attempt time to interfere; it must neither open a second
  // connection nor close this one.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(paper.connections).toEqual([[1, 2, 3]]);
  expect(transport.isConnected(printer)).toBe(true);
});

it.each([
  ['known', 'lost'],
  ['new', 'new'],
])('while a %s printer is off, prints over a %s connection to another', async (age, link) => {
  jest.useFakeTimers();
  const other = new FakePrinter('AA:BB:CC:DD:EE:02');
  FakeBleManager.reset(other, paper);
  other.isOn = false;
  if (age === 'known') FakeBleManager.known = new Set([other.id, paper.id]);
  const transport = await createThermalTransport();
  if (link === 'lost') await transport.connect(printer);
  const off = transport
    .connect({ ...printer, deviceId: other.id })
    .catch(({ message }: Error) => message.split('.')[0]);
  // By now the attempt at the printer that is off is under way, and the ticket for the other one
  // must not wait for it to give up.
  await jest.advanceTimersByTimeAsync(100);
  if (link === 'lost') paper.breakLink();
  const on = transport.write(printer, [1, 2, 3]);
  await Promise.all([on, jest.advanceTimersByTimeAsync(10_000)]);
  expect(paper.lastReceived).toEqual([1, 2, 3]);
  await jest.advanceTimersByTimeAsync(2000);
  expect(await off).toBe('No se encontró la impresora emparejada');
});

it('reaches a printer whose address was typed, and that is heard only while the screen is on', async () => {
  jest.useFakeTimers();
  paper.isHeard = false;
  const transport = await createThermalTransport();
  // In lower case the address must still lead to the printer, whose own is in capitals.
  const typed = { ...printer, deviceId: printer.deviceId.toLowerCase() };
  const print = transport.write(typed, [7]);
  await jest.advanceTimersByTimeAsync(5000);
  await print;
  expect(paper.lastReceived).toEqual([7]);
});

it('lets go of every printer after the ticket under way, before the code of the app ends', async () => {
  const transport = await createThermalTransport();
  const print = transport.write(printer, [1, 2, 3]);
  await transport.connect(printer);
  // The ticket was not awaited yet, so letting go has to come after it: all three bytes arrive and
  // the link is closed.
  await transport.disconnectAll?.();
  await print;
  expect([paper.lastReceived, paper.isConnected]).toEqual([[1, 2, 3], false]);
});

// The state of the radio and the permission are told before the search is blamed; only the last
// case, with both in order, says that the printer wasn't found.
it.each([
  ['PoweredOff', true, 'El Bluetooth está apagado. Encendelo e intentá de nuevo.'],
  ['PoweredOn', false, 'Falta el permiso de Bluetooth. Activalo en Ajustes → Kova POS.'],
  ['Unsupported', true, 'Este dispositivo no soporta Bluetooth LE.'],
  ['Resetting', true, 'El Bluetooth no está listo. Reintentá.'],
  ['PoweredOn', true, 'No se encontró la impresora emparejada. Revisá que esté encendida y cerca.'],
])('tells why a printer that is off can not be reached: %s', async (radio, isPermitted, text) => {
  jest.useFakeTimers();
  paper.isOn = false;
  FakeBleManager.radio = radio;
  isAllowed.mockResolvedValue(isPermitted);
  const transport = await createThermalTransport();
  const refused = expect(transport.connect(printer)).rejects.toThrow(text);
  await jest.advanceTimersByTimeAsync(11_000);
  await refused;
});
