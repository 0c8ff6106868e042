/*
 * Carries out the save in an order that lets a failed attempt be repeated. Fresh data is compared
 * with what the person saw and tested, and a difference takes back the affected proof and rejects.
 * The server is written next, and the local pairing is touched only once that has succeeded, so a
 * rejection leaves the device as it was. What a later attempt must know, such as a printer already
 * registered, goes back into the setup through `change`.
 */
import { useUpdateBranchSettings } from '@/domain/branches/branchQueries';
import {
  addThermalPrinter,
  giveUpKitchen,
  setKitchenPrinter,
} from '@/printing/paired-printers/thermalPrinters';
import { printFailureText } from '@/printing/printFailureText';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { useCreatePrinter, useUpdatePrinter } from '@/printing/server-printers/printerQueries';
import { setStationModeEnabled } from '@/printing/station/stationMode';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { type KitchenSetup, type SetupJudgement, UNPROVEN } from './judgeKitchenSetup';
import { paperWidthOf, printsAlike, stationsKeyOf } from './kitchenSetupRules';
import type { KitchenConfiguration } from './useKitchenConfiguration';

type Save = {
  device: ThermalPrinter;
  setup: KitchenSetup;
  judgement: SetupJudgement;
  /** Whether this device prints by itself from now on. */
  automatic: boolean;
};

/** Reads again what the choices rest on, then writes to the server, and to the device last. */
export function useSaveKitchenSetup(
  configuration: KitchenConfiguration,
  change: (changes: Partial<KitchenSetup>) => void,
) {
  const { branchId, kitchenPrinterId } = configuration;
  const createPrinter = useCreatePrinter();
  const updatePrinter = useUpdatePrinter();
  const updateSettings = useUpdateBranchSettings();

  /** Somebody may have changed the branch since the test. */
  async function refuseIfChanged({ setup, judgement }: Save) {
    const { destination, stationsKey } = judgement;
    // By default refetch resolves even when the request fails. Without throwOnError the old data
    // would then be compared with itself and pass as unchanged.
    const categories = await configuration.categories.refetch({ throwOnError: true });
    if (stationsKeyOf(categories.data ?? []) !== stationsKey) {
      change({ ...UNPROVEN, routeConfirmKey: '' });
      throw new Error(
        'Cambió el catálogo de estaciones. Revisa el destino y repite la prueba antes de guardar.',
      );
    }

    const settings = await configuration.settings.refetch({ throwOnError: true });
    const routedId = settings.data?.defaultKitchenPrinterId ?? null;
    // An earlier attempt may have changed the route, and only its answer was lost.
    const targetId = (destination ?? setup.createdPrinter)?.id;
    // Say the route was A and an earlier attempt moved it to N, but the answer got lost. Now N is
    // read: it differs from A but is the target, so the save goes on. Had somebody set B, the
    // confirmation would be dropped.
    const isRouted = judgement.isRouteRequired && routedId !== null && routedId === targetId;
    if (routedId !== kitchenPrinterId && !isRouted) {
      change({ routeConfirmKey: '' });
      throw new Error(
        'Cambió la configuración de la sucursal. Vuelve al destino para revisarla antes de guardar.',
      );
    }

    // A new registration has no chosen printer to compare with.
    if (!destination) return;
    const printers = await configuration.printers.refetch({ throwOnError: true });
    const current = printers.data?.find(({ id }) => id === destination.id);
    // Only paper width, cutter and station count here, so a printer that was merely renamed still
    // passes. One that was deleted or deactivated does not.
    if (!current?.isActive || !printsAlike(current, destination)) {
      change(UNPROVEN);
      throw new Error('Cambió la impresora. Vuelve a revisar el destino y repite la prueba.');
    }
  }

  async function registerPrinter({ device, setup }: Save): Promise<BackendPrinter> {
    // A printer created by an earlier attempt is used again; otherwise each retry would register
    // another one.
    const printer =
      setup.createdPrinter ??
      (await createPrinter.mutateAsync({
        name: `${device.name} · Comandas`,
        type: 'BLUETOOTH',
        connectionType: 'BLUETOOTH',
        paperWidth: paperWidthOf(setup.cols),
        hasAutoCutter: false,
      }));
    // Noted before the width is corrected, so that the next attempt still finds the printer if
    // that update fails.
    change({ createdPrinter: printer });
    const corrected = await withPaper(printer, setup);
    change({ createdPrinter: corrected });
    return corrected;
  }

  // Sends nothing when the width already fits. A printer created for 48 columns is MM_80; if the
  // setup then changes to 32 before a retry, it is updated to MM_58.
  async function withPaper(printer: BackendPrinter, { cols }: KitchenSetup) {
    const paperWidth = paperWidthOf(cols);
    if (printer.paperWidth === paperWidth) return printer;
    return updatePrinter.mutateAsync({ id: printer.id, input: { paperWidth } });
  }

  async function writeToServer(save: Save): Promise<BackendPrinter> {
    const { destination, isRouteRequired } = save.judgement;
    try {
      // The route needs the printer's id, so a new printer is registered first.
      const printer = destination ?? (await registerPrinter(save));
      if (isRouteRequired && branchId) {
        await updateSettings.mutateAsync({ branchId, defaultKitchenPrinterId: printer.id });
      }
      // Last of all: what it changes voids the test, and another attempt would need a new one.
      return await withPaper(printer, save.setup);
    } catch (error) {
      const reason = printFailureText(error) || 'Comprueba tu conexión e intenta nuevamente.';
      throw new Error(`No se pudo guardar el destino. ${reason}`);
    }
  }

  /** Rejects with what to tell people. */
  return async (save: Save) => {
    await refuseIfChanged(save);
    const printer = await writeToServer(save);
    const { device, setup, judgement, automatic } = save;
    // Cutter and station come from the server's record, and the width from the setup that was
    // tested.
    addThermalPrinter({
      ...device,
      cols: setup.cols,
      hasAutoCutter: printer.hasAutoCutter,
      printerId: printer.id,
      station: printer.printStation ?? undefined,
    });
    giveUpKitchen(
      judgement.replaced.map(({ deviceId }) => deviceId),
      device.deviceId,
    );
    // This device also becomes its own kitchen printer when the branch's route moves to it, or
    // when its destination already was the branch's default.
    if (judgement.isRouteRequired || printer.id === kitchenPrinterId) {
      setKitchenPrinter(device.deviceId);
    }
    setStationModeEnabled(automatic);
  };
}
