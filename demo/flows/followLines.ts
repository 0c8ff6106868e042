/*
 * Brings an order's status in line with the kitchen status of its lines. `move` acts only when the
 * order stands at the expected status, so other statuses stay untouched.
 */
import type { Service } from '../engine/service';
import type { Order, OrderStatus } from '../records/sales';
import { cookedLines, statusOfLine } from './kitchenLines';
import { closeIfServed, moveOrder } from './orderBook';

/** The order goes where its lines are: cooking with the first one, ready with the last. */
export function followLines(service: Service, order: Order): void {
  const statuses = cookedLines(service.state, order).map(({ id }) =>
    statusOfLine(service.state, id),
  );
  // True as well for an order without cooked lines, while `isStarted` is then false.
  const isReady = statuses.every((status) => status === 'READY');
  const isStarted = statuses.some((status) => status !== 'PENDING');
  const move = (from: OrderStatus, to: OrderStatus) => {
    if (order.status === from) moveOrder(service, order, to);
  };
  // Comes before the READY step so that a PENDING order with all lines ready can pass through
  // PREPARING in one call.
  if (isStarted) move('PENDING', 'PREPARING');
  if (isReady) move('PREPARING', 'READY');
  else move('READY', 'PREPARING');
  if (isReady) closeIfServed(service, order);
}
