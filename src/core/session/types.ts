import type { GrantMap } from '@/core/permissions/permissionKeys';

/** Stock per branch, or one stock for the whole business. */
type InventoryMode = 'DISTRIBUTED' | 'CENTRALIZED';

/** Whether prices include IVA or it is added on top. */
export type TaxMode = 'INCLUSIVE' | 'EXCLUSIVE';

/** A person of the business, as the server sends it. */
export type User = {
  id: string;
  tenantId: string;
  email: string;
  firstName: string;
  lastName: string;
  name?: string | null;
  phone?: string | null;
  /** "SUPER_ADMIN" is the platform's own operator; the server may send kinds unknown to this app. */
  userType: string;
  isActive: boolean;
  hasPassword: boolean;
  avatarUrl?: string | null;
  primaryRoleName?: string | null;
  roleCount?: number | null;
  createdAt: string;
};

export type CurrentUser = {
  /** Null while nobody is signed in. */
  user: User | null;
  permissions: GrantMap;
  activeBranchId: string | null;
  /** Null until a sign-in provides it. */
  inventoryMode: InventoryMode | null;
  purchaseOrderApprovalRequired: boolean;
  /** IVA in percent. 0 hides the tax lines. */
  taxRate: number;
  taxMode: TaxMode;
  /** By branch id. A branch without an entry follows `taxMode`. */
  branchTaxModes: Readonly<Record<string, TaxMode>>;
  /** The IANA name of the zone in which dates are shown. */
  timeZone: string;
};

/** What a sign-in says about the business. Whatever is missing takes its default. */
export type BusinessSettings = {
  [Setting in keyof Omit<CurrentUser, 'user' | 'permissions' | 'activeBranchId'>]?:
    | CurrentUser[Setting]
    | null;
} & { features?: unknown };

/** The answer to a sign-in to a business and to a refresh of its tokens. */
export type BusinessSession = BusinessSettings & {
  accessToken: string;
  refreshToken: string;
  user: User;
  effectivePermissions: GrantMap;
};
