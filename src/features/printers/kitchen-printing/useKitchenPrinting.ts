/*
 * Gathers what a screen needs to show how kitchen printing stands on this device, and offers the
 * ways to retry and reconnect. The route names the printer, the printer decides whose connection
 * is watched, and both join the station mode and the listener as the facts for
 * kitchenPrintingStatus.
 */
import { foregroundService } from '@/platform/foregroundService';
import { usePrinterConnection } from '@/printing/paired-printers/usePrinterConnection';
import { lastProblem, useListenerStatus } from '@/printing/station/listenerStatus';
import { useStationMode } from '@/printing/station/stationMode';
import { NO_TRANSPORT_TEXT } from '@/printing/transport/transportRegistry';
import { kitchenPrintingStatus } from './kitchenPrintingStatus';
import { useKitchenRoute } from './useKitchenRoute';

export function useKitchenPrinting() {
  const route = useKitchenRoute();
  // What is called printer here is the route's named one, so it can be set although its tickets go
  // elsewhere; routeMatches tells the two cases apart.
  const { isLoading, isError, named: printer, hasLink, routeMatches, destination } = route;
  // Hooks can't be skipped, so without a printer this one gets an empty list.
  const connection = usePrinterConnection(printer ? [printer] : []);
  const { enabled } = useStationMode();
  const listener = useListenerStatus();
  const connectionStatus = printer ? connection.statusOf(printer.deviceId) : 'disconnected';
  const isConnected = connectionStatus === 'connected';
  const problemOf = (deviceId: string) =>
    connection.available ? connection.lastError(deviceId) : NO_TRANSPORT_TEXT;

  return {
    status: kitchenPrintingStatus({
      loading: isLoading,
      error: isError,
      hasPrinter: printer !== null,
      hasLink,
      routeMatches,
      connected: isConnected,
      enabled,
      socketConnected: listener.socketConnected,
      assisted: !foregroundService,
      serviceRunning: listener.serviceRunning,
    }),
    isLoading,
    retry: isError && !isLoading ? route.readAgain : null,
    printer,
    destination,
    connectionStatus,
    connectionError: printer && !isConnected ? problemOf(printer.deviceId) : null,
    canReconnect: printer !== null && routeMatches && !isConnected && connection.available,
    // Does nothing without a printer, and a caller can't wait for the outcome, since void drops
    // it.
    reconnect: () => void (printer && connection.connect(printer)),
    stationError: enabled ? lastProblem(listener) : null,
    lastPrint: listener.lastPrintedAt !== null && {
      label: listener.lastPrintedLabel,
      time: listener.lastPrintedAt,
    },
  };
}
