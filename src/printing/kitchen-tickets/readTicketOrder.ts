import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { ageOf, type TicketRecord } from './ticketRecords';

/** What was added to an order is brought at once. Later the order may have been called off. */
const NEW_MS = 5000;
/** Whoever has asked for it stands beside the printer. */
const LOOK_MS = 2000;

/** Undefined where its ticket can do without. */
export async function readTicketOrder(ticket: TicketRecord) {
  const { orderId, branchId, roundLabel, rest, isAskedFor } = ticket;
  // That brings all that its ticket says.
  const isPart = roundLabel || rest;
  if (!orderId || (isPart && ageOf(ticket) < NEW_MS)) return undefined;
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const reading = fetchOrderById(orderId, undefined, headers);
  if (!rest || !isAskedFor) return reading;
  return withinLimit(reading, { milliseconds: LOOK_MS }).catch(() => undefined);
}
