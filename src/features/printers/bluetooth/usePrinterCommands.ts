/*
 * Carries out the manual actions on a paired printer: connecting, printing a test ticket and
 * opening the cash drawer. Ticket and drawer both go through send, which lets one order at a time
 * through for each printer and turns its outcome into a toast. Connecting takes its own path and
 * doesn't mark the printer as busy.
 */
import { useRef, useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { printBytes } from '@/printing/paired-printers/printBytes';
import type { usePrinterConnection } from '@/printing/paired-printers/usePrinterConnection';
import { buildTestTicket } from '@/printing/tickets/buildTestTicket';
import { encodeDrawerKick } from '@/printing/tickets/encodeDrawerKick';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { thermalUnavailableReason } from '@/printing/transport/transportRegistry';

type Order = { bytes: Uint8Array; done: string; failed: string };

/** What people ask of a printer by hand. The answers are notices. */
export function usePrinterCommands(connection: ReturnType<typeof usePrinterConnection>) {
  // Kept as state so that buttons redraw; it lists ids because several printers can be busy at
  // once.
  const [busyIds, setBusyIds] = useState<readonly string[]>([]);
  /** The same at once, for a second tap before the button is drawn as busy. */
  const busy = useRef(new Set<string>());

  async function connect(printer: ThermalPrinter) {
    // Asked first, so that a device without Bluetooth gets that reason and not advice about the
    // printer.
    const unavailableReason = await thermalUnavailableReason();
    if (unavailableReason) {
      warn('Bluetooth no disponible', unavailableReason);
    } else if (!(await connection.connect(printer))) {
      // Read after the failed attempt; the general advice stands in when no reason was kept.
      const reason = connection.latestError(printer.deviceId);
      warn(
        `No se pudo conectar a ${printer.name}`,
        reason ?? 'Revisá que esté encendida, cerca y no emparejada con otro equipo.',
      );
    }
  }

  /** A printer that is off takes its time to say so: until then it gets nothing else. */
  async function send(printer: ThermalPrinter, { bytes, done, failed }: Order) {
    const { deviceId } = printer;
    // The ref changes at once, while busyIds still holds the old value until the next render. A
    // second tap in between ends here and sends nothing.
    if (busy.current.has(deviceId)) return;
    busy.current.add(deviceId);
    setBusyIds([...busy.current]);
    const outcome = await printBytes(bytes, printer);
    busy.current.delete(deviceId);
    // Copied from the set again, so a printer that became busy meanwhile stays in the list.
    setBusyIds([...busy.current]);
    if (outcome.ok) addToast({ color: 'success', title: done });
    else warn(failed, outcome.error);
  }

  return {
    isBusy: (deviceId: string) => busyIds.includes(deviceId),
    connect: (printer: ThermalPrinter) => void connect(printer),
    test: (printer: ThermalPrinter) =>
      void send(printer, {
        bytes: buildTestTicket(printer.cols),
        done: 'Ticket de prueba enviado',
        failed: 'No se pudo imprimir',
      }),
    kickDrawer: (printer: ThermalPrinter) =>
      void send(printer, {
        bytes: encodeDrawerKick(),
        done: 'Cajón abierto',
        failed: 'No se pudo abrir el cajón',
      }),
  };
}

const warn = (title: string, description?: string) =>
  addToast({ color: 'warning', title, description });
