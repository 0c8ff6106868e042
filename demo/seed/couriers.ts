/*
 * Seeds three couriers at the restaurant's central branch and two finished trips that are still
 * open for settlement. The couriers differ in vehicle, status and whether they are also a member
 * of staff. Both trips hang on the first courier through the id computed from the name.
 */
import { idOf } from '../engine/ids';
import type { Courier } from '../records/deliveries';
import { put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { memberId } from './people';

export const courierId = (name: string) => idOf(`courier ${name}`);

export function addCouriers(state: State): void {
  // The special fields are spread last so that they win over the defaults: no member, no vehicle,
  // AVAILABLE.
  const add = (name: string, email: string, special: Partial<Courier> = {}) =>
    put(state.couriers, {
      id: courierId(name),
      tenantId: RESTAURANT,
      branchId: BRANCHES.center,
      memberId: null,
      name,
      email,
      vehicleType: null,
      status: 'AVAILABLE',
      ...special,
    });
  add('Pedro Catalán', 'pedro@boldo.test', { vehicleType: 'Moto' });
  // The waiter also delivers, by bicycle.
  add('Javiera Muñoz', 'garzon@boldo.test', {
    vehicleType: 'Bicicleta',
    memberId: memberId('garzon@boldo.test'),
  });
  add('Rosa Inostroza', 'rosa@boldo.test', { status: 'OFFLINE' });

  // Old trips, which nobody has settled yet.
  for (const [trip, cashCollected] of [
    ['first', '18500.00'],
    ['second', '0.00'],
  ] as const) {
    // One trip brought in cash and the other none, but each has a payout of 2500.00, so a
    // settlement meets both cases.
    put(state.deliveries, {
      id: idOf(`delivery ${trip}`),
      tenantId: RESTAURANT,
      branchId: BRANCHES.center,
      posOrderId: idOf(`delivered order ${trip}`),
      courierId: courierId('Pedro Catalán'),
      status: 'DELIVERED',
      assignedAt: '2025-11-03T16:05:00.000Z',
      cashCollected,
      payout: '2500.00',
      settledAt: null,
    });
  }
}
