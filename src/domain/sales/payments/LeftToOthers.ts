import { SaleProblem } from '../SaleProblem';

/** What whoever may not charge does about it. */
export const LEAVE_IT_TO_THEM = 'No recibas el pago: pedile que lo cobre con su usuario.';

/**
 * The branch leaves the money to somebody else. No code stands in for them: they charge it themselves. It
 * counts as the refusal that the service would answer with.
 */
export class LeftToOthers extends SaleProblem {
  override readonly status = 403;

  /** `others` says whom, as `whoCharges` does. */
  constructor(others = 'Desde este monto cobra un encargado') {
    super(`${others}. ${LEAVE_IT_TO_THEM}`);
  }
}
