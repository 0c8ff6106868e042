import { isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { keepSale, noteSale } from './noteSale';
import { SaleProblem } from './SaleProblem';
import type { SaleProgress } from './types';

/** Whatever has paid it, the customer may be about to pay it once more. */
export function paidAlready(sale: SaleProgress): SaleProblem {
  noteSale(sale, 'cashierToldPaid');
  keepSale(sale);
  return new SaleProblem(
    'Esta venta ya figura pagada: no recibas otro pago. Cobrá de nuevo para terminarla.',
  );
}

export function tellThatPaid(sale: SaleProgress): never {
  throw paidAlready(sale);
}

/** An order that asks for nothing is free, or a colleague has just charged it. */
export async function refuseIfPaid(sale: SaleProgress, orderId: string, due: number) {
  if (due < 1 && isPaid(await fetchOrderById(orderId))) tellThatPaid(sale);
}
