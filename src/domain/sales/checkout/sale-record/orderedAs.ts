import type { SaleProgress } from './types';

/** The id of the cart that its order was made of: an earlier one where that has only grown since. */
export const orderedAs = ({ cartId, firstCartId }: SaleProgress) => firstCartId ?? cartId;
