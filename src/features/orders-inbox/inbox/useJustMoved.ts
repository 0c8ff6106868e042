import { useEffect, useState } from 'react';

/** Longer than the time between a decision and its tap. */
const SETTLE_MS = 450;

/**
 * A row that comes or goes moves those below it, under a finger that is on its way to one of them.
 * Answers whether a row has only just come to its place; those that stay where they were go on.
 */
export function useJustMoved(ids: readonly string[]) {
  const [settled, setSettled] = useState(ids);
  const order = ids.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ids are compared by their text
  useEffect(() => {
    const timer = setTimeout(() => setSettled(ids), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [order]);
  const places = new Map(settled.map((id, place) => [id, place]));
  return (id: string, place: number) => places.get(id) !== place;
}
