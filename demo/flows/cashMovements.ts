import { Decimal } from 'decimal.js';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import type { Flow, Service } from '../engine/service';
import type { CashMovement } from '../records/cashMovements';
import type { Till } from '../records/sales';
import { put, rowsOf, type State } from '../state';

const movementsOf = (state: State, till: Till): CashMovement[] =>
  rowsOf(state.cashMovements, till.tenantId).filter(({ sessionId }) => sessionId === till.id);

/** What was put into a till and taken out of it besides its sales. */
export function cashMoved(state: State, till: Till): { cashIn: Decimal; cashOut: Decimal } {
  const sumOf = (type: CashMovement['type']) =>
    movementsOf(state, till)
      .filter((movement) => movement.type === type)
      .reduce((sum, { amount }) => sum.plus(amount), new Decimal(0));
  return { cashIn: sumOf('CASH_IN'), cashOut: sumOf('CASH_OUT') };
}

export const bookCashMovement = (
  { state, clock }: Service,
  till: Till,
  movement: Pick<CashMovement, 'type' | 'amount' | 'reason'>,
): CashMovement =>
  put(state.cashMovements, {
    ...movement,
    id: newId(),
    tenantId: till.tenantId,
    sessionId: till.id,
    paymentMethodName: 'Efectivo',
    createdAt: clock.iso(),
  });

export const cashMovements: Flow = (api, service) => {
  api.get('/pos-sessions/:id/cash-movements', (c) => {
    const { tenant } = c.get('caller');
    const rows = rowsOf(service.state.cashMovements, tenant.id)
      .filter(({ sessionId }) => sessionId === c.req.param('id'))
      .reverse();
    const page = pageOf(c, rows);
    const items = page.items.map(({ tenantId, sessionId, ...movement }) => movement);
    return c.json({ ...page, items });
  });
};
