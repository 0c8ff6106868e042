/*
 * Brings the demo to the moment that the rights tests look at, by resetting it and then adding the
 * orders, the invitation and the draft that their pages need. The steps run one after another,
 * since each builds on the state left by those before.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { addQueue } from '#demo/seed/reservations';
import { roleId } from '#demo/seed/roles';
import type { Demo } from '#demo/startDemo';
import { startDeliveries } from '../../e2e/deliveries';
import { callsOf } from '../../e2e/sell';

export const FRIDAY_NOON = new Date('2026-05-08T12:00:00-04:00');

/** Lunch on a Friday, when everything that asks for a right is going on. */
export async function startLunch(demo: Demo) {
  demo.reset('busy-lunch', FRIDAY_NOON);
  addQueue(demo);
  const { id } = placeOnlineOrder(demo, {
    paymentStatus: 'PAID',
    items: [{ product: 'Barros Luco' }],
  });
  const send = await callsOf(demo, 'caja@boldo.test');
  await send(`online-orders/${id}/convert`);
  const { order } = await startDeliveries(demo);
  await order({ address: 'Merced 320', fee: 2000 });
  // Sent from the owner's account; the invitations page has a sheet that opens one.
  const invite = await callsOf(demo, 'duena@boldo.test');
  await invite('invitations', {
    email: 'nueva@boldo.test',
    roleId: roleId('Caja'),
    branchId: BRANCHES.center,
    expiresInHours: 72,
  });
  Object.assign([...demo.state.purchaseOrders.values()].at(-1) ?? {}, { status: 'DRAFT' });
}
