/*
 * Serves pickup displays that have no signed-in caller, so the display token in the query stands
 * in for a session. Each route resolves its screen through `shown` and then reads the state;
 * nothing here changes it. The customer board sorts whole orders into preparing and ready, while
 * the ready list goes line by line. displayRoomOf matches the same token to the realtime room in
 * which a display hears of changes.
 */
import type { KdsCustomerBoard, KdsPickupTicket } from '@/domain/kitchen/screens/types';
import { displayRoom } from '../engine/realtime';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { KdsScreenRow } from '../records/kitchen';
import type { Order } from '../records/sales';
import { findIn, type State } from '../state';
import { boardOf, linesFor, ordersAt, statusOfLine } from './kitchenLines';

export function displayRoomOf(state: State, token: string): string | undefined {
  const screen = findIn(state.kdsScreens, ({ displayToken }) => displayToken === token);
  // The room is named by the screen's id, not by the token, so it stays the same when
  // renewDisplayToken replaces the token.
  return screen?.isActive && !screen.deletedAt ? displayRoom(screen.id) : undefined;
}

function customerBoard(state: State, screen: KdsScreenRow): KdsCustomerBoard {
  const orders = ordersAt(state, screen).map((order) => ({
    order,
    readySince: readySince(state, screen, order),
  }));
  const ticket = ({ orderNumber }: Order, since: string): KdsPickupTicket => ({
    orderNumber,
    since,
  });
  return {
    preparing: orders.flatMap(({ order, readySince: ready }) =>
      ready ? [] : [ticket(order, order.createdAt)],
    ),
    ready: orders.flatMap(({ order, readySince: ready }) => (ready ? [ticket(order, ready)] : [])),
  };
}

/** When the last line became ready, once all are. */
function readySince(state: State, screen: KdsScreenRow, order: Order): string | null {
  const lines = linesFor(state, screen, order);
  // One line that isn't READY keeps the whole order under preparing. A line without a stored row
  // counts as PENDING here.
  if (lines.some(({ id }) => statusOfLine(state, id) !== 'READY')) return null;
  // These are ISO times, so sorting them as text puts the latest last: lines ready at 12:01 and
  // 12:05 give 12:05.
  const times = lines.map(({ id }) => state.kitchenLines.get(id)?.since ?? order.createdAt);
  return times.sort().at(-1) ?? null;
}

/** For pickup displays, which nobody is signed in to. */
export const kdsPublic: Flow = (api, service) => {
  const shown = (c: Request): KdsScreenRow => {
    const screen = service.state.kdsScreens.get(c.req.param('id') ?? '');
    const known = found(screen?.isActive && !screen.deletedAt ? screen : null, 'la pantalla');
    // The token is compared with the screen's current one, so a link from before a rotation gets
    // the 401.
    if (c.req.query('t') === known.displayToken) return known;
    throw new Refusal(401, 'UNAUTHORIZED', 'El enlace ya no sirve.');
  };

  api.get('/kds-public/screens/:id/branding', (c) => {
    const { tenantId, locationId } = shown(c);
    const { tenants, websites, branches } = service.state;
    const site = websites.get(tenantId);
    return c.json({
      businessName: site?.businessName ?? tenants.get(tenantId)?.name,
      branchName: branches.get(locationId ?? '')?.name,
      logoUrl: site?.logoUrl,
      accentColor: site?.accentColor,
    });
  });

  api.get('/kds-public/screens/:id/customer-board', (c) =>
    c.json(customerBoard(service.state, shown(c))),
  );

  // Goes by single lines: one that is READY is listed even while the rest of its order is still
  // cooking, when the customer board shows that order as preparing.
  api.get('/kds-public/screens/:id/ready', (c) =>
    c.json(boardOf(service.state, shown(c)).filter(({ kdsStatus }) => kdsStatus === 'READY')),
  );
};
