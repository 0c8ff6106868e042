import { takeFromCart } from '../../cart/takeFromCart';
import { isInQueue } from '../../offline-queue/storage/isInQueue';
import { SaleProblem } from '../../SaleProblem';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import type { SaleProgress } from '../sale-record/types';

/** An earlier charge was taken after all, and its lines have left the cart. The rest is another sale. */
export class RestInCart extends SaleProblem {}

/** What the cart was before is in the queue, where it will be sold: its lines leave the cart. */
export async function refuseIfQueued(sale: SaleProgress) {
  for (const earlier of earlierSales(sale)) {
    if (!(await isInQueue(earlier.cartId))) continue;
    forgetEarlier(earlier);
    takeFromCart(earlier.lines);
    throw new RestInCart(
      'El cobro anterior quedó guardado y se sube solo. En el carrito queda lo que falta cobrar.',
    );
  }
}
