/*
 * Books cash that enters or leaves a till apart from its sales, lists it and sums it. Each
 * movement carries the tenant and the session of its till, and the lists and totals are filtered
 * by those two keys. The routes check permissions and the till before they call bookCashMovement,
 * which checks neither; the courier settlement uses the same function after checks of its own.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { mayDo } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { Refusal } from '../engine/refusal';
import type { Flow, Service } from '../engine/service';
import type { CashMovement } from '../records/cashMovements';
import type { Till } from '../records/sales';
import { put, rowsOf, type State } from '../state';
import { needOrApproval } from './approvals';
import { openTill } from './orderBook';

/**
 * The amount has to be above zero because the direction lies in the type: taking out 500 is
 * CASH_OUT with 500, not a negative CASH_IN.
 */
const booking = z.strictObject({
  type: z.enum(['CASH_IN', 'CASH_OUT']),
  amount: z.number().positive(),
  reason: z.string().min(1).optional(),
});

const movementView = ({ tenantId, sessionId, ...movement }: CashMovement) => movement;

const movementsOf = (state: State, till: Till): CashMovement[] =>
  rowsOf(state.cashMovements, till.tenantId).filter(({ sessionId }) => sessionId === till.id);

/** What was put into a till and taken out of it besides its sales. */
export function cashMoved(state: State, till: Till): { cashIn: Decimal; cashOut: Decimal } {
  // Decimal adds the stored texts exactly, where plain numbers would drift: 0.10 and 0.20 give
  // 0.30. A till without movements of the type gives zero.
  const sumOf = (type: CashMovement['type']) =>
    movementsOf(state, till)
      .filter((movement) => movement.type === type)
      .reduce((sum, { amount }) => sum.plus(amount), new Decimal(0));
  return { cashIn: sumOf('CASH_IN'), cashOut: sumOf('CASH_OUT') };
}

/**
 * The spread stands first, so the till alone decides the tenant and the session. Callers must make
 * sure beforehand that the till may take the movement.
 */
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
    // Filtering makes a new array, so reversing it to show the latest first leaves the stored
    // order alone. A session id of another business matches nothing and gives an empty page.
    const rows = rowsOf(service.state.cashMovements, tenant.id)
      .filter(({ sessionId }) => sessionId === c.req.param('id'))
      .reverse();
    const page = pageOf(c, rows);
    return c.json({ ...page, items: page.items.map(movementView) });
  });

  api.post('/pos-sessions/:id/cash-movements', async (c) => {
    const caller = c.get('caller');
    const { type, amount, reason = null } = await readBody(c, booking);
    const till = openTill(service, caller, c.req.param('id'), PERMISSIONS.POS_VIEW_ALL_SESSIONS);
    // Taking cash out can also go through with an approval, while putting cash in depends on the
    // caller's own permission.
    if (type === 'CASH_OUT') needOrApproval(service, c, PERMISSIONS.POS_CASH_OUT);
    else if (!mayDo(caller, PERMISSIONS.POS_CASH_IN)) {
      throw new Refusal(403, 'CASH_MOVEMENT_PERMISSION_DENIED', 'Sin permiso para ingresos.');
    }
    // Amounts are kept as text with two decimals, so 1500 becomes "1500.00".
    const movement = { type, amount: amount.toFixed(2), reason };
    return c.json(movementView(bookCashMovement(service, till, movement)), 201);
  });
};
