/** Lines have three decimals: less would be a line of nothing. */
const LEAST = 0.0005;
const MOST = 1000;

/** The weight that was typed, with a comma or a point. Null when it can't be sold. */
export function readWeight(text: string) {
  const typed = text.trim().replace(',', '.');
  const weight = /^[\d.]+$/.test(typed) ? Number(typed) : 0;
  return weight >= LEAST && weight <= MOST ? weight : null;
}
