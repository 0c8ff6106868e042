import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { useThermalUnavailableReason } from '../transport/transportRegistry';
import { createConnectionMonitor } from './createConnectionMonitor';

const CHECK_EVERY_MS = 2000;

/** The connections of these printers, as long as the screen that shows them is open. */
export function usePrinterConnection(printers: readonly ThermalPrinter[]) {
  const [monitor] = useState(createConnectionMonitor);
  const connections = useStore(monitor.connections);
  const unavailableReason = useThermalUnavailableReason();
  const check = useEffectEvent(() => void monitor.check(printers));
  const deviceIds = printers.map(({ deviceId }) => deviceId).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a printer that was just paired is asked at once
  useEffect(() => {
    check();
    const timer = setInterval(check, CHECK_EVERY_MS);
    return () => clearInterval(timer);
  }, [deviceIds]);
  return {
    available: unavailableReason === null,
    statusOf: (deviceId: string) => connections[deviceId]?.status ?? 'disconnected',
    lastError: (deviceId: string) => connections[deviceId]?.lastError ?? null,
    /** `lastError` for what runs on after connecting, when the screen isn't drawn anew yet. */
    latestError: (deviceId: string) => monitor.connections.getState()[deviceId]?.lastError ?? null,
    connect: monitor.connect,
    disconnect: monitor.disconnect,
  };
}
