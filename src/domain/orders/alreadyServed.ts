import { offlineMarkOf } from './offlineMark';
import { getNextAdvance } from './orderStatus';
import type { PosOrder } from './types';

/** For the kitchen, which gets the order like a new one. */
export const ALREADY_SERVED = 'Ya se sirvió: no preparar';

type Noted = Partial<Pick<PosOrder, 'notes' | 'items'>>;

/** What its guests have ordered since has to be cooked. */
export const isAlreadyServed = ({ notes, items = [] }: Noted): boolean =>
  notes === ALREADY_SERVED && items.every((item) => offlineMarkOf(item.notes));

/** An order's main way forward. Nobody sends what was served already to the kitchen. */
export function nextStepOf(order: Noted & Pick<PosOrder, 'status'>) {
  const next = getNextAdvance(order.status);
  return next?.action === 'prepare' && isAlreadyServed(order) ? undefined : next;
}
