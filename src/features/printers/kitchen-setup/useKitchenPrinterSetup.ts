/*
 * Holds the state of the whole kitchen setup and hands the steps a single object with values and
 * handlers. The choices in `setup` are judged on each render against the server's configuration
 * and the paired printers. That judgement yields the signature and keys which the handlers store
 * back as proof of a test or a confirmation. Scanning, connecting, testing and saving share one
 * operation, and so one busy flag and one error. A test must be sent before confirmPaper does
 * anything, and confirmed before finish saves.
 */
import { useState } from 'react';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import { createConnectionMonitor } from '@/printing/paired-printers/createConnectionMonitor';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { usePairedHere } from '@/printing/paired-printers/usePairedHere';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { useStationMode } from '@/printing/station/stationMode';
import { buildTestTicket } from '@/printing/tickets/buildTestTicket';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { getThermalTransport, NO_TRANSPORT_TEXT } from '@/printing/transport/transportRegistry';
import { judgeKitchenSetup, type KitchenSetup, NO_SETUP, UNPROVEN } from './judgeKitchenSetup';
import { type Cols, colsOfPaper } from './kitchenSetupRules';
import { useKitchenConfiguration } from './useKitchenConfiguration';
import { useKitchenPrinterDiscovery } from './useKitchenPrinterDiscovery';
import { useOneOperation } from './useOneOperation';
import { useSaveKitchenSetup } from './useSaveKitchenSetup';

export type SetupStep = 0 | 1 | 2 | 3;

/** Connect, choose the destination, test, save: nothing is stored before the last of them. */
export function useKitchenPrinterSetup(onClose: () => void) {
  const { printers: paired } = useThermalPrinters();
  const stationMode = useStationMode();
  const configuration = useKitchenConfiguration();
  const discovery = useKitchenPrinterDiscovery();
  const operation = useOneOperation();
  // Passing the function itself lets React create the monitor once. connect later reads lastError
  // from the same monitor that made the attempt.
  const [connection] = useState(createConnectionMonitor);
  const { printBytes } = usePrintThermal();
  const isMounted = useIsMounted();

  const [step, setStep] = useState<SetupStep>(0);
  const [automatic, setAutomatic] = useState(stationMode.enabled);
  const [setup, setSetup] = useState(NO_SETUP);
  // Merges into the latest state, since the test and the save call it after waiting, when the
  // `setup` they began with may be out of date.
  const change = (changes: Partial<KitchenSetup>) =>
    setSetup((current) => ({ ...current, ...changes }));
  const save = useSaveKitchenSetup(configuration, change);

  const { device, cols } = setup;
  // Those of another branch keep what they have there, also where a station has the same name.
  const pairedHere = usePairedHere();
  const judgement = judgeKitchenSetup(setup, configuration, pairedHere);
  const { destination, signature, routeKey, replaceKey, isRouteAllowed } = judgement;
  const canTest = device !== null && configuration.isReady && isRouteAllowed;

  /** What went wrong on a step still explains the way back, but not the next step. */
  function goOn(next: SetupStep) {
    operation.forgetError();
    setStep(next);
  }

  // Paired printers come first and win over a found one with the same deviceId, so their stored
  // width and link are kept.
  const devices: ThermalPrinter[] = [
    ...paired,
    ...discovery.found.filter((found) =>
      paired.every(({ deviceId }) => deviceId !== found.deviceId),
    ),
  ];

  function chooseDevice(chosenId: string) {
    const chosen = devices.find(({ deviceId }) => deviceId === chosenId);
    if (!chosen || operation.isBusy) return;
    const linked = configuration.options.find(({ id }) => id === chosen.printerId);
    // Starting from NO_SETUP keeps proofs given for another device from carrying over. A printer
    // that is already linked gets its destination preselected, if that is still among the options.
    setSetup({ ...NO_SETUP, device: chosen, cols: chosen.cols, destinationId: linked?.id ?? '' });
  }

  function chooseDestination(destinationId: string) {
    const chosen = configuration.options.find(({ id }) => id === destinationId);
    // Of one that was only just found, nobody has said what roll it takes, until they correct it below.
    const isPaired = paired.some(({ deviceId }) => deviceId === device?.deviceId);
    // For a printer just found with 48 columns, choosing a registered one with MM_58 sets 32.
    // Choosing the same destination again keeps the current width, so a correction by hand
    // survives. A new destination is not among the options and leaves the width as it is.
    const isKnown = isPaired || destinationId === setup.destinationId;
    const roll = chosen && !isKnown ? colsOfPaper(chosen) : cols;
    setSetup({ ...NO_SETUP, device, cols: roll, destinationId });
  }

  async function connect() {
    if (!device || !configuration.canEdit) return;
    if (!(await ensureAndroidBlePermissions())) {
      throw new Error('Permite el acceso a Bluetooth para conectar la impresora.');
    }
    if (!(await getThermalTransport())) throw new Error(NO_TRANSPORT_TEXT);
    if (!(await connection.connect(device))) {
      const { lastError } = connection.connections.getState()[device.deviceId] ?? {};
      throw new Error(
        lastError ?? 'No se pudo conectar. Revisa que esté encendida y libre en otro teléfono.',
      );
    }
    // goOn is not needed to clear an old error, because the operation that wraps connect did so
    // when it began.
    setStep(1);
  }

  async function test() {
    if (!canTest) return;
    // The earlier proof goes before the new print starts, so a failed repeat does not leave the
    // old test standing.
    change(UNPROVEN);
    const hasAutoCutter = destination?.hasAutoCutter ?? false;
    const outcome = await printBytes(buildTestTicket(cols), { ...device, cols, hasAutoCutter });
    if (!outcome.ok) {
      throw new Error(
        outcome.error || 'No se pudo enviar la prueba. Revisa la conexión e intenta de nuevo.',
      );
    }
    // This is the signature from the render in which the test began. It belongs to what was
    // printed, even if the configuration changes while the printer is at work.
    change({ testSignature: signature });
  }

  function confirmPaper() {
    // The ticket sent and the person's word are kept as two signatures, and the second is taken
    // only for a test that still counts as sent.
    if (!judgement.isTestSent) return;
    change({ paperSignature: signature });
    goOn(3);
  }

  // When the save rejects, onClose is not reached: the setup stays open with the error and can be
  // tried again. If the screen has gone meanwhile, there is nothing left to close.
  async function finish() {
    if (!canTest || !judgement.isOnPaper) return;
    await save({ device, setup, judgement, automatic });
    if (isMounted()) onClose();
  }

  return {
    step,
    goOn,
    goBack: () => setStep((step - 1) as SetupStep),
    ...configuration,
    ...setup,
    ...judgement,
    pairedHere,
    devices,
    isScanning: discovery.isScanning,
    isBusy: operation.isBusy,
    /** A save that is cut off would leave the server and this device apart; a search just ends. */
    mayLeave: !operation.isBusy || discovery.isScanning,
    error: operation.error,
    canTest,
    automatic,
    setAutomatic,
    chooseDevice,
    chooseDestination,
    setCols: (next: Cols) => change({ cols: next, ...UNPROVEN }),
    // Stores the key of the route being confirmed and not a plain yes, which ties the consent to
    // that route. The empty string withdraws it.
    confirmRoute: (isConfirmed: boolean) =>
      change({ routeConfirmKey: isConfirmed ? routeKey : '' }),
    replace: () => change({ replaceConfirmKey: replaceKey }),
    scan: () => operation.run(discovery.scan),
    connect: () => operation.run(connect),
    test: () => operation.run(test),
    confirmPaper,
    finish: () => operation.run(finish),
  };
}

export type KitchenPrinterSetup = ReturnType<typeof useKitchenPrinterSetup>;
