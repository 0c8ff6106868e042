import { refusalOf } from './refusal';
import { findOrderId, type SendRequest } from './serverRecords';

/** The id of an order that is refused because the server has it: its answer got lost. Null for other refusals. */
export async function findRepeatedOrder(
  request: SendRequest,
  refusal: unknown,
  wanted: Parameters<typeof findOrderId>[1],
): Promise<string | null> {
  const { conflict, orderId } = refusalOf(refusal);
  if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') return null;
  return orderId ?? findOrderId(request, wanted);
}
