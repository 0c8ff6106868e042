export type Place = { column: number; top: number };

/**
 * Puts each ticket into the column that ends highest, so that short ones leave no holes. None stands
 * higher than the one before it: what is seen without scrolling is always the next to be made.
 */
export function packTickets(heights: readonly number[], columns: number) {
  const ends = Array<number>(columns).fill(0);
  const places = heights.map((height): Place => {
    const top = Math.min(...ends);
    const column = ends.indexOf(top);
    ends[column] = top + height;
    return { column, top };
  });
  return { places, height: Math.max(...ends) };
}
