/** Rows per page of inventory lists. */
export const INVENTORY_PAGE_SIZE = 20;

/** "1.500" gives "1.5". Zeros without a decimal point before them stay. */
export const trimQty = (quantity: string) =>
  quantity.includes('.') ? quantity.replace(/\.?0+$/, '') : quantity;
