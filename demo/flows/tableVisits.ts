/*
 * Keeps the account of a party at a table, from its first order until everything is paid. The
 * visit stored on the table holds just its start, whether it is closing and a count of
 * transitions; rounds, status and version are worked out from the orders at each look. That look
 * also ends a closing visit with nothing left open, so even reading may change the table. Closing
 * and reopening go through one function that guards against stale versions and payments under way.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { recordAsked } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { DiningTable, TableVisit } from '../records/sales';
import { BRANCHES } from '../seed/businesses';
import { rowsOf, type State } from '../state';
import { isOpen, openOrdersAt, tablesJoinedTo } from './orderBook';

const transition = z.strictObject({ expectedVersion: z.int() });

/** The branch at the beach keeps none. */
const keepsVisits = ({ locationId }: DiningTable) => locationId !== BRANCHES.beach;

/** A guest orders through the table's QR: the first order begins a visit. */
export function orderInVisit(state: State, table: DiningTable, orderedAt: string): void {
  if (!keepsVisits(table)) return;
  const visited = tablesJoinedTo(state, table.id).filter(({ managedVisit }) => managedVisit);
  // Looking at a visit may end it: one that was closing and is fully paid becomes null here, so it
  // does not block the new order. The filter above is needed because visitAt refuses a table
  // without a visit.
  if (visited.some((one) => visitAt(state, one)?.account.status === 'CLOSING')) {
    throw new Refusal(409, 'TABLE_ACCOUNT_CLOSING', 'La cuenta de la mesa se está cobrando.');
  }
  // Later orders join the visit that is running and leave its start as it is.
  table.managedVisit ??= { startedAt: orderedAt, isClosing: false, transitions: 0 };
}

function ordersOf(state: State, { id, tenantId }: DiningTable, { startedAt }: TableVisit) {
  const isOfVisit = (order: { tableId: string | null; createdAt: string }) =>
    order.tableId === id && order.createdAt >= startedAt;
  const waiting = rowsOf(state.onlineOrders, tenantId)
    .filter(isOfVisit)
    .filter((order) => order.status !== 'CANCELLED' && !order.convertedToPosOrderId);
  const taken = rowsOf(state.orders, tenantId)
    .filter(isOfVisit)
    .filter(({ status }) => status !== 'CANCELLED' && status !== 'VOIDED');
  return { waiting, taken };
}

/** The table's visit as it is now. One whose account was closed ends with its last payment. */
export function visitAt(state: State, table: DiningTable) {
  const visit = found(table.managedVisit, 'la visita de la mesa');
  const { waiting, taken } = ordersOf(state, table, visit);
  // Open orders at the table that are not among the visit's own, such as those from before it
  // began. They hold the visit open as well.
  const legacy = openOrdersAt(state, table.id).filter((order) => !taken.includes(order));
  const isPending = waiting.length + legacy.length > 0 || taken.some(isOpen);
  if (visit.isClosing && !isPending) {
    table.managedVisit = null;
    return null;
  }
  const rounds = [...waiting, ...taken].map(({ id, status }) => ({ id, status }));
  const isPaying = taken.some(({ payments }) =>
    payments.some(({ status }) => status === 'PENDING'),
  );
  return {
    account: {
      status: visit.isClosing ? 'CLOSING' : 'OPEN',
      settlementInProgress: isPaying,
      // Another round makes another account, too.
      version: visit.transitions + rounds.length,
    },
    rounds,
    legacyOpenOrders: legacy.length,
  };
}

/** The account of the party at a table. */
export const tableVisits: Flow = (api, service) => {
  function visitOf(c: Request) {
    need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    const known = recordAsked(c, service.state.tables.get(c.req.param('id') ?? ''), 'la mesa');
    const table = found(known.deletedAt ? null : known, 'la mesa');
    if (!keepsVisits(table)) {
      throw new Refusal(409, 'TABLE_ACCOUNTS_DISABLED', 'La sucursal no lleva cuentas de mesa.');
    }
    // A visit that ends during this very look gives null, and is refused as not found.
    return { table, visit: found(visitAt(service.state, table), 'la visita de la mesa') };
  }
  async function change(c: Request, isClosing: boolean) {
    // The body is awaited before the visit is read, so nothing can come between checking the
    // version and changing the visit.
    const { expectedVersion } = await readBody(c, transition);
    const { table, visit } = visitOf(c);
    if (visit.account.version !== expectedVersion) {
      throw new Refusal(409, 'TABLE_ACCOUNT_VERSION_CONFLICT', 'La cuenta de la mesa cambió.');
    }
    if (visit.account.settlementInProgress) {
      throw new Refusal(409, 'TABLE_ACCOUNT_SETTLING', 'La cuenta de la mesa se está cobrando.');
    }
    const { managedVisit } = table;
    if (managedVisit) {
      managedVisit.isClosing = isClosing;
      managedVisit.transitions += 1;
    }
    // Closing an account with nothing left to pay ends the visit at once, and the answer then has
    // a null account.
    return c.json(visitAt(service.state, table) ?? { account: null });
  }

  api.get('/dining-tables/:id/account', (c) => c.json(visitOf(c).visit));
  api.post('/dining-tables/:id/account/close', (c) => change(c, true));
  api.post('/dining-tables/:id/account/reopen', (c) => change(c, false));
};
