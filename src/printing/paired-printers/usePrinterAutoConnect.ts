import { useEffect } from 'react';
import { isSignedIn, useIsSessionOver } from '@/core/session/currentUserStore';
import { appState } from '@/platform/appState';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import { getThermalTransport } from '../transport/transportRegistry';
import type { PairedPrinters } from './readPairedPrinters';
import { kitchenPrinter, receiptPrinter, useThermalPrinters } from './thermalPrinters';

/** Keeps the printers that have a role connected while the app is on screen. */
export function usePrinterAutoConnect() {
  const deviceIds = useThermalPrinters((paired) =>
    rolePrinters(paired)
      .map(({ deviceId }) => deviceId)
      .join(),
  );
  const isSessionOver = useIsSessionOver();
  useEffect(() => {
    if (!deviceIds || isSessionOver) return;
    // Asked only here: the question itself takes the app off the screen and brings it back.
    void ensureAndroidBlePermissions().then(connectRolePrinters);
    return appState.subscribe((isActive) => {
      if (isActive) void connectRolePrinters();
    });
  }, [deviceIds, isSessionOver]);
}

function rolePrinters(paired: PairedPrinters) {
  const printers = new Set([receiptPrinter(paired), kitchenPrinter(paired)]);
  return [...printers].filter((printer) => printer !== null);
}

async function connectRolePrinters() {
  const transport = await getThermalTransport();
  // Somebody may have signed out while the system asked for the permission.
  if (!isSignedIn()) return;
  for (const printer of rolePrinters(useThermalPrinters.getState())) {
    transport?.connect(printer).catch(() => undefined);
  }
}
