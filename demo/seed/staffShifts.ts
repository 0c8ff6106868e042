/*
 * Writes five shifts at the Centro branch, three finished and two still running. All times are
 * hours relative to the service's clock.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import type { StaffShift } from '../records/staffShifts';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { memberId } from './people';

const HOUR_MS = 60 * 60_000;

/** The waiter and the cook are at work since two hours ago; yesterday the cashier was, too. */
export function addStaffShifts({ state, clock }: Service): void {
  const start = clock.now().getTime();
  // Negative hours lie in the past and fractions count: -2.25 is two hours and a quarter ago.
  const at = (hours: number) => new Date(start + hours * HOUR_MS).toISOString();
  // A null end means still at work and gives ACTIVE. The start is part of the id, since one person
  // has several shifts.
  const add = (email: string, from: number, to: number | null, special?: Partial<StaffShift>) =>
    put(state.staffShifts, {
      id: idOf(`shift ${email} ${from}`),
      tenantId: RESTAURANT,
      userId: memberId(email),
      locationId: BRANCHES.center,
      status: to === null ? 'ACTIVE' : 'CLOSED',
      clockedInAt: at(from),
      clockedOutAt: to === null ? null : at(to),
      breaks: [],
      ...special,
    });
  add('garzon@boldo.test', -26, -18);
  // A shift of 8.25 hours; the break of one hour has to lie within it.
  add('caja@boldo.test', -25.5, -17.25, {
    breaks: [{ id: idOf('break of the cashier'), type: 'PAID', startAt: at(-22), endAt: at(-21) }],
  });
  // Replaces the CLOSED that the given end would yield.
  add('cocina@boldo.test', -50, -41, { status: 'ADJUSTED' });
  add('cocina@boldo.test', -2.25, null);
  add('garzon@boldo.test', -2, null);
}
