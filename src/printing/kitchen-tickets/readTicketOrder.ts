import { BRANCH_HEADER } from '@/core/api/apiClient';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { ageOf, type TicketRecord } from './ticketRecords';

/** What was added to an order is brought at once. Later the order may have been called off. */
const NEW_MS = 5000;

/** Undefined where its ticket can do without. */
export async function readTicketOrder(ticket: TicketRecord) {
  const { orderId, branchId, roundLabel, rest, isAskedFor } = ticket;
  // That brings all that its ticket says.
  const isPart = roundLabel || rest;
  const isNews = ageOf(ticket) < NEW_MS || (rest && isAskedFor);
  if (!orderId || (isPart && isNews)) return undefined;
  return fetchOrderById(orderId, undefined, branchId ? { [BRANCH_HEADER]: branchId } : undefined);
}
