import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { OrderStatus } from '@/domain/orders/types';
import type { PaperOfDish } from './papersOfDishes';
import type { Ticket } from './TicketRecord';

type KnownPaper = Exclude<PaperOfDish, 'unknown'>;

export type Given<Dish> =
  /** These come out, and their paper says whether the kitchen has them already. */
  | { give: 'paper'; dishes: readonly Dish[]; repeated: Ticket['repeated'] }
  /** Nothing comes out. People read why, and may want what came out before once more. */
  | { give: 'answer'; as: Answer };

export type Answer = 'all are out' | 'some are coming' | NotCooked;

type NotCooked = 'called off' | 'nothing to cook';

export const isNotCooked = (as: Answer): as is NotCooked =>
  as === 'called off' || as === 'nothing to cook';

/** What comes of a press on "Imprimir comanda", for some dishes of an order that stands like this? */
export function whatAPressGives<Dish>(
  dishes: readonly Dish[],
  paperOf: (dish: Dish) => KnownPaper,
  status: OrderStatus,
): Given<Dish> {
  // Its guests gave all of it back, or have ordered nothing yet.
  if (dishes.length === 0) return { give: 'answer', as: 'nothing to cook' };
  const left = dishes.filter((dish) => !['out', 'coming'].includes(paperOf(dish)));
  if (left.length > 0) {
    return CALLED_OFF.includes(status)
      ? { give: 'answer', as: 'called off' }
      : { give: 'paper', dishes: left, repeated: markOf(left, paperOf) };
  }
  const isComing = dishes.some((dish) => paperOf(dish) === 'coming');
  return { give: 'answer', as: isComing ? 'some are coming' : 'all are out' };
}

/** What a paper has to say that names all of these. A cook skips copies, and must not lose a dish. */
export function markOf<Dish>(
  dishes: readonly Dish[],
  paperOf: (dish: Dish) => KnownPaper,
): Ticket['repeated'] {
  const papers = dishes.map(paperOf);
  if (papers.every((paper) => paper === 'missing')) return undefined;
  return papers.every((paper) => paper === 'out') ? 'certainly' : 'perhaps';
}
