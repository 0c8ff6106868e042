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
    /** Others may still owe theirs. */
    readonly isPart = false,
    /** Where that is known to be the money of this device. */
    paidFrom?: 'here',
  ) {
    const paid = `Esta ${isPart ? 'parte' : 'cuenta'} ya figura pagada`;
    super(
      paidFrom
        ? `${paid}, con el cobro que se hizo en este equipo: no recibas otro pago.`
        : `${paid}: no recibas otro pago. Si otra persona la cobró a la vez, devolvé el que recibiste vos.`,
    );
  }
}
