import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';
import { mayHandOver } from './couriers/mayHandOver';
import { mayEndCooking } from './mayEndCooking';
import { mayGoUnpaid } from './mayGoUnpaid';
import { namesOfUnits } from './namesOfUnits';
import type { PosOrder } from './types';

type ShownOrder = Pick<
  PosOrder,
  | 'id'
  | 'orderNumber'
  | 'locationId'
  | 'channel'
  | 'qrToken'
  | 'status'
  | 'diningMode'
  | 'items'
  | 'total'
  | 'amountPaid'
>;

/** Nobody has read what appears a blink before a tap. */
const READ_AFTER_MS = 3000;
const SINCE_THE_START = 0;

/**
 * Asks people about what they may not know of an order before it takes a step: dishes that a colleague has
 * just added or the kitchen is still making, a delivery that nobody has yet, and a pickup that isn't paid.
 */
export function useMayTakeStep(
  order: ShownOrder | undefined,
  /** False for what covers the order's dishes, or stands beside others. */
  { showsDishes }: { showsDishes: boolean },
) {
  const client = useQueryClient();
  const shown = useRef({ orderId: '', since: new Map<string, number>() });

  useEffect(() => {
    if (!order) return;
    const isFirst = shown.current.orderId !== order.id;
    if (isFirst) shown.current = { orderId: order.id, since: new Map() };
    const { since } = shown.current;
    for (const unit of order.items.flatMap(namesOfUnits)) {
      if (!since.has(unit)) since.set(unit, isFirst ? SINCE_THE_START : steadyNow());
    }
  }, [order]);

  return async (action: string): Promise<boolean> => {
    if (!order) return true;
    const { since } = shown.current;
    const readBefore = showsDishes ? steadyNow() - READ_AFTER_MS : SINCE_THE_START;
    const known = new Set([...since].flatMap(([unit, at]) => (at <= readBefore ? [unit] : [])));
    const mayEnd = await mayEndCooking(client, order, action, known);
    // They have read the question.
    for (const unit of known) since.set(unit, SINCE_THE_START);
    if (!mayEnd || !(await mayGoUnpaid(client, order, action))) return false;
    return mayHandOver(client, order, action);
  };
}
