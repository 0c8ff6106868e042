/*
 * Runs the printer store against the key-value store and checks who holds the receipt and kitchen
 * roles after pairing, linking, removing and reading stored records. Each test starts its own app
 * through `startApp`, then hydrates the store and changes it. Roles are compared as a short list:
 * the joined device ids in order, the receipt id and the kitchen id.
 */
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { PairedPrinters } from './readPairedPrinters';

const STORAGE_KEY = 'kova.thermalPrinters.v1';

const printer = (deviceId: string): ThermalPrinter => ({
  deviceId,
  name: `Impresora ${deviceId}`,
  cols: 48,
  hasAutoCutter: true,
});

const rolesOf = ({ printers, receiptId, kitchenId }: PairedPrinters) => [
  printers.map(({ deviceId }) => deviceId).join(''),
  receiptId,
  kitchenId,
];

/** As when the app starts on a device that holds this record. */
async function startApp(stored?: unknown) {
  // The store lives in its module, so a test would otherwise inherit the printers of the one
  // before. Both modules are required after the reset, so that they share one fresh storage.
  jest.resetModules();
  const { keyValueStore }: typeof import('@/platform/keyValueStore') =
    require('@/platform/keyValueStore');
  if (stored) await keyValueStore.setItem(STORAGE_KEY, JSON.stringify(stored));
  const store: typeof import('./thermalPrinters') = require('./thermalPrinters');
  return {
    ...store,
    roles: () => rolesOf(store.useThermalPrinters.getState()),
    onDevice: async () => JSON.parse((await keyValueStore.getItem(STORAGE_KEY)) ?? 'null'),
  };
}

it('gives each role to a printer that is there', async () => {
  const { roles, ...store } = await startApp();
  await store.hydrateThermalPrinters();
  for (const id of ['A', 'B', 'C']) store.addThermalPrinter(printer(id));
  // The first one paired takes the receipts, and later ones leave them there.
  expect(roles()).toEqual(['ABC', 'A', null]);
  store.setKitchenPrinter('C');
  // Pairing A again replaces its entry and puts it last, but the roles go by id and stay.
  store.addThermalPrinter({ ...printer('A'), station: 'BARRA' });
  expect(roles()).toEqual(['BCA', 'A', 'C']);
  store.updateThermalPrinter('A', { station: undefined, cols: 32 });
  expect(await store.onDevice()).toEqual({
    printers: [printer('B'), printer('C'), { ...printer('A'), cols: 32 }],
    receiptId: 'A',
    kitchenId: 'C',
  });
  store.removeThermalPrinter('B');
  expect(roles()).toEqual(['CA', 'A', 'C']);
  store.addThermalPrinter(printer('B'));
  // The list is C, A, B here. Without A the receipts pass to C, the first one left; without C they
  // pass to B, while the kitchen falls back to null and so follows B.
  store.removeThermalPrinter('A');
  store.removeThermalPrinter('C');
  expect(roles()).toEqual(['B', 'B', null]);
  expect(store.kitchenPrinter(store.useThermalPrinters.getState())?.deviceId).toBe('B');
  store.removeThermalPrinter('B');
  expect(roles()).toEqual(['', null, null]);
});

it('lets one printer stand for a registered one', async () => {
  const store = await startApp({
    printers: [
      { ...printer('A'), printerId: 'kitchen', station: 'Cocina' },
      { ...printer('B'), printerId: 'bar', station: 'BARRA' },
      // Older releases left it like this.
      { ...printer('C'), printerId: 'kitchen' },
    ],
    receiptId: 'A',
    kitchenId: 'A',
  });
  await store.hydrateThermalPrinters();
  const links = () =>
    store.useThermalPrinters
      .getState()
      .printers.map(({ deviceId, printerId, station }) => [deviceId, printerId, station]);
  const bar = ['B', 'bar', 'BARRA'];
  expect(links()).toEqual([['A', 'kitchen', 'Cocina'], bar, ['C', undefined, undefined]]);
  // A has the same link and, apart from upper and lower case, the same station. So C takes over
  // the link, A's spelling of the station and the kitchen, and A keeps the receipts.
  store.linkThermalPrinter('C', { id: 'kitchen', printStation: 'COCINA' });
  expect(links()).toEqual([['A', undefined, undefined], bar, ['C', 'kitchen', 'Cocina']]);
  expect(store.roles()).toEqual(['ABC', 'A', 'C']);
  // Pairing with a link takes only the link from C, not its station.
  store.addThermalPrinter({ ...printer('D'), printerId: 'kitchen' });
  expect(links()).toEqual([
    ['A', undefined, undefined],
    bar,
    ['C', undefined, 'Cocina'],
    ['D', 'kitchen', undefined],
  ]);
});

it.each([
  ['an older record', { printers: [printer('A')], selectedId: 'A' }, ['A', 'A', null]],
  [
    'a damaged printer',
    { printers: [{ name: 1 }, printer('B')], kitchenId: 'B' },
    ['B', null, 'B'],
  ],
  ['something else', ['no printers'], ['', null, null]],
])('reads %s', async (_case, stored, expected) => {
  const { hydrateThermalPrinters, roles } = await startApp(stored);
  await hydrateThermalPrinters();
  expect(roles()).toEqual(expected);
});

it('keeps the stored printers when one is added before they were read', async () => {
  const stored = { printers: [printer('A')], receiptId: 'A', kitchenId: null };
  const { hydrateThermalPrinters, addThermalPrinter, roles, onDevice } = await startApp(stored);
  const isRead = hydrateThermalPrinters();
  // Not awaited before this: B must still land behind A, and must not take the receipts as it
  // would on an empty list.
  addThermalPrinter(printer('B'));
  await isRead;
  expect(roles()).toEqual(['AB', 'A', null]);
  expect(rolesOf(await onDevice())).toEqual(['AB', 'A', null]);
});
