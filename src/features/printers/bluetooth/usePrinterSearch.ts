/*
 * Runs the Bluetooth scan and collects the printers it hears. Each scan puts its own object in the
 * running ref, and whatever it reports later counts only while that object is still there.
 * Starting another scan, choosing a printer or closing the sheet takes it out, so late results and
 * errors are dropped.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import { PrintTransportError } from '@/printing/transport/PrintTransportError';
import type { FoundPrinter } from '@/printing/transport/ThermalTransport';
import { getThermalTransport } from '@/printing/transport/transportRegistry';
import { withPrinter } from './withPrinter';

const SCAN_MS = 8000;

type Scan = { stop?: () => void };

/** The scans for printers near this device, as long as the sheet that shows them is open. */
export function usePrinterSearch() {
  const [found, setFound] = useState<readonly FoundPrinter[]>([]);
  // Only 'done' means that a scan ran to its end; after a failure or a choice it is 'idle', so an
  // empty list isn't reported as nothing found.
  const [phase, setPhase] = useState<'idle' | 'scanning' | 'done'>('idle');
  /** One that was given up still ends by itself, and must not speak for the next one. */
  const running = useRef<Scan>(null);

  function giveUp() {
    running.current?.stop?.();
    running.current = null;
  }

  async function scan() {
    giveUp();
    // Serves as the scan's identity: if a second scan starts while the first waits for permission,
    // the ref holds the second object and the first one's end does nothing.
    const own: Scan = {};
    running.current = own;
    const isRunning = () => running.current === own;
    const end = (next: 'idle' | 'done', problem?: AddToastOptions) => {
      if (!isRunning()) return;
      running.current = null;
      setPhase(next);
      if (problem) addToast({ color: 'warning', ...problem });
    };

    setPhase('scanning');
    const transport = await getThermalTransport();
    if (!transport?.scan) return end('idle', NO_BLUETOOTH);
    if (!(await ensureAndroidBlePermissions())) return end('idle', NO_PERMISSION);
    // The sheet may have closed or another scan begun during the two waits above. Until here there
    // was no stop to call, so this check is what keeps the old scan from starting.
    if (!isRunning()) return;
    own.stop = transport.stopScan;
    // Cleared this late, the earlier results survive a scan that fails for want of Bluetooth or
    // permission.
    setFound([]);
    try {
      await transport.scan((printer) => {
        if (isRunning()) setFound((before) => withPrinter(before, printer));
      }, SCAN_MS);
      end('done');
    } catch (error) {
      end('idle', { title: 'No se pudo escanear', description: reasonOf(error) });
    }
  }

  /** For the printer that somebody has chosen. */
  function finishWith({ deviceId }: FoundPrinter) {
    giveUp();
    setPhase('idle');
    // The other printers found stay on offer, so a second one can be paired without a new scan.
    setFound((before) => before.filter((other) => other.deviceId !== deviceId));
  }

  const giveUpOnLeaving = useEffectEvent(giveUp);
  useEffect(() => () => giveUpOnLeaving(), []);

  return {
    found,
    isScanning: phase === 'scanning',
    foundNothing: phase === 'done' && found.length === 0,
    scan,
    finishWith,
  };
}

const NO_BLUETOOTH = {
  title: 'Bluetooth no disponible',
  description: 'Para buscar impresoras se necesita la app instalada en este equipo.',
};
const NO_PERMISSION = {
  title: 'Falta el permiso de Bluetooth',
  description:
    'Android necesita permiso para buscar dispositivos cercanos. Si lo rechazaste, habilitalo en Ajustes del teléfono → Kova POS → Permisos.',
};

/** A desktop shell words its failures for developers. */
const reasonOf = (error: unknown) =>
  error instanceof PrintTransportError
    ? error.message
    : 'Verificá que el Bluetooth esté encendido.';
