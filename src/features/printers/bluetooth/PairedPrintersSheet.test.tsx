/*
 * Tests the sheet of paired printers from the outside: it presses buttons and types as people do,
 * then looks at the screen, the store, the notices and the calls to the transport. The Bluetooth
 * side is a fake whose scans go on until a test ends them, while registered printers and branches
 * come from the demo's data. Setup renews the shift, notices and scans before each test; open
 * fills the store and renders, so it must come before anything is pressed.
 */
import '#tests/rights/OnePage';
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { noteBranchName } from '@/domain/branches/branchNames';
import { androidPermissions } from '@/platform/androidPermissions';
import {
  addThermalPrinter,
  setKitchenPrinter,
  updateThermalPrinter,
  useThermalPrinters,
} from '@/printing/paired-printers/thermalPrinters';
import { setStationModeEnabled } from '@/printing/station/stationMode';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import type { FoundPrinter, ThermalTransport } from '@/printing/transport/ThermalTransport';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { PairedPrintersSheet } from './PairedPrintersSheet';

/**
 * The name doubles as the device id, so tests can refer to a printer by one word.
 */
const printer = (name: string, extras: Partial<ThermalPrinter> = {}): ThermalPrinter => ({
  deviceId: name,
  name,
  cols: 48,
  hasAutoCutter: true,
  ...extras,
});

let shift: Awaited<ReturnType<typeof startTestShift>>;
let notices: string[];
/** The scans that run, each with what it reports to and how it ends. */
let scans: { hear: (found: FoundPrinter) => void; end: () => void; fail: () => void }[];

/**
 * One fake for all tests. It is never connected, so a test print has to connect first.
 */
const transport = {
  isConnected: () => false,
  connect: jest.fn(async () => {}),
  write: jest.fn(async (_printer: ThermalPrinter, _bytes: ArrayLike<number>) => {}),
  disconnect: async () => {},
  // The promise stays pending until a test calls end or fail, which lets it act while a scan runs
  // and decide between several scans.
  scan: (hear) => new Promise<void>((end, fail) => void scans.push({ hear, end, fail })),
  stopScan: jest.fn(),
} satisfies ThermalTransport;

beforeEach(async () => {
  // Forgets earlier calls, since the fake is shared and some tests count them.
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  notices = [];
  scans = [];
  // Keeps a notice as one line, "title: description", or the title alone. The adapter has to
  // return an id as a string; the new length of the list serves, "1" for the first.
  setToastAdapter({
    add: ({ title, description }) =>
      String(notices.push([title, description].filter(Boolean).join(': '))),
  });
  jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
  setThermalTransportFactory(async () => transport);
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Fills the store directly, without pairing. The first printer gets the receipts, and no kitchen
 * printer is chosen, so the fallback applies.
 */
const open = (printers: ThermalPrinter[] = []) => {
  useThermalPrinters.setState({
    printers,
    receiptId: printers[0]?.deviceId ?? null,
    kitchenId: null,
  });
  return render(
    <PhoneFrame>
      <PairedPrintersSheet onClose={() => undefined} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
};
/**
 * Waits in an async act, so that promises started by the press can settle and the screen is up to
 * date for the next line.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));
/**
 * Reports to the latest scan; earlier ones are reached through their index.
 */
const hear = (name: string) => act(() => scans.at(-1)?.hear(printer(name)));

it('finds printers, each once, and pairs the chosen one while the scan still runs', async () => {
  const sheet = open();
  await press('Buscar por Bluetooth');
  // "MTP-II" is heard twice. Two rows for it would make the press below fail, because the query
  // accepts a single match.
  for (const name of ['MTP-II', 'XP-58', 'MTP-II']) hear(name);
  // A busy machine takes longer over the first of two quick taps than people do.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  // The clock stands still between these two presses. The second one falls on the remove button
  // that has just appeared, and must not take away the printer again, as the store shows.
  await press('Emparejar MTP-II');
  await press('Quitar MTP-II');
  expect(useThermalPrinters.getState()).toMatchObject({
    printers: [printer('MTP-II')],
    receiptId: 'MTP-II',
  });
  expect(transport.stopScan).toHaveBeenCalled();
  expect(transport.connect).toHaveBeenCalledWith(printer('MTP-II'));

  // Time moves on only now, before the real clock returns for the second scan.
  await act(() => jest.advanceTimersByTimeAsync(450));
  jest.useRealTimers();
  // What the first scan still hears and how it ends is not for the second one.
  await press('Buscar por Bluetooth');
  // The failure of the first scan arrives while the second one runs. It must neither end the
  // search on screen nor add a notice, which the full list of notices below confirms.
  await act(async () => {
    scans[0]?.hear(printer('Vieja'));
    scans[0]?.fail();
  });
  expect(screen.getByText('Buscando dispositivos cercanos…')).toBeOnTheScreen();
  // The second scan does hear something, though nothing new; that is why the text differs from the
  // one for an empty result.
  hear('MTP-II');
  await act(async () => scans[1]?.end());
  expect(screen.getByText('Todo lo encontrado ya está emparejado.')).toBeOnTheScreen();
  expect(notices).toEqual(['MTP-II emparejada']);

  // A refused permission starts no scan, so the result of the last one stays on screen.
  jest.mocked(androidPermissions.request).mockResolvedValue(false);
  await press('Buscar por Bluetooth');
  expect(notices.at(-1)).toMatch(/^Falta el permiso de Bluetooth/);
  expect(screen.getByText('Todo lo encontrado ya está emparejado.')).toBeOnTheScreen();
  jest.mocked(androidPermissions.request).mockResolvedValue(true);
  await press('Buscar por Bluetooth');
  // Pairing has already stopped a scan above; the calls are cleared so that the one found below
  // can come from closing the sheet alone.
  transport.stopScan.mockClear();
  await act(async () => sheet.unmount());
  expect(transport.stopScan).toHaveBeenCalled();
});

it('prints one test for two quick taps', async () => {
  open([printer('Caja')]);
  const button = screen.getByRole('button', { name: 'Probar impresión' });
  // Both presses share one act, so no render comes between them: the button isn't drawn as
  // disabled yet when the second one arrives.
  await act(async () => {
    fireEvent.press(button);
    fireEvent.press(button);
  });
  expect(transport.write).toHaveBeenCalledTimes(1);
});

it('says what went wrong', async () => {
  open([printer('Caja')]);
  // One refusal serves both buttons, since the test print connects as well. The two notices differ
  // in their beginning and share the reason.
  transport.connect.mockRejectedValue(new Error('Está apagada.'));
  await press('Conectar');
  await press('Probar impresión');
  expect(notices).toEqual([
    'No se pudo conectar a Caja: Está apagada.',
    'No se pudo imprimir: Está apagada.',
  ]);
  await press('Buscar por Bluetooth');
  await act(async () => scans[0]?.fail());
  expect(notices.at(-1)).toMatch(/^No se pudo escanear/);
  await press('Buscar por Bluetooth');
  // This scan ends well but heard nothing, which calls for advice on the screen and not for a
  // notice.
  await act(async () => scans[1]?.end());
  expect(screen.getByText(/^No apareció ninguna impresora/)).toBeOnTheScreen();
});

it('keeps what people decide for a printer, also when they close the sheet in mid word', async () => {
  const sheet = open([printer('Caja', { station: 'BARRA ' }), printer('Cocina')]);
  const paired = () => useThermalPrinters.getState();
  const stations = screen.getAllByLabelText('Estación (opcional)');
  // Types into the station fields by position, without leaving them. Saving needs a blur or the
  // sheet to close.
  const type = (texts: string[]) => {
    for (const [index, field] of stations.entries()) fireEvent.changeText(field, texts[index]);
  };
  expect(screen.getByText('2 emparejadas · Bluetooth')).toBeOnTheScreen();

  // Caja is the fallback as the first printer; the press turns that into a stored choice.
  await press('Cocina (por defecto)');
  expect(paired().kitchenId).toBe('Caja');
  await press('Renombrar Cocina');
  // A name of blanks is refused, and the old one stays.
  fireEvent.changeText(screen.getByLabelText('Nombre de la impresora'), '  ');
  await press('Guardar nombre');
  expect(paired().printers[1]?.name).toBe('Cocina');

  // The spelling differs in case and blanks, yet both mean one station, so both cards carry the
  // warning.
  type(['BARRA ', ' barra']);
  for (const field of stations) fireEvent(field, 'blur');
  expect(screen.getAllByText(/^Otra impresora ya usa esta estación/)).toHaveLength(2);
  // No blur follows this time: closing the sheet alone has to save both, the emptied station as
  // undefined.
  type(['', 'parrilla']);
  await act(async () => sheet.unmount());
  expect(paired().printers.map(({ station }) => station)).toEqual([undefined, 'parrilla']);
});

// A link belongs to one printer. The new one takes over the station with it, and the old one is
// left without either.
it('links the printer that took the place of another one, which gives up what it had', async () => {
  const kitchen = { printerId: printerId('Cocina'), station: 'COCINA' };
  const sheet = open([printer('Vieja', kitchen), printer('Nueva')]);
  const getsJobs = /^Recibe los trabajos que encola/;
  await screen.findByText(/^Imprime lo que se pide en este equipo/);
  expect(screen.queryByText(getsJobs)).toBeNull();
  // The same link reads differently once the device prints for others. One card of two changes, as
  // "Nueva" has no link yet.
  act(() => setStationModeEnabled(true));
  expect(screen.getAllByText(getsJobs)).toHaveLength(1);

  // Cards follow the order of the store, so the second select belongs to "Nueva".
  const links = screen.getAllByRole('button', { name: /^Impresora del sistema/ });
  fireEvent.press(links[1] as (typeof links)[number]);
  fireEvent.press(await screen.findByRole('button', { name: 'Cocina · COCINA' }));
  expect(screen.getAllByText(getsJobs)).toHaveLength(1);
  // What its card showed before is not saved again.
  await act(async () => sheet.unmount());
  // Checked after closing, because closing saves what a station field holds: the old "COCINA" on
  // the card of "Vieja" must not come back.
  expect(useThermalPrinters.getState().printers).toEqual([
    printer('Vieja'),
    printer('Nueva', { ...kitchen, branchId: BRANCHES.center, linkedStation: 'COCINA' }),
  ]);
  // Leaves the mode switched off for the tests that follow.
  setStationModeEnabled(false);
});

// Each row gives a title, the spare printers and who gets the receipts after the removal. Null
// means nobody for now: the printers left are linked to the kitchen or have a station.
it.each<[string, ThermalPrinter[], string | null]>([
  ['another one', [printer('Nueva')], 'Nueva'],
  ['the next one that is paired', [], null],
])(
  'leaves the receipts of a removed printer to %s, not to the cooks',
  async (_heir, spare, heir) => {
    const kitchen = printer('Cocina', { printerId: printerId('Cocina') });
    open([printer('Caja'), kitchen, printer('Barra', { station: 'BARRA' }), ...spare]);
    // The link's label shows that the registered printers have loaded, on which the choice of an
    // heir depends.
    await screen.findByText('Cocina · COCINA');
    await press('Quitar Caja');
    expect(useThermalPrinters.getState().receiptId).toBe(heir);
    // A printer that comes with a link is passed over as well. "MTP-II" has neither link nor
    // station, so it takes the receipts if nobody has them yet.
    act(() => addThermalPrinter(printer('Otra', { printerId: 'kitchen' })));
    act(() => addThermalPrinter(printer('MTP-II')));
    expect(useThermalPrinters.getState().receiptId).toBe(heir ?? 'MTP-II');
  },
);

// The session moves to the beach branch. "Acá" belongs there and gets no note, "Centro" is named,
// and "Vieja" has no branch stored, so its note can't give a name.
it('says of each printer that stands in another branch whose kitchen tickets it prints', async () => {
  noteBranchName(BRANCHES.center, 'Boldo Centro');
  await changeBranch(BRANCHES.beach);
  open([
    printer('Acá', { branchId: BRANCHES.beach, station: 'BARRA' }),
    printer('Centro', { branchId: BRANCHES.center, station: 'BARRA' }),
    // As an older release has paired it.
    printer('Vieja', { printerId: printerId('Cocina') }),
  ]);
  await screen.findByText(/^Imprime las comandas de otra sucursal/);
  const notes = screen.getAllByText(/^Imprime las comandas de /);
  expect(notes.map(({ props }) => String(props.children).split('. ')[0])).toEqual([
    'Imprime las comandas de Boldo Centro',
    'Imprime las comandas de otra sucursal',
  ]);
  // "Acá" and "Centro" both have BARRA, but in different branches that is no clash.
  expect(screen.queryByText(/^Otra impresora ya usa esta estación/)).toBeNull();
});

// "Nueva" has "barra" typed in but is linked to another printer, while the registered "Caja" has
// that station. "Parrilla" has no such rival, hence exactly one note.
it('says where the dishes of a typed station go if the link counts for more', async () => {
  Object.assign(shift.demo.state.printers.get(printerId('Caja')) ?? {}, { printStation: 'BARRA' });
  open([
    printer('Nueva', { printerId: printerId('Cocina'), station: 'barra' }),
    printer('Parrilla', { station: 'parrilla' }),
  ]);
  const notes = await screen.findAllByText(/^Los platos de esta estación salen en/);
  expect(notes).toHaveLength(1);
  expect(notes[0]).toHaveTextContent(/«Caja»/);
});

// "Horno" is linked to the branch's kitchen printer. Neither a typed "cocina" on "Barra" nor the
// kitchen role given to "Nueva" takes the dishes away from it.
it('says which printer here has the dishes of the kitchen, whatever is typed or marked on others', async () => {
  const { printers, branches } = shift.demo.state;
  Object.assign(printers.get(printerId('Caja')) ?? {}, { printStation: 'BARRA' });
  const chosen = { defaultKitchenPrinterId: printerId('Cocina') };
  Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, chosen);
  open([
    printer('Horno', { printerId: printerId('Cocina') }),
    printer('Barra', { printerId: printerId('Caja'), station: 'cocina' }),
    printer('Nueva'),
  ]);
  act(() => setKitchenPrinter('Nueva'));
  await screen.findByText(/^Los platos de esta estación salen en «Horno»/);
  await screen.findByText(/^Las comandas salen en «Horno», que está vinculada/);
  // A link to a printer that doesn't exist counts as none, so the hint stays. The query throws if
  // the text is missing, which makes it a check by itself.
  act(() => updateThermalPrinter('Nueva', { printerId: 'deleted' }));
  screen.getByText(/^Las comandas salen en «Horno», que está vinculada/);
});

it('doesn’t send people to the till’s printer where the one marked for the kitchen has its dishes', async () => {
  shift.setBranch({ defaultKitchenPrinterId: printerId('Caja') });
  open([printer('Térmica', { printerId: printerId('Caja') }), printer('Horno')]);
  const hint = /^Las comandas salen en «Térmica»/;
  act(() => setKitchenPrinter('Horno'));
  // Waits for the data first: a hint that must be absent would be absent anyway while things still
  // load.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByText(hint)).toBeNull();
  // Nobody else makes any of it.
  shift.demo.state.printers.delete(printerId('Cocina'));
  // With the registered "Cocina" gone, "Horno" has no dishes of its own left, and now the hint
  // towards "Térmica" is right.
  await act(() => queryClient.refetchQueries());
  expect(screen.getByText(hint)).toBeOnTheScreen();
});

it('takes a printer by hand where there is no Bluetooth', async () => {
  // Stands for a device whose Bluetooth module can't be loaded, which is where typing a printer in
  // matters most.
  setThermalTransportFactory(() => Promise.reject(new Error('Sin módulo')));
  open();
  await press('Buscar por Bluetooth');
  expect(notices).toEqual([expect.stringMatching(/^Bluetooth no disponible/)]);
  expect(screen.getByText(/se necesita la app instalada/)).toBeOnTheScreen();
  await press('Agregar impresora manualmente');
  fireEvent.changeText(screen.getByLabelText('Nombre'), ' Barra ');
  // A name alone isn't enough, the device id is needed too.
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText('ID del dispositivo (BLE)'), ' aa:bb:cc:dd:ee:0f ');
  await press('Agregar');
  // Name and id are stored trimmed, the id in capitals, and the printer belongs to the branch of
  // the session.
  expect(useThermalPrinters.getState().printers).toEqual([
    printer('Barra', { deviceId: 'AA:BB:CC:DD:EE:0F', branchId: BRANCHES.center }),
  ]);
  // The printer is paired all the same, but connecting stays blocked without Bluetooth.
  expect(screen.getByRole('button', { name: 'Conectar' })).toBeDisabled();
});
