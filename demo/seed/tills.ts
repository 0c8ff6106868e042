import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { put } from '../state';
import { BRANCHES, CAFE, RESTAURANT } from './businesses';
import { memberId } from './people';

export const SAMPLE_TILL = idOf('till center');
export const CAFE_TILL = idOf('till cafe');

export function openSampleTills({ state, clock }: Service): void {
  const open = (id: string, tenantId: string, locationId: string, userId: string) =>
    put(state.tills, {
      id,
      tenantId,
      locationId,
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
  open(SAMPLE_TILL, RESTAURANT, BRANCHES.center, memberId('caja@boldo.test'));
  open(CAFE_TILL, CAFE, BRANCHES.cafe, memberId('duena@aliwen.test', CAFE));
}
