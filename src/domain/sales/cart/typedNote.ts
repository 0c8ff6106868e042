import { SEPARATOR } from '@/domain/orders/dishWishes';
import type { StoredCart } from './types';

/** What was typed of the cart's note. What the guests at its table have said before stands in front. */
export function typedNote({ notes, place }: Pick<StoredCart, 'notes' | 'place'>): string | null {
  const { guestNotes } = place;
  if (!guestNotes || !notes?.startsWith(guestNotes)) return notes;
  return notes.slice(guestNotes.length + SEPARATOR.length) || null;
}

export const afterGuestNotes = (said: string | null | undefined, note: string | null) =>
  said ? [said, note].filter(Boolean).join(SEPARATOR) : note;
