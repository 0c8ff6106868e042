/** What was typed as a count; null while it says nothing yet. Zero is a count. */
export function countedQuantity(text = ''): number | null {
  const quantity = text.trim() ? Number(text) : Number.NaN;
  return Number.isFinite(quantity) && quantity >= 0 ? quantity : null;
}
