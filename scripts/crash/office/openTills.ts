/*
 * Gives the seller and the manager an open till each, copied from the sample till, and leaves
 * alone whoever already has one. So it can run again after the office's change, when one may be
 * closed.
 */
import type { Till } from '#demo/records/sales';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { findIn, put } from '#demo/state';
import { BOLDO } from '../sampleSales';
import { MANAGER, SELLER } from './people';

/** Every cashier has a till of their own, and opens the next one when it was closed. */
export function openTills({ state }: Demo) {
  const branch = state.branches.get(BOLDO.locationId);
  const sample = state.tills.get(SAMPLE_TILL);
  if (!branch || !sample) throw new Error('The sample till is missing');
  branch.settings.allowMultipleOpenSessions = true;
  for (const userId of [SELLER, MANAGER].map((email) => memberId(email))) {
    const isOpen = (till: Till) => till.userId === userId && till.status === 'OPEN';
    // Counted anew for each person, so that two tills opened in one call differ in id.
    const id = `till ${state.tills.size}`;
    if (!findIn(state.tills, isOpen)) {
      put(state.tills, { ...sample, id, userId, status: 'OPEN', closedAt: null });
    }
  }
}
