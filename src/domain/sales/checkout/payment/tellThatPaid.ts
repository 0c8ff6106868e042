import { isPaid, lacksCentavos } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { SaleProblem } from '../../SaleProblem';
import { keepSale, noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';

/** Stops a charge of a paid order, before the customer pays it a second time. */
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

/** An account is over with that, and a cart is still to be emptied, by the next press. */
export function tellPaidElsewhere(sale: SaleProgress, problem: AlreadyPaid): never {
  if (!sale.isAccount) tellThatPaid(sale);
  // Nobody has to wonder about this payment any more.
  noteSale(sale, 'paymentRefused');
  throw problem;
}

/** Nothing is due of a free order, which goes on, and of one that a colleague has just charged. */
export async function refuseIfPaid(sale: SaleProgress, orderId: string, due: number) {
  if (due >= 1) return;
  const order = await fetchOrderById(orderId);
  // Nobody else can close an account that lacks them.
  if (sale.isAccount && lacksCentavos(order)) return;
  if (isPaid(order)) tellPaidElsewhere(sale, new AlreadyPaid(order));
}
