/*
 * Opens the tills that are in use when the demo starts, one for the restaurant and one for the
 * café. Both go through openTill, which other seeds can call for more branches. The two ids are
 * constants, so that later steps find these tills in the state without searching.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { put } from '../state';
import { BRANCHES, CAFE, RESTAURANT } from './businesses';
import { memberId } from './people';

export const SAMPLE_TILL = idOf('till center');
export const CAFE_TILL = idOf('till cafe');

type NewTill = { id: string; tenantId: string; locationId: string; userId: string };

/** With the float that the morning begins with. */
export function openTill({ state, clock }: Service, { userId, ...till }: NewTill): void {
  // Whoever holds the till also counts as its opener. The count, the difference and the closing
  // time stay null for as long as it is open.
  put(state.tills, {
    ...till,
    userId,
    openedBy: userId,
    status: 'OPEN',
    openedAt: clock.iso(),
    closedAt: null,
    openingFloat: '50000.00',
    countedCash: null,
    difference: null,
    closingNotes: null,
  });
}

export function openSampleTills(service: Service): void {
  openTill(service, {
    id: SAMPLE_TILL,
    tenantId: RESTAURANT,
    locationId: BRANCHES.center,
    userId: memberId('caja@boldo.test'),
  });
  openTill(service, {
    id: CAFE_TILL,
    tenantId: CAFE,
    locationId: BRANCHES.cafe,
    userId: memberId('duena@aliwen.test', CAFE),
  });
}
