import { useEffect, useState } from 'react';

/** Longer than the time between a decision and its tap. */
const SETTLE_MS = 450;

const NONE: ReadonlySet<string> = new Set();

/**
 * A row that comes or goes moves those below it, under a finger that is on its way to one of them.
 * Answers whether a row has only just come to its place; those that stay where they were go on.
 */
export function useJustMoved(ids: readonly string[]) {
  const order = ids.join();
  const [seen, setSeen] = useState({ order, ids, moved: NONE });
  if (order !== seen.order) {
    const places = new Map(seen.ids.map((id, place) => [id, place]));
    const moved = ids.filter((id, place) => places.get(id) !== place);
    setSeen({ order, ids, moved: new Set([...seen.moved, ...moved]) });
  }
  useEffect(() => {
    if (seen.moved.size === 0) return;
    const timer = setTimeout(() => setSeen({ ...seen, moved: NONE }), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [seen]);
  return (id: string) => seen.moved.has(id);
}
