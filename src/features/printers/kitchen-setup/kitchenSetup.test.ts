/*
 * Runs the setup hook against a demo backend and a faked printer, and checks what a save leaves in
 * the branch settings, the registered printers and the pairings of this device. The tests of
 * saving start with setUpUntilSave, then break or change something and call finish. The last two
 * call the rules directly, without the hook. The shift, the transport and the mocks are shared, so
 * beforeEach has to bring them back to a known state.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { setUpKitchenPrinter } from '#tests/setUpKitchenPrinter';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { androidPermissions } from '@/platform/androidPermissions';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { stationModeSnapshot } from '@/printing/station/stationMode';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import type { ThermalTransport } from '@/printing/transport/ThermalTransport';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { kitchenDestinationConflict, placesOfOthers } from './kitchenSetupRules';
import { useKitchenPrinterSetup } from './useKitchenPrinterSetup';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Stands for the paper: its calls tell whether anything was sent to the printer.
 */
const write = jest.fn(async () => undefined);
const onClose = jest.fn();
const transport: ThermalTransport = {
  isConnected: () => true,
  connect: async () => undefined,
  disconnect: async () => undefined,
  write,
  // The one printer in reach has a roll of 48 columns. Tests that expect 32 get it from setCols or
  // from an earlier pairing.
  scan: async (onFound) =>
    onFound({ deviceId: 'kitchen', name: 'MPT-II', cols: 48, hasAutoCutter: true }),
};
// Mutes console.error for the whole file, so take it out to see what was logged when a test here
// fails.
jest.spyOn(console, 'error').mockImplementation();

beforeEach(async () => {
  shift = await startTestShift();
  // Clears the recorded calls but keeps the implementations, so write still resolves and
  // console.error stays mute.
  jest.clearAllMocks();
  jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
  // The store lives outside the hook, so without this the pairings of one test would reach the
  // next.
  useThermalPrinters.setState({ printers: [], receiptId: null, kitchenId: null });
  // Set anew each time, because the test of an empty search puts another factory in its place.
  setThermalTransportFactory(async () => transport);
});
afterEach(() => shift.end());

/**
 * Gives the settings object of the demo state itself, not a copy, so an Object.assign on it
 * changes the branch.
 */
const settings = () => shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {};
const registered = () => [...shift.demo.state.printers.values()];
/**
 * Whatever was logged up to the end of setUpUntilSave has been taken there, so this lists only the
 * later calls that change something.
 */
const writes = () => shift.takeCalls().filter((call) => !call.startsWith('GET'));

/**
 * Stops right before the save, with the test confirmed on paper and automatic printing chosen.
 */
async function setUpUntilSave(destinationId: string) {
  const result = await setUpKitchenPrinter(shift, { deviceId: 'kitchen', destinationId, onClose });
  act(() => result.current.setAutomatic(true));
  shift.takeCalls();
  return result;
}

it('registers a printer once, however often the save is tried, and pairs it last', async () => {
  const result = await setUpUntilSave('new');
  const before = registered().length;
  const route = { method: 'PATCH', path: 'branches/*/settings' };
  shift.demo.switches.add({ ...route, answer: { status: 400, body: { message: 'Sin cupo.' } } });
  await act(() => result.current.finish());
  expect(result.current.error).toBe('No se pudo guardar el destino. Sin cupo.');

  // The route changes, but nobody hears of it.
  shift.demo.switches.add({ ...route, times: 2, lose: 'answer' });
  await act(() => result.current.finish());
  expect(result.current.error).toMatch(/^No se pudo guardar el destino\. Sin conexión/);
  // Pairing comes last, so a save with an unknown outcome leaves this device without a printer and
  // the sheet open.
  expect(useThermalPrinters.getState().printers).toEqual([]);
  expect(onClose).not.toHaveBeenCalled();

  await act(() => result.current.finish());
  expect(result.current.error).toBeNull();
  // Three attempts make one registration: the first one registered the printer before the route
  // failed, and the later ones use it again.
  expect(registered()).toHaveLength(before + 1);
  const created = registered().at(-1);
  expect(created).toMatchObject({ name: 'MPT-II · Comandas', paperWidth: 'MM_80' });
  expect(settings().defaultKitchenPrinterId).toBe(created?.id);
  // The 48 columns are those of the scan, but the cutter isn't: the scan says true and the pairing
  // has to say false.
  expect(useThermalPrinters.getState()).toMatchObject({
    printers: [{ deviceId: 'kitchen', cols: 48, hasAutoCutter: false, printerId: created?.id }],
    kitchenId: 'kitchen',
  });
  expect(stationModeSnapshot().enabled).toBe(true);
  expect(onClose).toHaveBeenCalledTimes(1);
});

it('can be saved once the service no longer stumbles, without another test', async () => {
  const result = await setUpUntilSave('new');
  const before = registered().length;
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'printers' });
  await act(() => result.current.finish());
  await act(() => result.current.finish());
  expect(result.current.error).toMatch(/^Error en el servidor/);
  shift.demo.switches.clear();
  // No test in between, so the failed attempts must have left the proof on paper valid.
  await act(() => result.current.finish());
  expect(registered()).toHaveLength(before + 1);
  expect(onClose).toHaveBeenCalledTimes(1);
});

it.each([
  ['has none yet', null],
  ['has chosen one that is gone', 'gone'],
])('gives the branch its kitchen printer where it %s, also one with a station', async (_, id) => {
  // In both cases the branch has no kitchen printer that exists. The route is then required even
  // for a printer with a station of its own, so the save has to write it.
  Object.assign(settings(), { defaultKitchenPrinterId: id });
  const result = await setUpUntilSave(printerId('Cocina'));
  await act(() => result.current.finish());
  expect(settings().defaultKitchenPrinterId).toBe(printerId('Cocina'));
});

it('replaces the printer that had the kitchen, and no other one', async () => {
  const old = { name: 'Vieja', cols: 48, hasAutoCutter: true } as const;
  const link = { printerId: printerId('Cocina'), station: 'COCINA' };
  // Only the first stands in the way, with the same registered printer and the same station. The
  // second differs in both, and the third belongs to another branch.
  const printers = [
    { ...old, ...link, deviceId: 'old' },
    { ...old, deviceId: 'bar', printerId: 'bar', station: 'BARRA' },
    { ...old, deviceId: 'beach', branchId: BRANCHES.beach, station: 'COCINA' },
  ];
  useThermalPrinters.setState({ printers, receiptId: 'old', kitchenId: 'old' });
  Object.assign(settings(), { defaultKitchenPrinterId: printerId('Caja') });
  const result = await setUpUntilSave(printerId('Cocina'));
  // The consent to replace is given by now, but nothing gives way before the save.
  expect(useThermalPrinters.getState().printers).toEqual(printers);
  // The spare one takes narrower paper.
  act(() => result.current.setCols(32));
  // The new width voids the earlier proof, so the test and the look at the paper have to be
  // repeated before finish.
  await act(() => result.current.test());
  act(() => result.current.confirmPaper());
  await act(() => result.current.finish());
  // The old printer stays paired and keeps the receipts, but loses its link and station to the new
  // one.
  expect(useThermalPrinters.getState()).toMatchObject({
    printers: [
      { deviceId: 'old', printerId: undefined, station: undefined },
      { deviceId: 'bar', printerId: 'bar', station: 'BARRA' },
      { deviceId: 'beach', station: 'COCINA' },
      { deviceId: 'kitchen', cols: 32, ...link },
    ],
    receiptId: 'old',
    kitchenId: 'kitchen',
  });
  expect(registered().find(({ name }) => name === 'Cocina')).toMatchObject({
    paperWidth: 'MM_58',
    printStation: 'COCINA',
  });
  // The branch already had a kitchen printer, so its default stays where it was.
  expect(settings().defaultKitchenPrinterId).toBe(printerId('Caja'));
});

it('keeps a paired printer’s roll, and the registered printer takes it over', async () => {
  const narrow = { deviceId: 'kitchen', name: 'Mesón', cols: 32, hasAutoCutter: false } as const;
  useThermalPrinters.setState({ printers: [narrow], receiptId: 'kitchen', kitchenId: null });
  const result = await setUpUntilSave(printerId('Cocina'));
  // The scan reports 48 for this same device, but the pairing said 32 and wins.
  expect(result.current.cols).toBe(32);
  await act(() => result.current.finish());
  expect(useThermalPrinters.getState().printers).toMatchObject([{ cols: 32 }]);
  expect(registered().find(({ name }) => name === 'Cocina')?.paperWidth).toBe('MM_58');
  expect(onClose).toHaveBeenCalledTimes(1);
});

it('keeps a corrected width when the same printer is chosen again', async () => {
  const result = await setUpUntilSave(printerId('Cocina'));
  act(() => result.current.setCols(32));
  // Choosing another destination may reset the width, as a later test shows with 48; choosing the
  // same one must not.
  act(() => result.current.chooseDestination(printerId('Cocina')));
  expect(result.current.cols).toBe(32);
});

it('says what a printer gives up that is to serve another place', async () => {
  const bar = { deviceId: 'kitchen', name: 'Repuesto', cols: 48, hasAutoCutter: true } as const;
  const printers = [{ ...bar, printerId: printerId('Cocina') }];
  useThermalPrinters.setState({ printers, receiptId: null, kitchenId: null });
  const result = await setUpUntilSave(printerId('Caja'));
  // The device stands for Cocina and is to become Caja, so Cocina loses its printer. Once Cocina
  // is chosen again, the old link and the destination are the same and nothing is given up.
  expect(result.current.givenUp?.name).toBe('Cocina');
  act(() => result.current.chooseDestination(printerId('Cocina')));
  expect(result.current.givenUp).toBeNull();
});

it('says when a search heard no printer', async () => {
  // The search ends without a failure and without calling onFound, so the empty result alone has
  // to become the error.
  setThermalTransportFactory(async () => ({ ...transport, scan: async () => undefined }));
  const { result } = renderHook(() => useKitchenPrinterSetup(onClose), { wrapper: shift.wrapper });
  await act(() => result.current.scan());
  expect(result.current.error).toMatch(/^No apareció ninguna impresora/);
});

// Each change touches another part of the configuration key: the stations, the kitchen printer's
// id or the paper width. The signature then no longer matches the tested one.
it.each([
  [
    'the stations of the catalogue',
    () => {
      for (const category of shift.demo.state.categories.values()) category.printStation = 'PATIO';
    },
    /^Cambió el catálogo de estaciones/,
  ],
  [
    "the branch's kitchen printer",
    () => Object.assign(settings(), { defaultKitchenPrinterId: printerId('Cocina') }),
    /^Cambió la configuración de la sucursal/,
  ],
  [
    'the paper of the printer',
    () =>
      Object.assign(shift.demo.state.printers.get(printerId('Caja')) ?? {}, {
        paperWidth: 'MM_58',
      }),
    /^Cambió la impresora/,
  ],
])('saves nothing when a colleague changed %s since the test', async (_what, change, text) => {
  const result = await setUpUntilSave(printerId('Caja'));
  // Made on the backend behind the hook's back, so finish can notice it only by reading again
  // before it writes.
  change();
  await act(() => result.current.finish());
  expect(result.current.error).toMatch(text);
  expect(result.current.isOnPaper).toBe(false);
  expect(writes()).toEqual([]);
  expect(useThermalPrinters.getState().printers).toEqual([]);
});

it('asks for another test when the paper or the destination changes', async () => {
  const result = await setUpUntilSave('new');
  act(() => result.current.setCols(32));
  // The consent to the route depends on branch, destination and kitchen printer but not on the
  // width, so another test may follow at once.
  expect(result.current).toMatchObject({ isTestSent: false, isOnPaper: false, canTest: true });

  await act(() => result.current.test());
  act(() => result.current.chooseDestination(printerId('Caja')));
  // A new destination voids the consent as well, and the width goes from 32 to 48.
  expect(result.current).toMatchObject({ isTestSent: false, isRouteConfirmed: false, cols: 48 });

  // Nothing is printed before somebody agreed to the new route.
  write.mockClear();
  await act(() => result.current.test());
  expect(write).not.toHaveBeenCalled();
});

// A device is never in its own way. Another one is, by the same registered printer or by the same
// station, where case and outer spaces don't count: ' cocina ' meets 'Cocina', while 'p2' with
// 'BAR' shares neither.
it.each([
  ['itself', { deviceId: 'kitchen', printerId: 'p1', station: 'COCINA' }, false],
  ['one for the same registered printer', { deviceId: 'bar', printerId: 'p1' }, true],
  ['one for the same station', { deviceId: 'bar', station: ' cocina ' }, true],
  ['one for another station', { deviceId: 'bar', printerId: 'p2', station: 'BAR' }, false],
])('a destination beside %s is taken: %s', (_case, other, expected) => {
  const paired = { name: 'Otra', cols: 48, hasAutoCutter: true, ...other } as const;
  const taken = kitchenDestinationConflict([paired], 'kitchen', 'p1', 'Cocina');
  expect(taken).toEqual(expected ? [paired] : []);
});

it('names the dishes that a newly registered printer doesn’t get, also those of printers without a link', () => {
  const paired = (deviceId: string, station: string) =>
    ({ deviceId, name: `Térmica ${deviceId}`, cols: 48, hasAutoCutter: true, station }) as const;
  const bar = { id: 'b', name: 'Barra', printStation: 'BARRA', isActive: true } as BackendPrinter;
  const printers = [paired('A', 'cocina '), paired('B', 'Barra'), paired('C', 'PATIO')];
  // Spread into a list of pairs, so the order counts in the comparisons too.
  const places = (device: ThermalPrinter | null) => [
    ...placesOfOthers(
      device,
      printers,
      [bar],
      [{ printStation: 'Cocina' }, { printStation: 'BARRA' }],
    ),
  ];
  // BARRA carries the registered printer's name although Térmica B has that station too. COCINA
  // has no registered printer, so Térmica A names it, and PATIO is missing because no category
  // uses it.
  expect(places(null)).toEqual([
    ['BARRA', 'Barra'],
    ['COCINA', 'Térmica A'],
  ]);
  // Térmica A is now the device being set up, so its own station no longer counts as somebody
  // else's.
  expect(places(paired('A', 'COCINA'))).toEqual([['BARRA', 'Barra']]);
});
