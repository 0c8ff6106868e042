/*
 * Reports how far a branch is configured and records when its set-up was finished. Both routes
 * resolve the branch from the path, demand the right to edit its settings and answer with the same
 * status. That status is computed afresh from the current records on each call; only the moment of
 * completion is stored.
 */
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { BranchSetupStatus } from '@/domain/branches/setup/branchSetupSteps';
import type { Flow } from '../engine/service';
import { type Branch, rowsOf, type State } from '../state';
import { branchInPath } from './branches';
import { defaultTaxRate } from './defaultTaxRate';
import { branchMethodOf } from './paymentMethods';

function statusOf(state: State, branch: Branch): BranchSetupStatus {
  const { settings } = branch;
  // Holds one entry for each active, undeleted method of the business: the branch's own row for
  // it, or nothing when the branch has none. The gaps stay in the list because the counts below
  // read them differently.
  const tenders = rowsOf(state.paymentMethods, branch.tenantId)
    .filter(({ isActive, deletedAt }) => isActive && !deletedAt)
    .map(({ id }) => branchMethodOf(state, branch.id, id));
  // A method without a row at this branch counts as accepted, since its missing flag falls back to
  // true, but not as online. Given one method without a row, one disabled and not offered online,
  // and one enabled for takeaway, acceptedAtBranch is 2 and onlineEnabled is 1.
  return {
    branchId: branch.id,
    branchName: branch.name,
    setupCompletedAt: branch.setupCompletedAt,
    location: {
      hasAddress: Boolean(branch.address),
      hasOpeningHours: Boolean(branch.openingHoursJson),
    },
    identity: { hasTicketHeader: Boolean(settings.ticketHeaderText) },
    tax: { hasDefaultRate: defaultTaxRate(state, branch.tenantId) !== null },
    payments: {
      acceptedAtBranch: tenders.filter((tender) => tender?.isEnabled ?? true).length,
      onlineEnabled: tenders.filter(
        (tender) => tender?.availableForTakeaway || tender?.availableForDelivery,
      ).length,
    },
    online: { acceptsOrders: Boolean(settings.acceptsOnlineOrders) },
    printing: {
      printerCount: rowsOf(state.printers, branch.tenantId).filter(
        ({ branchId, deletedAt }) => branchId === branch.id && !deletedAt,
      ).length,
    },
  };
}

/** How far the set-up of a branch has come. */
export const branchSetup: Flow = (api, service) => {
  api.get('/onboarding/branches/:id/setup-status', (c) =>
    c.json(statusOf(service.state, branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT))),
  );

  api.post('/onboarding/branches/:id/setup-complete', (c) => {
    const branch = branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT);
    // Only the first call sets the time. Repeating the request keeps it and just answers with the
    // current status.
    branch.setupCompletedAt ??= service.clock.iso();
    return c.json(statusOf(service.state, branch));
  });
};
