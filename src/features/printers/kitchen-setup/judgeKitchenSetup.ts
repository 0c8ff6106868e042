import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { receivesKitchenTickets } from '@/printing/server-printers/receivesKitchenTickets';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import {
  type Cols,
  kitchenDestinationConflict,
  kitchenSetupSignature,
  stationsKeyOf,
} from './kitchenSetupRules';
import type { KitchenConfiguration } from './useKitchenConfiguration';

/** In place of an id: the printer gets a registration of its own. */
export const NEW_DESTINATION = 'new';

export type KitchenSetup = {
  device: ThermalPrinter | null;
  /** Empty until somebody chooses. */
  destinationId: string;
  cols: Cols;
  /** Registered by a save that failed later on, for the next attempt. */
  createdPrinter: BackendPrinter | null;
  /** For what people agreed to change the branch's route and to replace printers, sent a test, and saw it on paper. */
  routeConfirmKey: string;
  replaceConfirmKey: string;
  testSignature: string;
  paperSignature: string;
};

/** The next attempt starts again with the test. */
export const UNPROVEN = { testSignature: '', paperSignature: '' };

export const NO_SETUP: KitchenSetup = {
  device: null,
  destinationId: '',
  cols: 32,
  createdPrinter: null,
  routeConfirmKey: '',
  replaceConfirmKey: '',
  ...UNPROVEN,
};

type Known = Pick<
  KitchenConfiguration,
  'branchId' | 'canRoute' | 'options' | 'kitchenPrinterId' | 'kitchenPrinterName'
> & { categories: Pick<KitchenConfiguration['categories'], 'data'> };

/**
 * What the choices mean for the branch as it is now. Each consent and each proof holds for exactly one
 * configuration, so a change here or on another device voids it.
 */
export function judgeKitchenSetup(
  setup: KitchenSetup,
  { branchId, canRoute, options, kitchenPrinterId, kitchenPrinterName, categories }: Known,
  paired: readonly ThermalPrinter[],
) {
  const { device, destinationId, cols } = setup;
  const destination = options.find(({ id }) => id === destinationId);
  const stationsKey = stationsKeyOf(categories.data ?? []);
  const configurationKey = JSON.stringify([
    branchId,
    destinationId,
    destination?.paperWidth,
    destination?.printStation,
    destination?.hasAutoCutter,
    kitchenPrinterId,
    stationsKey,
  ]);
  const signature = kitchenSetupSignature(device?.deviceId ?? '', configurationKey, cols);
  const routeKey = JSON.stringify([branchId, destinationId, kitchenPrinterId]);

  const isChosen = destination !== undefined || destinationId === NEW_DESTINATION;
  // Until the branch has chosen a printer, other devices send none of them anything.
  const isFirst = kitchenPrinterName === undefined && canRoute;
  const isRouteRequired =
    !destination ||
    !categories.data ||
    isFirst ||
    !receivesKitchenTickets(destination, kitchenPrinterId, categories.data);
  const isRouteConfirmed = setup.routeConfirmKey === routeKey;
  const inItsPlace =
    device && destination
      ? kitchenDestinationConflict(
          paired,
          device.deviceId,
          destination.id,
          destination.printStation,
        )
      : [];
  const replaceKey = JSON.stringify([destinationId, inItsPlace.map(({ deviceId }) => deviceId)]);
  const isReplacing = inItsPlace.length > 0 && setup.replaceConfirmKey === replaceKey;
  const hasConflict = inItsPlace.length > 0 && !isReplacing;
  const standsFor = options.find(({ id }) => id === device?.printerId);
  return {
    destination,
    stationsKey,
    signature,
    routeKey,
    isChosen,
    hasConflict,
    replaceKey,
    /** Those that give way to the new one when it is saved. */
    replaced: isReplacing ? inItsPlace : [],
    /** The registered printer whose tickets this one takes so far, and no longer once it is saved. */
    givenUp:
      standsFor &&
      isChosen &&
      standsFor !== destination &&
      receivesKitchenTickets(standsFor, kitchenPrinterId, categories.data)
        ? standsFor
        : null,
    isRouteRequired,
    isRouteConfirmed,
    isRouteAllowed:
      isChosen && !hasConflict && (!isRouteRequired || (canRoute && isRouteConfirmed)),
    isTestSent: setup.testSignature === signature,
    isOnPaper: setup.paperSignature === signature,
  };
}

export type SetupJudgement = ReturnType<typeof judgeKitchenSetup>;
