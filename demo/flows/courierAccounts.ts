/*
 * Settles accounts with a courier over the deliveries made and not yet settled. A preview adds up
 * the cash collected and the fees owed; settling computes the same preview, stamps those
 * deliveries and tries to book the fees as cash out of a till. The stamp settledAt links the
 * steps, since it keeps a delivery out of later previews.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { found } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Courier, DeliveryAssignment } from '../records/deliveries';
import type { Till } from '../records/sales';
import { rowsOf } from '../state';
import { bookCashMovement } from './cashMovements';

const settlement = z.strictObject({
  sessionId: z.string().optional(),
  notes: z.string().optional(),
});

/**
 * The net amount is what the courier hands over: 15000 collected against 2500 in fees gives
 * "12500.00". It turns negative when the fees are higher, so a paid-up order with the same fee
 * gives "-2500.00". An empty list gives zeros.
 */
export function previewOf(deliveries: DeliveryAssignment[]) {
  const sumOf = (key: 'cashCollected' | 'payout') =>
    deliveries.reduce((sum, delivery) => sum.plus(delivery[key]), new Decimal(0));
  const [cash, payout] = [sumOf('cashCollected'), sumOf('payout')];
  return {
    deliveries: deliveries.length,
    cashCollected: cash.toFixed(2),
    payoutOwed: payout.toFixed(2),
    netAmount: cash.minus(payout).toFixed(2),
  };
}

/**
 * Only finished trips count. One that is still under way, failed or cancelled brings in neither
 * cash nor fee.
 */
export const openDeliveriesOf = ({ state }: Service, tenantId: string, courierId: string) =>
  rowsOf(state.deliveries, tenantId).filter(
    (one) => one.courierId === courierId && one.status === 'DELIVERED' && !one.settledAt,
  );

/** What couriers collected at the door against what they get for the trips. */
export const courierAccounts: Flow = (api, service) => {
  const courierNamed = (c: Request) => {
    need(c.get('caller'), 'DELIVERY_ASSIGN');
    const courier = service.state.couriers.get(c.req.param('id') ?? '');
    return found(courier?.tenantId === c.get('caller').tenant.id ? courier : null, 'el repartidor');
  };
  const openDeliveries = ({ id, tenantId }: Courier) => openDeliveriesOf(service, tenantId, id);
  const payOut = (till: Till | undefined, { name }: Courier, amount: string) => {
    // The amount is text, and "0.00" would count as true, so it is turned into a number first.
    // With nothing owed no movement is booked.
    if (!Number(amount)) return { required: false, recorded: false, reason: null };
    // A missing till fails this test just like a closed one, and the answer then says that a
    // payout is due but not recorded.
    if (till?.status !== 'OPEN') {
      return { required: true, recorded: false, reason: 'No hay una caja abierta.' };
    }
    const reason = `Pago a repartidor: ${name}`;
    bookCashMovement(service, till, { type: 'CASH_OUT', amount, reason });
    return { required: true, recorded: true, reason: null };
  };

  api.get('/delivery-assignments/couriers/:id/settlement-preview', (c) =>
    c.json(previewOf(openDeliveries(courierNamed(c)))),
  );

  api.post('/delivery-assignments/couriers/:id/settle', async (c) => {
    const { sessionId = '' } = await readBody(c, settlement);
    const courier = courierNamed(c);
    // The list is taken once and used for both the sums and the stamps. Asking again after the
    // loop would find nothing left to settle.
    const deliveries = openDeliveries(courier);
    const preview = previewOf(deliveries);
    for (const delivery of deliveries) delivery.settledAt = service.clock.iso();
    const till = service.state.tills.get(sessionId);
    const isOwn = till?.tenantId === c.get('caller').tenant.id;
    // A till of another business is treated as no till. The full fees are booked, not the net
    // amount, so the cash collected does not appear in this movement.
    const payout = payOut(isOwn ? till : undefined, courier, preview.payoutOwed);
    return c.json({ preview, payout });
  });
};
