export const GRID_GAP = 12;
const MIN_CARD_WIDTH = 336;
const MAX_COLUMNS = 4;

/** As many cards side by side as keep a readable width. */
export function orderColumns(width: number) {
  const fitting = Math.floor((width + GRID_GAP) / (MIN_CARD_WIDTH + GRID_GAP));
  return Math.max(1, Math.min(MAX_COLUMNS, fitting));
}
