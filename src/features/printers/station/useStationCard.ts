/*
 * Works out what the station card says from the device's linked printers, the printers registered
 * on the server, the branch's default printers and the listener's connection. Linked printers that
 * are gone or inactive are dropped first, and both the route check and the readiness build on what
 * remains. The headline is then picked from readiness, mode and connection, in that order.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { receivesKitchenTickets } from '@/printing/server-printers/receivesKitchenTickets';
import { useCanSeePrinters } from '@/printing/server-printers/seePrinters';
import { checkStationRoutes } from '@/printing/station/checkStationRoutes';
import { toDrainTargets } from '@/printing/station/drainTargets';
import { useListenerStatus } from '@/printing/station/listenerStatus';
import { useStationMode } from '@/printing/station/stationMode';

export function useStationCard() {
  const { enabled } = useStationMode();
  const { socketConnected } = useListenerStatus();
  const { printers } = useThermalPrinters();
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const registered = usePrinters(useCanSeePrinters());
  const categories = useAllCategories();

  // Of a printer that was deleted nothing comes any more.
  const isThere = (linkedId: string) =>
    registered.data?.some(({ id, isActive }) => isActive && id === linkedId) ?? true;
  // Until the registered list has loaded, isThere answers true, so linked printers are kept and
  // the card does not claim in the meantime that none is linked.
  const linkedIds = toDrainTargets(printers)
    .map(({ printerId }) => printerId)
    .filter(isThere);
  const routeIds = [settings?.defaultKitchenPrinterId, settings?.defaultReceiptPrinterId];
  const hasStation = registered.data?.some(
    (one) =>
      linkedIds.includes(one.id) &&
      receivesKitchenTickets(one, settings?.defaultKitchenPrinterId, categories.data),
  );
  // The warning names printers, so it waits for their names.
  const routeWarning =
    registered.isLoading || hasStation
      ? null
      : checkStationRoutes(routeIds, linkedIds, registered.data ?? []);
  // Counted after the filter: a device linked just to a deactivated printer has none.
  const hasPrinter = linkedIds.length > 0;
  // While the list loads routeWarning is null, so a linked printer is enough to be ready.
  const isReady = hasPrinter && !routeWarning;

  return {
    isOn: enabled,
    isReady,
    hasPrinter,
    routeWarning: routeWarning?.message,
    headline: headlineOf({ isReady, isOn: enabled, isConnected: socketConnected }),
  };
}

function headlineOf(state: { isReady: boolean; isOn: boolean; isConnected: boolean }): string {
  // Missing setup goes before the rest, so a station that is on and connected but has no printer
  // still gets this text.
  if (!state.isReady) return 'Falta completar la configuración';
  if (!state.isOn) return 'Impresión automática apagada';
  return state.isConnected ? 'Recepción automática activa' : 'Esperando conexión con Kova';
}
