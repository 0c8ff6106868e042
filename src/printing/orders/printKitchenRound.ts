import { addToast } from '@/core/notices/addToast';
import { KITCHEN_ROUND_LABEL, type KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { PrintedOrder } from '../documents/printedOrder';
import { printKitchenFromOrder } from '../paired-printers/printKitchen';

/** Prints what was added to an order on this device's kitchen printer. */
export async function printKitchenRound(added: PrintedOrder, options: KitchenTicketOptions) {
  const roundLabel = options.roundLabel ?? KITCHEN_ROUND_LABEL;
  if (await printKitchenFromOrder(added, { ...options, roundLabel })) return;
  addToast({ title: 'No se pudo imprimir la comanda', color: 'danger' });
}
