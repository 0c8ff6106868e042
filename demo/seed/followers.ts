/*
 * Puts sample followers of the restaurant into the state, dated back from the service's clock so
 * that they stay recent whenever the demo runs. The id joins email and branch, so one customer can
 * follow the Centro branch and also, with a null branch, the business as a whole.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { customerId } from './customers';

const DAY_MS = 86_400_000;

/** `daysAgo` at the branch, and since when they follow the business. */
const FOLLOWERS: [email: string, daysAgo: number, branchId: string | null][] = [
  ['tomas.lagos@correo.test', 2, BRANCHES.center],
  ['maria.fernanda@correo.test', 9, BRANCHES.center],
  ['oficina@aliwen.test', 30, BRANCHES.center],
  ['sofia.henriquez@correo.test', 1, null],
  ['tomas.lagos@correo.test', 2, null],
];

export function addFollowers({ state, clock }: Service): void {
  for (const [email, daysAgo, branchId] of FOLLOWERS) {
    // Two days back, for example, is 172,800,000 milliseconds before the clock's now.
    put(state.followers, {
      id: idOf(`follower ${email} ${branchId}`),
      tenantId: RESTAURANT,
      customerId: customerId(email),
      branchId,
      since: new Date(clock.now().getTime() - daysAgo * DAY_MS).toISOString(),
    });
  }
}
