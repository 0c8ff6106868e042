/*
 * Remembers the last tap between renders, so that quick taps on one spot keep moving the same row.
 */
import { useRef } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';
import { movedPosition, moveItem } from './listOrder';

type Row = { id: string };

/** Moves rows by their arrows. Answers the new order. */
export function useRowMoves<Item extends Row>(rows: readonly Item[]) {
  const last = useRef<Parameters<typeof movedPosition>[2]>(null);
  return (position: number, delta: 1 | -1) => {
    const tap = { position, delta, at: steadyNow() };
    const ids = rows.map(({ id }) => id);
    const meant = movedPosition(ids, tap, last.current);
    // Keeps the position that was tapped, not the row's own: three quick taps at 2 compare as the
    // same spot each time.
    last.current = { ...tap, id: ids[meant] ?? '' };
    return moveItem(rows, meant, delta);
  };
}
