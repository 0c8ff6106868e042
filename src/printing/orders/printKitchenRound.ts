import { addToast } from '@/core/notices/addToast';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { printKitchenFromOrder } from '../paired-printers/printKitchen';

/** Prints what was added to an order on this device's kitchen printer. */
export const printKitchenRound = (added: PrintedOrder, options: KitchenTicketOptions) =>
  printKitchenPart(added, { ...options, roundLabel: options.roundLabel ?? KITCHEN_ROUND_LABEL });

/**
 * Prints dishes that the server doesn't have as an order of their own. Answers whether they came out, and
 * reports its failure itself.
 */
export async function printKitchenPart(dishes: PrintedOrder, options: KitchenTicketOptions) {
  const isPrinted = await printKitchenFromOrder(dishes, options);
  if (!isPrinted) addToast({ title: 'No se pudo imprimir la comanda', color: 'danger' });
  return isPrinted;
}
