import type { PermissionKey } from '@/core/permissions/permissionKeys';

export type Role = {
  id: string;
  tenantId: string;
  name: string;
  description: string | null;
  /** Held in the whole business, or branch by branch. */
  scope: 'TENANT' | 'BRANCH';
  isSystem: boolean;
  hierarchyLevel: number;
  colorHex: string | null;
  permissions: PermissionKey[];
  deletedAt: string | null;
};

export type RoleAssignment = {
  id: string;
  memberId: string;
  roleId: string;
  /** Null: in the whole business. */
  branchId: string | null;
  isPrimary: boolean;
};

/** One permission given to or taken from a member, whatever the roles say. */
export type PermissionOverride = {
  id: string;
  memberId: string;
  permission: PermissionKey;
  granted: boolean;
  /** Null: in every branch. */
  branchId: string | null;
  reason: string | null;
  expiresAt: string | null;
};

/** Wrong PINs typed in the name of one person. */
export type PinAttempts = { id: string; failed: number; lockedUntil: string | null };
