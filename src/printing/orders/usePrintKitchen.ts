/*
 * Gives screens a `print` call for the kitchen tickets of one order and a flag for while it runs.
 * Each press asks anew whether this device can reach a kitchen printer, then takes one of two
 * ways: print here, or hand the order to another device. Both end in a notice or a haptic and
 * settle the order's ticket records on success. A failure here does not fall through to the other
 * device.
 */
import { hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { settleTicketsOf } from '../kitchen-tickets/ticketRecords';
import { hasKitchenPrinter } from '../paired-printers/hasKitchenPrinter';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import { printKitchenInTurn } from '../paired-printers/printKitchen';
import { mayRelay, relayKitchen } from '../relay/relayPaper';
import { tellQueued } from './tellQueued';

/**
 * For people who want the kitchen tickets of an order on paper: on this device's printers, or on another
 * device's if it has none. Reports its failures itself. What prints by itself goes through `tellKitchen`.
 */
export function usePrintKitchen() {
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  const { run, isRunning } = useOneAtATime();

  async function printHere(orderId: string, options: KitchenTicketOptions, reprint?: boolean) {
    // Counts the tickets reported during this run. A run can succeed with a count of 0, when
    // everything had come out before.
    let ticketCount = 0;
    const onTicket = () => {
      ticketCount += 1;
    };
    const failed = await printKitchenInTurn(orderId, options, { reprint, onTicket });
    // Only null means success. Any other answer is a failure, with the printer's name if there is
    // one to show.
    if (failed === null) {
      hapticSuccess();
      void settleTicketsOf(orderId);
      // A count of 0 alone is not enough, as it doesn't prove that paper ever came out. The print
      // record must also hold a ticket of this order from this device.
      const cameOutBefore = ticketCount === 0 && hasKitchenTicket(orderId);
      // The button runs the same print with `reprint` set, so that the record no longer holds the
      // tickets back.
      if (cameOutBefore) tellPrintedBefore(() => void printHere(orderId, options, true));
      return;
    }
    // Nobody knows how much came out, so another device must not print it all again.
    const title = 'No se pudo imprimir la comanda';
    addToast({ title: failed ? `${title} de ${failed}` : title, color: 'danger' });
  }

  async function printElsewhere(orderId: string, options: KitchenTicketOptions) {
    // Asked before anything is sent: where relaying is not possible, people read that a printer is
    // needed, not that sending failed.
    if (!(await mayRelay(branchId))) return addToast(NO_PRINTER);
    const result = await relayKitchen({ orderId, branchId }, options);
    if (result.ok) {
      hapticSuccess();
      void settleTicketsOf(orderId);
      return tellQueued({ ticketAt: result.printerName });
    }
    return addToast({
      title: 'No se pudo enviar la comanda',
      description: result.error,
      color: 'danger',
    });
  }

  return {
    isPrinting: isRunning,
    /** `reprint`: also what came out here before. */
    print: (orderId: string, tableLabel?: string | null, { reprint }: { reprint?: boolean } = {}) =>
      run(async () => {
        const fontSize = settings?.kitchenTicketFontSize;
        // Without a size, as while the settings load, the key is left out altogether: the options
        // are then just `{ tableLabel: null }` for an order without a table.
        const options = { tableLabel: tableLabel ?? null, ...(fontSize && { fontSize }) };
        if (await hasKitchenPrinter()) await printHere(orderId, options, reprint);
        else await printElsewhere(orderId, options);
      }),
  };
}

const tellPrintedBefore = (printAgain: () => void) =>
  addToast({
    title: 'Esta comanda ya se imprimió en este equipo',
    color: 'info',
    action: { label: 'Imprimir otra vez', onPress: printAgain },
  });

const NO_PRINTER: AddToastOptions = {
  title: 'La comanda necesita una impresora térmica',
  color: 'warning',
};
