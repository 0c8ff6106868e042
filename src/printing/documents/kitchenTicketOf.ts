import { queryClient } from '@/core/cache/queryClient';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import { formatKitchenTicket, type KitchenTicketOptions } from './formatKitchenTicket';

/** The kitchen ticket of an order, with its table also where the caller doesn't know that. */
export const kitchenTicketOf = async (order: PrintedOrder, options: KitchenTicketOptions = {}) =>
  formatKitchenTicket(order, {
    ...options,
    tableLabel: options.tableLabel ?? (await readTableCode(queryClient, order.tableId)),
  });
