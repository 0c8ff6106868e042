import { useEffect, useRef, useState } from 'react';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { getThermalTransport } from '@/printing/transport/transportRegistry';

const SCAN_MS = 10_000;

/** Looks for Bluetooth printers nearby; a scan that still runs ends with the screen that began it. */
export function useKitchenPrinterDiscovery() {
  const [found, setFound] = useState<readonly FoundPrinter[]>([]);
  const [isScanning, setScanning] = useState(false);
  const stopScan = useRef<(() => void) | null>(null);
  useEffect(() => () => stopScan.current?.(), []);

  /** Some shells also report devices without a name. */
  const add = (printer: FoundPrinter) =>
    setFound((known) => [
      ...known.filter(({ deviceId }) => deviceId !== printer.deviceId),
      { ...printer, name: printer.name.trim() || printer.deviceId },
    ]);

  /** Rejects with what to tell people. */
  async function scan() {
    const transport = await getThermalTransport();
    if (!transport?.scan) throw new Error('Bluetooth no está disponible en esta instalación.');
    if (!(await ensureAndroidBlePermissions())) {
      throw new Error('Permite el acceso a Bluetooth para buscar la impresora.');
    }
    stopScan.current = () => transport.stopScan?.();
    setScanning(true);
    try {
      await transport.scan(add, SCAN_MS);
    } finally {
      stopScan.current = null;
      setScanning(false);
    }
  }

  return { found, isScanning, scan };
}
