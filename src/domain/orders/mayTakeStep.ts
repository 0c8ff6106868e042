import type { QueryClient } from '@tanstack/react-query';
import { mayHandOver } from './couriers/mayHandOver';
import { linesOf, mayEndCooking } from './mayEndCooking';
import type { PosOrder } from './types';

type ShownOrder = Pick<PosOrder, 'id' | 'status' | 'diningMode' | 'items'>;

/** Answers whether an order may take a step, after asking about what people may not know of it. */
export const mayTakeStep = async (
  client: QueryClient,
  order: ShownOrder,
  action: string,
): Promise<boolean> =>
  (await mayEndCooking(client, order.id, action, linesOf(order))) &&
  mayHandOver(client, order, action);
