/** Rows per page of inventory lists. */
export const INVENTORY_PAGE_SIZE = 20;

/** "1.500" gives "1.5". Zeros without a decimal point before them stay. */
export const trimQty = (quantity: string) =>
  quantity.includes('.') ? quantity.replace(/\.?0+$/, '') : quantity;

/** What was typed as a quantity: the first comma or point is the decimal point, so "0,25" is never 25. */
export function typedQuantity(text: string) {
  const [whole = '', ...decimals] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return decimals.length > 0 ? `${whole}.${decimals.join('')}` : whole;
}
