import { SaleProblem } from '../checkout/SaleProblem';

/**
 * From some amount on, the branch leaves the money to a manager. No code stands in for them here: they
 * charge the order themselves. It counts as the refusal that it comes from.
 */
export class ManagerCharges extends SaleProblem {
  readonly status = 403;

  constructor() {
    super(
      'Desde este monto cobra un encargado. Pedile que cobre este pedido en «Pedidos», con su cuenta.',
    );
  }
}
