import { type DishWishes, partsOf, SEPARATOR } from './dishWishes';
import { getNextAdvance } from './orderStatus';
import type { PosOrder } from './types';

/** For the kitchen, which gets the dish like a new one. */
export const ALREADY_SERVED = 'Ya se sirvió: no preparar';

/** Each dish tells it for itself: what its guests have ordered since has to be cooked. */
export const isServed = ({ notes }: Partial<DishWishes>): boolean =>
  partsOf(notes).includes(ALREADY_SERVED);

/** What else was said of its guests, as of an allergy, holds for whatever they add. */
export const withoutServed = (notes: string | null | undefined): string | undefined =>
  partsOf(notes)
    .filter((part) => part !== ALREADY_SERVED)
    .join(SEPARATOR) || undefined;

type Served = Partial<Pick<PosOrder, 'items'>>;

export const isAlreadyServed = ({ items = [] }: Served): boolean =>
  items.length > 0 && items.every(isServed);

/** An order's main way forward. Nobody sends what was served already to the kitchen. */
export function nextStepOf(order: Served & Pick<PosOrder, 'status'>) {
  const next = getNextAdvance(order.status);
  return next?.action === 'prepare' && isAlreadyServed(order) ? undefined : next;
}
