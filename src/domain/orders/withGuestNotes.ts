import { withoutServed } from './alreadyServed';
import { withOrderNote } from './dishWishes';
import type { PosOrder } from './types';

/**
 * What was said of guests with their earlier orders, as of an allergy, goes along with what they want next: the service
 * may make another order of that, whose cooks would not hear of it. That something was served says nothing of the rest.
 */
export const withGuestNotes = (
  said: string | null | undefined,
  earlier: readonly Partial<Pick<PosOrder, 'notes'>>[],
): string | undefined =>
  earlier.reduce((told, { notes }) => withOrderNote(told, withoutServed(notes)), { notes: said })
    .notes || undefined;
