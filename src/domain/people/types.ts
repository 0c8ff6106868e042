/** A role that a person holds, in one branch or in the whole business. */
export type UserRoleAssignment = {
  id: string;
  roleId: string;
  branchId?: string | null;
  isPrimary?: boolean | null;
};

/** One permission given to or taken from a person, whatever the roles say. */
export type PermissionOverride = {
  id: string;
  permissionId: string;
  granted: boolean;
  /** Absent: in every branch. */
  branchId?: string | null;
  reason?: string | null;
  /** Absent: for good. */
  expiresAt?: string | null;
};
