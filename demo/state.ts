/*
 * Holds all data of the demo service in memory, as one table for each kind of record, with small
 * helpers to store and find rows. Records refer to each other by id only, and nothing here checks
 * that the other record exists. Tables hand out the records themselves, so a change to a found
 * record is a change to the state. `emptyState` makes the bare tables, which a reset then fills
 * for the chosen situation.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { BranchSettings } from '@/domain/branches/types';
import { OwnedRows } from './engine/OwnedRows';
import type { ApiKey } from './records/apiKeys';
import type { AuditLog } from './records/auditLogs';
import type { BranchStore } from './records/branchStores';
import type { CashMovement } from './records/cashMovements';
import type {
  BranchPaymentMethod,
  BranchPrice,
  BundleItem,
  BundleItemGroup,
  Category,
  CreditPool,
  ModeRule,
  ModifierAssignment,
  ModifierGroup,
  ModifierOption,
  OptionRecipe,
  PaymentMethod,
  PoolVariantRule,
  Product,
  Variant,
  VariantRule,
} from './records/catalog';
import type { Customer } from './records/customers';
import type { Courier, DeliveryAssignment, DeliveryConfig } from './records/deliveries';
import type { Follower } from './records/followers';
import type { GiftCard } from './records/giftCards';
import type { KdsScreenRow, KitchenLine } from './records/kitchen';
import type { LoyaltyAccount, LoyaltyProgram, LoyaltyTransaction } from './records/loyalty';
import type { MediaFile } from './records/media';
import type { Menu, MenuPlan } from './records/menus';
import type { OpeningCount } from './records/openingCounts';
import type { PermissionOverride, PinAttempts, Role, RoleAssignment } from './records/people';
import type { PrinterRow, PrintJobRow, PushDevice } from './records/printing';
import type { Promotion, PromotionCode } from './records/promotions';
import type { PurchaseOrder } from './records/purchases';
import type { QrPoint } from './records/qrPoints';
import type { Reservation, ReservationSettings, WaitlistEntry } from './records/reservations';
import type { StoreReview } from './records/reviews';
import type {
  DiningTable,
  OnlineOrder,
  Order,
  OrderSplit,
  Refund,
  ServiceCall,
  Till,
} from './records/sales';
import type { StaffShift } from './records/staffShifts';
import type {
  BranchStock,
  DemandAlert,
  ForecastDay,
  InventoryItem,
  ProductionRecipe,
  ProductSupplier,
  RecipeLine,
  StockMovement,
  Supplier,
} from './records/stock';
import type { PresetVersion } from './records/storefrontPresets';
import type { TaxDocument } from './records/taxDocuments';
import type { TaxRate } from './records/taxRates';
import type { Website } from './records/website';

/**
 * Keyed by the record's id where `put` fills it. A map keeps the order of insertion, and that is
 * the order in which the helpers go through it.
 */
export type Table<T> = Map<string, T>;

/** One person with an e-mail and a password, who may work in several businesses. */
export type Account = {
  /**
   * Names the person across businesses. Within one business the person is known by the id of a
   * `Member` instead.
   */
  id: string;
  email: string;
  /** Null for people who came with Google and never set one. */
  password: string | null;
  firstName: string;
  lastName: string;
  phone: string | null;
  emailVerified: boolean;
  /**
   * Belongs to the person and is separate from the flag of the same name on `Member`, which one
   * business sets for itself.
   */
  secondFactor: boolean;
  platformAdmin: boolean;
  failedAttempts: number;
  lockedUntil: string | null;
};

export type Tenant = {
  id: string;
  name: string;
  inventoryMode: 'DISTRIBUTED' | 'CENTRALIZED';
  purchaseOrderApprovalRequired: boolean;
  /**
   * "INCLUSIVE" means that the tax is already within the price: at 19 percent, 7000 holds 7000 −
   * 7000 / 1.19 = 1117.65 of it.
   */
  taxMode: 'INCLUSIVE' | 'EXCLUSIVE';
  timeZone: string;
  features: string[];
};

/** An account's place in one business. */
export type Member = {
  /**
   * Differs from the account's id. Someone who works in two businesses has one account and two
   * members, each with its own branches, PIN and active flag.
   */
  id: string;
  tenantId: string;
  accountId: string;
  userType: string;
  /** Null: every branch. */
  branchIds: string[] | null;
  isActive: boolean;
  /** This business asks for a second factor of its own. */
  secondFactor: boolean;
  /**
   * Text, because a number would lose leading zeros: 0123 would become 123.
   */
  pin: string | null;
  createdAt: string;
};

export type SignIn = {
  id: string;
  /**
   * Says which table `ownerId` points to, accounts or members. An id looked up in the wrong one
   * finds nothing, so check this first.
   */
  kind: 'account' | 'business';
  /** The account, or the member of a business. */
  ownerId: string;
  /** The sign-in to the person's account from which a business was entered. */
  enteredFrom: string | null;
  /**
   * Changes with each refresh. If A is sent and the answer is lost, A can be sent again and brings
   * a new token. Once that new one has been used, A is refused.
   */
  refreshToken: string;
  /** Still good until its successor is used: the answer that carried that one may have been lost. */
  previousRefreshToken: string | null;
  createdAt: string;
  userAgent: string | null;
  deviceId: string | null;
  ipAddress: string | null;
};

/** A sign-in that waits for a code or for the choice of a business. */
export type Challenge = {
  id: string;
  /**
   * Says what the sign-in still waits for, so it has more values than the `kind` of a finished
   * `SignIn`.
   */
  kind: 'account' | 'business' | 'workspace' | 'email';
  ownerId: string;
  /**
   * Takes its type from `SignIn`, so the two can't drift apart.
   */
  enteredFrom: SignIn['enteredFrom'];
};

export type Invitation = {
  id: string;
  tenantId: string;
  token: string;
  shortCode: string;
  /** Null: whoever has the code may use it. */
  email: string | null;
  /** What the person will be, and for a role of scope "BRANCH" where. */
  roleId: string;
  branchId: string | null;
  /**
   * There is no status field. Whether an invitation is still open follows from three fields
   * together: neither accepted nor revoked, and not yet expired by the service's clock.
   */
  expiresAt: string;
  acceptedAt: string | null;
  revokedAt: string | null;
};

export type Branch = {
  id: string;
  tenantId: string;
  name: string;
  /**
   * Fields with a question mark may be missing altogether, while those typed with null must be
   * present. The difference shows in JSON, which drops undefined values and keeps null.
   */
  code?: string;
  address?: string;
  city?: string;
  region?: string;
  country: 'CL' | 'BO';
  phone?: string;
  email?: string;
  timeZone: string;
  /**
   * Nothing is promised about its shape, so code that reads it has to check it first.
   */
  openingHoursJson: unknown;
  slug?: string;
  storefrontEnabled: boolean;
  isActive: boolean;
  isOpen: boolean;
  /**
   * Each branch has settings of its own. When stock is deducted, for example, can differ between
   * two branches of one business.
   */
  settings: BranchSettings;
  setupCompletedAt: string | null;
  /**
   * A date here marks a row that is still in the table. `rowsOf` doesn't look at it, so callers
   * that want only present branches must filter for themselves.
   */
  deletedAt: string | null;
};

/** What a business changed of its own receipts. Its id is the business's. */
export type TenantSettings = {
  /**
   * With the business's id as key there is at most one row for each business, found directly by
   * that id. Having no `tenantId`, this table can't be given to `rowsOf`.
   */
  id: string;
  receiptHeader: string | null;
  receiptFooter: string | null;
  receiptLogoUrl: string | null;
  qrSheetLayout: unknown;
};

/** One action that a colleague approved by PIN, good for one request of one person. */
export type Approval = {
  id: string;
  /**
   * The person who may use the approval, whereas `approverId` is the colleague who gave it.
   */
  memberId: string;
  approverId: string;
  branchId: string | null;
  /**
   * Bound to the known permission keys, so a misspelt action fails to compile.
   */
  action: PermissionKey;
  expiresAt: string;
};

/**
 * Has no id, which is why mails are kept in a list and not in a table.
 */
export type Mail = { to: string; subject: string; text: string };

/**
 * A new table has to be added both here and in `emptyState`, and the compiler complains if the
 * second is forgotten.
 */
export type State = {
  accounts: Table<Account>;
  tenants: Table<Tenant>;
  members: Table<Member>;
  roles: Table<Role>;
  roleAssignments: Table<RoleAssignment>;
  permissionOverrides: Table<PermissionOverride>;
  pinAttempts: Table<PinAttempts>;
  staffShifts: Table<StaffShift>;
  signIns: Table<SignIn>;
  challenges: Table<Challenge>;
  invitations: Table<Invitation>;
  branches: Table<Branch>;
  tenantSettings: Table<TenantSettings>;
  auditLogs: Table<AuditLog>;
  apiKeys: Table<ApiKey>;
  categories: Table<Category>;
  products: Table<Product>;
  /**
   * `OwnedRows` is used for rows that belong to a parent, such as the variants of a product. The
   * function given to it in `emptyState` tells whose each row is.
   */
  variants: OwnedRows<Variant>;
  modifierGroups: Table<ModifierGroup>;
  modifierAssignments: OwnedRows<ModifierAssignment>;
  creditPools: Table<CreditPool>;
  /**
   * Owned by the variant and not by the product or the branch, so a price is reached through the
   * variant it is for.
   */
  branchPrices: OwnedRows<BranchPrice>;
  bundleItems: Table<BundleItem>;
  bundleItemGroups: Table<BundleItemGroup>;
  modifierOptions: OwnedRows<ModifierOption>;
  optionRecipes: Table<OptionRecipe>;
  modeRules: Table<ModeRule>;
  variantRules: Table<VariantRule>;
  poolVariantRules: Table<PoolVariantRule>;
  paymentMethods: Table<PaymentMethod>;
  branchPaymentMethods: Table<BranchPaymentMethod>;
  tables: Table<DiningTable>;
  tills: Table<Till>;
  orders: Table<Order>;
  orderSplits: Table<OrderSplit>;
  taxDocuments: Table<TaxDocument>;
  refunds: Table<Refund>;
  onlineOrders: Table<OnlineOrder>;
  serviceCalls: Table<ServiceCall>;
  approvals: Table<Approval>;
  mediaFiles: Table<MediaFile>;
  giftCards: Table<GiftCard>;
  loyaltyPrograms: Table<LoyaltyProgram>;
  loyaltyAccounts: Table<LoyaltyAccount>;
  loyaltyTransactions: Table<LoyaltyTransaction>;
  cashMovements: Table<CashMovement>;
  customers: Table<Customer>;
  couriers: Table<Courier>;
  deliveries: Table<DeliveryAssignment>;
  deliveryConfigs: Table<DeliveryConfig>;
  websites: Table<Website>;
  branchStores: Table<BranchStore>;
  storefrontPresets: Table<PresetVersion>;
  followers: Table<Follower>;
  qrPoints: Table<QrPoint>;
  reservations: Table<Reservation>;
  reservationSettings: Table<ReservationSettings>;
  waitlist: Table<WaitlistEntry>;
  inventoryItems: Table<InventoryItem>;
  stockMovements: Table<StockMovement>;
  /**
   * One row is the shelf of one variant at one branch. To find it, compare both ids, as neither
   * alone is enough.
   */
  branchStock: Table<BranchStock>;
  openingCounts: Table<OpeningCount>;
  /**
   * Owned by the variant, so two sizes of a product can use up different amounts.
   */
  recipeLines: OwnedRows<RecipeLine>;
  productionRecipes: Table<ProductionRecipe>;
  forecastDays: Table<ForecastDay>;
  demandAlerts: Table<DemandAlert>;
  reviews: Table<StoreReview>;
  suppliers: Table<Supplier>;
  productSuppliers: Table<ProductSupplier>;
  purchaseOrders: Table<PurchaseOrder>;
  menus: Table<Menu>;
  menuPlans: Table<MenuPlan>;
  promotions: Table<Promotion>;
  promotionCodes: Table<PromotionCode>;
  taxRates: Table<TaxRate>;
  printers: Table<PrinterRow>;
  printJobs: Table<PrintJobRow>;
  pushDevices: Table<PushDevice>;
  /**
   * Looked up by the id of the kitchen station, which also stands in the address of the screen's
   * display token.
   */
  kdsScreens: Table<KdsScreenRow>;
  kitchenLines: Table<KitchenLine>;
  /**
   * A plain list, so mails stay in the order in which they are added.
   */
  mails: Mail[];
};

/**
 * A function and not a shared constant: each call makes new maps, so rows from before a reset
 * can't turn up after it.
 */
export const emptyState = (): State => ({
  accounts: new Map(),
  tenants: new Map(),
  members: new Map(),
  roles: new Map(),
  roleAssignments: new Map(),
  permissionOverrides: new Map(),
  pinAttempts: new Map(),
  staffShifts: new Map(),
  signIns: new Map(),
  challenges: new Map(),
  invitations: new Map(),
  branches: new Map(),
  tenantSettings: new Map(),
  auditLogs: new Map(),
  apiKeys: new Map(),
  categories: new Map(),
  products: new Map(),
  variants: new OwnedRows(({ productId }) => productId),
  modifierGroups: new Map(),
  modifierAssignments: new OwnedRows(({ productId }) => productId),
  creditPools: new Map(),
  branchPrices: new OwnedRows(({ variantId }) => variantId),
  bundleItems: new Map(),
  bundleItemGroups: new Map(),
  modifierOptions: new OwnedRows(({ modifierGroupId }) => modifierGroupId),
  optionRecipes: new Map(),
  modeRules: new Map(),
  variantRules: new Map(),
  poolVariantRules: new Map(),
  paymentMethods: new Map(),
  branchPaymentMethods: new Map(),
  tables: new Map(),
  tills: new Map(),
  orders: new Map(),
  orderSplits: new Map(),
  taxDocuments: new Map(),
  refunds: new Map(),
  onlineOrders: new Map(),
  serviceCalls: new Map(),
  approvals: new Map(),
  mediaFiles: new Map(),
  giftCards: new Map(),
  loyaltyPrograms: new Map(),
  loyaltyAccounts: new Map(),
  loyaltyTransactions: new Map(),
  cashMovements: new Map(),
  customers: new Map(),
  couriers: new Map(),
  deliveries: new Map(),
  deliveryConfigs: new Map(),
  websites: new Map(),
  branchStores: new Map(),
  storefrontPresets: new Map(),
  followers: new Map(),
  qrPoints: new Map(),
  reservations: new Map(),
  reservationSettings: new Map(),
  waitlist: new Map(),
  inventoryItems: new Map(),
  stockMovements: new Map(),
  branchStock: new Map(),
  openingCounts: new Map(),
  recipeLines: new OwnedRows(({ variantId }) => variantId),
  productionRecipes: new Map(),
  forecastDays: new Map(),
  demandAlerts: new Map(),
  reviews: new Map(),
  suppliers: new Map(),
  productSuppliers: new Map(),
  purchaseOrders: new Map(),
  menus: new Map(),
  menuPlans: new Map(),
  promotions: new Map(),
  promotionCodes: new Map(),
  taxRates: new Map(),
  printers: new Map(),
  printJobs: new Map(),
  pushDevices: new Map(),
  kdsScreens: new Map(),
  kitchenLines: new Map(),
  mails: [],
});

/**
 * Stores the record itself, without a copy, and returns it, so a caller can create and keep it in
 * one step. A record with the same id is replaced without notice, and the new one takes over its
 * place in the order.
 */
export function put<T extends { id: string }>(table: Table<T>, record: T): T {
  table.set(record.id, record);
  return record;
}

/**
 * Goes through the rows in order of insertion and stops at the first match, so of several the
 * earliest wins. Where the id is known, `table.get` finds the row without this walk.
 */
export function findIn<T>(table: Table<T>, matches: (record: T) => boolean): T | undefined {
  for (const record of table.values()) if (matches(record)) return record;
  return undefined;
}

/**
 * Gives a new array, empty if the business has no rows, which can be sorted without touching the
 * table. The records in it are still the live ones.
 */
export const rowsOf = <T extends { tenantId: string }>(table: Table<T>, tenantId: string): T[] =>
  [...table.values()].filter((record) => record.tenantId === tenantId);
