import { takeFromCart } from '../end/endSale';
import { isInQueue } from '../offline/isQueued';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import type { SaleProgress } from '../sale-record/types';
import { RestInCart } from './RestInCart';

/** What the cart was before is in the queue, where it will be sold: its lines leave the cart. */
export async function refuseIfQueued(sale: SaleProgress) {
  const [earlier] = earlierSales(sale);
  if (!earlier || !(await isInQueue(earlier.cartId))) return;
  forgetEarlier(earlier);
  takeFromCart(earlier.lines);
  throw new RestInCart(
    'El cobro anterior quedó guardado y se sube solo. En el carrito queda lo que falta cobrar.',
  );
}
