import { ALREADY_SERVED } from './alreadyServed';
import { withOrderNote } from './dishWishes';
import type { PosOrder } from './types';

/**
 * What was said of guests with their earlier orders, as of an allergy, goes along with what they want next: the service
 * may make another order of that, whose cooks would not hear of it. Nobody cooks what was served already.
 */
export const withGuestNotes = (
  said: string | null | undefined,
  earlier: readonly Partial<Pick<PosOrder, 'notes'>>[],
): string | undefined =>
  said === ALREADY_SERVED
    ? said
    : earlier.reduce(
        (told, { notes }) => (notes === ALREADY_SERVED ? told : withOrderNote(told, notes)),
        { notes: said },
      ).notes || undefined;
