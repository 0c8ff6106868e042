import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { isOrderGroupReady } from '../../tickets/isOrderGroupReady';

/** What is still to be made comes first. Otherwise the board keeps its order. */
export const readyLast = (orders: readonly KdsOrder[]): KdsOrder[] => [
  ...orders.filter((order) => !isOrderGroupReady(order)),
  ...orders.filter(isOrderGroupReady),
];
