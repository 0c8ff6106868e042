const MOST = 99_999_999;

/** The price in its field. Null when nothing can be sold at it. */
export function readOpenPrice(typed: string) {
  const amount = Number(typed);
  return amount > 0 && amount <= MOST ? amount : null;
}
