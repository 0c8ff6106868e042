import type { Role } from '../roles/role';

/** Lets one person join the business by a short code. */
export type TeamInvitation = {
  id: string;
  email: string;
  roleId: string;
  /** Where a role of scope "BRANCH" will be held. */
  branchId?: string | null;
  /** What the invited person types: 8 capital letters and digits. */
  shortCode: string;
  /** Counts before the dates. */
  status?: string | null;
  expiresAt: string;
  acceptedAt: string | null;
  revokedAt?: string | null;
};

export type InvitationInput = Pick<TeamInvitation, 'email' | 'roleId'> & {
  /** For a role of scope "BRANCH", and only for it. */
  branchId?: string;
  expiresInHours: number;
};

const DAY_HOURS = 24;

export const expiresInHoursFromDays = (days: number) => Math.max(1, days) * DAY_HOURS;

export const roleNeedsBranch = (role: Pick<Role, 'scope'> | null | undefined) =>
  role?.scope === 'BRANCH';

/** Without the platform operator's role, which no business gives. */
export const branchScopedRoles = (roles: readonly Role[]) =>
  roles.filter(
    ({ isSystem, scope, name }) => !isSystem || scope === 'BRANCH' || name !== 'SUPER_ADMIN',
  );

type Draft = {
  email: string;
  roleId: string;
  branchId?: string | null;
  needsBranch: boolean;
  /** A courier comes without a role, and so without a branch. */
  asRider?: boolean;
};

export const canSubmitInvitationForm = ({
  email,
  roleId,
  asRider = false,
}: Pick<Draft, 'email' | 'roleId' | 'asRider'>) =>
  email.trim() !== '' && (asRider || roleId !== '');

export const isMissingRequiredBranch = ({
  asRider = false,
  needsBranch,
  branchId,
}: Pick<Draft, 'asRider' | 'needsBranch' | 'branchId'>) => !asRider && needsBranch && !branchId;
