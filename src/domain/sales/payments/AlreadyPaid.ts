import type { PosOrder } from '@/domain/orders/types';
import { SaleProblem } from '../SaleProblem';

/**
 * The server has an order's money, but not from this payment: a colleague was faster, or the customer has
 * paid in another way. It counts as the refusal that it comes from.
 */
export class AlreadyPaid extends SaleProblem {
  override readonly status = 409;
  readonly errorCode = 'POS_ORDER_CLOSED';

  constructor(
    readonly order: Pick<PosOrder, 'id' | 'orderNumber'>,
    /** Where that is known to be the money of this device. */
    paidFrom?: 'here',
  ) {
    super(
      paidFrom
        ? 'Esta cuenta ya figura pagada, con el cobro que se hizo en este equipo: no recibas otro pago.'
        : 'Esta cuenta ya figura pagada: no recibas otro pago. Si otra persona la cobró a la vez, devolvé el que recibiste vos.',
    );
  }
}
