/*
 * Prints the customer's receipt and the kitchen ticket of a sale. They go one after the other
 * where both come out of one printer of this device, and side by side in other cases. The active
 * branch's house decides which it is, by comparing the receipt's place with the places of the
 * dishes.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { readHouse } from '@/printing/places/readHouse';
import { placeOfReceipt, placesOfDishes } from '@/printing/places/whereItPrints';
import { printSequence, stepOn } from '@/printing/printSequence';
import { pause } from '@/printing/transport/pause';

type Print = () => Promise<unknown>;

type Papers = { sold: PrintedOrder; receipt?: Print; kitchenTicket: Print };

/** The papers of a sale. The cook waits for the customer's receipt only where both come out of one printer. */
export async function printPapers({ sold, receipt, kitchenTicket }: Papers) {
  // Without a receipt there is nothing to wait for, so the house is not even read.
  const printer = receipt && (await sharedPrinter(sold));
  if (printer) {
    const steps = [stepOn(printer, receipt), stepOn(printer, kitchenTicket)];
    await printSequence(steps, { sleep: pause });
  } else {
    await Promise.all([receipt?.(), kitchenTicket()]);
  }
}

async function sharedPrinter({ items }: PrintedOrder) {
  const house = await readHouse(useCurrentUserStore.getState().activeBranchId);
  const receipt = placeOfReceipt(house);
  // A receipt that prints elsewhere can not hold up a printer here, so the dishes are not looked
  // up.
  if (receipt?.at !== 'here') return null;
  const tickets = placesOfDishes(items, house);
  const isShared = tickets.some(
    ({ place }) => place?.at === 'here' && place.printer === receipt.printer,
  );
  return isShared ? receipt.printer : null;
}
