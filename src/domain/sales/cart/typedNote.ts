import { SEPARATOR } from '@/domain/orders/dishWishes';
import type { StoredCart } from './types';

type Place = StoredCart['place'];

const saidAt = ({ tableId, guestNotes }: Place) =>
  guestNotes?.tableId === tableId ? guestNotes?.said : undefined;

/** What was typed of the cart's note. What the guests at its table have said before stands in front. */
export function typedNote({ notes, place }: Pick<StoredCart, 'notes' | 'place'>): string | null {
  const said = saidAt(place);
  if (!said || !notes?.startsWith(said)) return notes;
  return notes.slice(said.length + SEPARATOR.length) || null;
}

export const afterGuestNotes = (place: Place, typed: string | null) =>
  [saidAt(place), typed].filter(Boolean).join(SEPARATOR) || null;
