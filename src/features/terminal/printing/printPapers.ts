import {
  kitchenPrinter,
  receiptPrinter,
  useThermalPrinters,
} from '@/printing/paired-printers/thermalPrinters';
import { printSequence, stepOn } from '@/printing/printSequence';
import { pause } from '@/printing/transport/pause';

type Print = () => Promise<unknown>;

/** The papers of a sale. The cook waits for the customer's receipt only where both come out of one printer. */
export async function printPapers(papers: { receipt?: Print; kitchenTicket: Print }) {
  const paired = useThermalPrinters.getState();
  const ticket = stepOn(kitchenPrinter(paired), papers.kitchenTicket);
  const receipt = papers.receipt && stepOn(receiptPrinter(paired), papers.receipt);
  if (receipt?.printerId === ticket.printerId) {
    await printSequence([receipt, ticket], { sleep: pause });
  } else {
    await Promise.all([receipt?.print(), ticket.print()]);
  }
}
