import { hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { tellQueued } from '../receipts/tellQueued';
import { bringTicket } from './tellKitchen';
import { oweTicket, settleTicketsOf, wantHere } from './ticketRecords';

type Options = {
  /** Also what came out here before. */
  reprint?: boolean;
};

/**
 * For people who want the kitchen tickets of an order on paper, wherever they belong. Reports its failures itself.
 * Tickets that print by themselves are brought without `isAskedFor`.
 */
export function usePrintKitchen() {
  const { run, isRunning } = useOneAtATime();

  async function print(orderId: string, tableLabel?: string | null, { reprint }: Options = {}) {
    // What did not come out before is a part of this one.
    const mayBeOut = await settleTicketsOf(orderId);
    const id = `${orderId}/${randomId()}`;
    await oweTicket({ id, orderId, tableLabel, isAskedFor: true, isReprint: reprint, mayBeOut });
    const { sentTo, queued, isSettled, cameOutBefore, isNowhere } = await bringTicket(id);
    if (isNowhere) return void addToast(NO_PRINTER);
    if (isSettled) hapticSuccess();
    if (cameOutBefore) tellPrintedBefore(() => void print(orderId, tableLabel, { reprint: true }));
    const hasPrinter = useThermalPrinters.getState().printers.length > 0;
    const printHere = () =>
      void Promise.all(queued.map((ticket) => wantHere(ticket).then(() => bringTicket(ticket.id))));
    tellQueued({ ticketAt: sentTo, printHere: hasPrinter ? printHere : undefined });
  }

  return {
    isPrinting: isRunning,
    print: (...ticket: Parameters<typeof print>) => run(() => print(...ticket)),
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
