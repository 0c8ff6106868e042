import { unlessMissing } from '@/core/errors/unlessMissing';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { findOrderId, type SendRequest } from '../../requests/serverRecords';

/** Whether the service has an order whose answer got lost. It is looked for before people are asked about it. */
export const isPlaced = async (request: SendRequest, order: CreatePosOrderDto) =>
  Boolean(await unlessMissing(findOrderId(request, { id: order.offlineId, order })));
