import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { BranchSetupStatus } from '@/domain/branches/setup/branchSetupSteps';
import type { Flow } from '../engine/service';
import { type Branch, rowsOf, type State } from '../state';
import { branchInPath } from './branches';

function statusOf(state: State, branch: Branch): BranchSetupStatus {
  const { settings } = branch;
  const hasDefaultRate = rowsOf(state.taxRates, branch.tenantId).some(
    ({ isDefault, isActive, deletedAt }) => isDefault && isActive && !deletedAt,
  );
  const tenders = rowsOf(state.paymentMethods, branch.tenantId).filter(
    ({ isActive, deletedAt }) => isActive && !deletedAt,
  );
  const isOnline = ({ type }: { type: string }) => ['ONLINE', 'TRANSFER'].includes(type);
  return {
    branchId: branch.id,
    branchName: branch.name,
    setupCompletedAt: branch.setupCompletedAt,
    location: {
      hasAddress: Boolean(branch.address),
      hasOpeningHours: Boolean(branch.openingHoursJson),
    },
    identity: { hasTicketHeader: Boolean(settings.ticketHeaderText) },
    tax: { hasDefaultRate },
    payments: {
      acceptedAtBranch: tenders.filter(({ type }) => type !== 'ONLINE').length,
      onlineEnabled: tenders.filter(isOnline).length,
    },
    online: { acceptsOrders: Boolean(settings.acceptsOnlineOrders) },
    // No printer is registered with this service.
    printing: { printerCount: 0 },
  };
}

/** How far the set-up of a branch has come. */
export const branchSetup: Flow = (api, service) => {
  api.get('/onboarding/branches/:id/setup-status', (c) =>
    c.json(statusOf(service.state, branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT))),
  );

  api.post('/onboarding/branches/:id/setup-complete', (c) => {
    const branch = branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT);
    branch.setupCompletedAt ??= service.clock.iso();
    return c.json(statusOf(service.state, branch));
  });
};
