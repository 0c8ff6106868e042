/*
 * Collects the printers that a Bluetooth scan reports and tells whether one is running. A scan
 * first checks the transport and the permission, then adds each printer to the state as it is
 * heard, so the list grows before the scan ends.
 */
import { useEffect, useRef, useState } from 'react';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { getThermalTransport } from '@/printing/transport/transportRegistry';
import { withPrinter } from '../bluetooth/withPrinter';

const SCAN_MS = 10_000;
const NOTHING_HEARD =
  'No apareció ninguna impresora. Revisa que esté encendida, cerca y libre en otro teléfono, y busca de nuevo.';

/** Looks for Bluetooth printers nearby; a scan that still runs ends with the screen that began it. */
export function useKitchenPrinterDiscovery() {
  const [found, setFound] = useState<readonly FoundPrinter[]>([]);
  const [isScanning, setScanning] = useState(false);
  // Set only while a scan runs, so leaving the screen at other times stops nothing.
  const stopScan = useRef<(() => void) | null>(null);
  useEffect(() => () => stopScan.current?.(), []);

  /** Rejects with what to tell people. */
  async function scan() {
    const transport = await getThermalTransport();
    if (!transport?.scan) throw new Error('Bluetooth no está disponible en esta instalación.');
    if (!(await ensureAndroidBlePermissions())) {
      throw new Error('Permite el acceso a Bluetooth para buscar la impresora.');
    }
    // Tracks this run alone: `found` keeps the results of earlier scans, so a filled list would
    // not show that this one heard nothing.
    let hasHeard = false;
    stopScan.current = () => transport.stopScan?.();
    setScanning(true);
    try {
      await transport.scan((printer) => {
        hasHeard = true;
        setFound((known) => withPrinter(known, printer));
      }, SCAN_MS);
    } finally {
      stopScan.current = null;
      setScanning(false);
    }
    if (!hasHeard) throw new Error(NOTHING_HEARD);
  }

  return { found, isScanning, scan };
}
