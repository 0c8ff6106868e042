import { BRANCH_HEADER } from '@/core/api/apiClient';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { ageOf, type TicketRecord } from './ticketRecords';

/** What was added to an order is brought at once. Later the order may have been called off. */
const NEW_MS = 5000;

/** What was added to an order brings all that its ticket says. */
export const wholeOrderId = ({ orderId, roundLabel, rest }: TicketRecord) =>
  roundLabel || rest ? null : orderId;

/** Undefined where its ticket can do without. */
export async function readTicketOrder(ticket: TicketRecord) {
  const { orderId, branchId, rest } = ticket;
  const isNews = rest || ageOf(ticket) < NEW_MS;
  const id = isNews ? wholeOrderId(ticket) : orderId;
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  return id ? fetchOrderById(id, undefined, headers) : undefined;
}
