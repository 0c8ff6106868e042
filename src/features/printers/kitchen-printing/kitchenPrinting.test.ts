/*
 * Checks what this phone says about printing kitchen tickets on two levels: the function that
 * turns a set of facts into a status, and the hook that gathers such facts. For the hook, the
 * tests fill the store of paired printers and change the demo's branch or printers before they
 * render, because its answer depends on how the two fit together. What they compare is the chosen
 * printer, its destination, the status title and whether a reconnection or a retry is on offer.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { type KitchenPrintingFacts, kitchenPrintingStatus } from './kitchenPrintingStatus';
import { useKitchenPrinting } from './useKitchenPrinting';

it('names the first thing that keeps tickets from being printed here', () => {
  // Begins with everything in the way at once. Note that assisted is mended by turning false,
  // unlike most facts here, which have to become true.
  const facts: KitchenPrintingFacts = {
    loading: true,
    error: true,
    hasPrinter: false,
    hasLink: false,
    routeMatches: false,
    connected: false,
    enabled: false,
    socketConnected: false,
    assisted: true,
    serviceRunning: false,
  };
  // The order is what is tested: each step mends one more fact and expects the title of the first
  // obstacle left. Once loading is false, the error is named although the printer is missing as
  // well.
  const steps: [Partial<KitchenPrintingFacts>, string][] = [
    [{}, 'Comprobando configuración'],
    [{ loading: false }, 'No pudimos comprobar la configuración'],
    [{ error: false }, 'Conecta una impresora'],
    [{ hasPrinter: true }, 'Falta confirmar el destino'],
    [{ hasLink: true }, 'Revisa el destino de cocina'],
    [{ routeMatches: true }, 'Impresora desconectada'],
    [{ connected: true }, 'Impresión automática apagada'],
    [{ enabled: true }, 'Sin conexión en vivo con Kova'],
    [{ socketConnected: true }, 'Activa mientras Kova esté abierto'],
    [{ assisted: false }, 'Esperando el servicio de impresión'],
    [{ serviceRunning: true }, 'Recepción automática activa'],
  ];
  for (const [mended, title] of steps) {
    // Object.assign changes the shared facts themselves, which is how the mended ones add up from
    // step to step.
    expect(kitchenPrintingStatus(Object.assign(facts, mended)).title).toBe(title);
  }
});

describe('the printer of the kitchen', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  beforeEach(async () => {
    shift = await startTestShift();
  });
  afterEach(() => shift.end());

  // The name doubles as the device id, so receiptId and kitchenId can refer to a printer by its
  // name. The second argument names the registered printer that it stands for, and without it
  // there is no link.
  const paired = (name: string, linkedTo?: string): ThermalPrinter => ({
    deviceId: name,
    name,
    cols: 48,
    hasAutoCutter: true,
    printerId: linkedTo && printerId(linkedTo),
  });

  // Writes the branch's default kitchen printer, or null for none, before the hook renders, so
  // that its first reading finds it. The result is the state at the end of loading, and later
  // changes do not show in it.
  const read = async (branchKitchen: string | null) => {
    const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
    const defaultKitchenPrinterId = branchKitchen && printerId(branchKitchen);
    Object.assign(settings ?? {}, { defaultKitchenPrinterId });
    const { result } = renderHook(() => useKitchenPrinting(), { wrapper: shift.wrapper });
    await waitFor(() => expect(result.current.isLoading).toBe(false));
    return result.current;
  };

  it('is the one that stands for the printer of the branch', async () => {
    // This device has chosen 'Otra' for the kitchen, yet 'Térmica' is expected, because it is
    // linked to 'Caja', the default printer of the branch.
    useThermalPrinters.setState({
      printers: [paired('Otra'), paired('Térmica', 'Caja')],
      receiptId: null,
      kitchenId: 'Otra',
    });
    expect(await read('Caja')).toMatchObject({
      printer: { name: 'Térmica' },
      destination: 'Caja · Comandas sin estación propia',
      canReconnect: true,
      status: { title: 'Impresora desconectada' },
    });
  });

  it('is that of the receipts where dishes go to another device', async () => {
    // No paired printer is linked to the branch's 'Cocina' and none is chosen for the kitchen, so
    // the receipt printer is shown instead. As it stands for 'Caja', the destination says that it
    // receives nothing.
    useThermalPrinters.setState({
      printers: [paired('Térmica', 'Caja')],
      receiptId: 'Térmica',
      kitchenId: null,
    });
    expect(await read('Cocina')).toMatchObject({
      printer: { name: 'Térmica' },
      destination: 'Caja · No recibe nada',
      status: { title: 'Revisa el destino de cocina' },
    });
  });

  it('is looked for again when the branch could not be read', async () => {
    useThermalPrinters.setState({ printers: [], receiptId: null, kitchenId: null });
    shift.demo.switches.add({ path: 'branches/*/settings', answer: { status: 404 } });
    const { result } = renderHook(() => useKitchenPrinting(), { wrapper: shift.wrapper });
    // A retry is on offer only after the failed reading, and it is null again at the end, once the
    // settings have been read.
    await waitFor(() => expect(result.current.retry).not.toBeNull());
    expect(result.current.status.title).toBe('No pudimos comprobar la configuración');
    act(() => result.current.retry?.());
    // With the settings read, the status moves on to the next obstacle, and no printer is paired.
    await waitFor(() => expect(result.current.status.title).toBe('Conecta una impresora'));
    expect(result.current.retry).toBeNull();
  });

  it('needs a station that some category uses', async () => {
    // Moves the printer to a station that no category uses. As the branch has no default printer
    // either, no dishes are left for it, although the paired printer is properly linked.
    Object.assign(shift.demo.state.printers.get(printerId('Cocina')) ?? {}, {
      printStation: 'SUSHI',
    });
    useThermalPrinters.setState({
      printers: [paired('Térmica', 'Cocina')],
      receiptId: 'Térmica',
      kitchenId: null,
    });
    expect(await read(null)).toMatchObject({
      destination: 'Cocina · No recibe nada',
      canReconnect: false,
      status: { title: 'Revisa el destino de cocina' },
    });
  });
});
