/*
 * The shared cache's keys, one family per resource of the server. Invalidating `all` reaches every
 * key of a family, invalidating `lists()` every list of it.
 */

type Filters = object;

/** A query that waits for its id has none yet. */
type Id = string | null | undefined;

/**
 * The library matches keys from the front, part by part, so the order of the parts decides what an
 * invalidation reaches: `lists()` is the beginning of `list(filters)`, but not of `detail(id)`.
 */
export const userKeys = {
  all: ['users'],
  lists: () => ['users', 'list'],
  list: (filters: Filters) => ['users', 'list', filters],
  // While the id is missing this is still a valid key, and undefined and null share one cache
  // entry, as both are hashed as null.
  detail: (id: Id) => ['users', 'detail', id],
} as const;

export const roleKeys = {
  all: ['roles'],
  lists: () => ['roles', 'list'],
  // The last part keeps this list apart from the assignable roles: `lists()` reaches both, this
  // key only itself.
  list: () => ['roles', 'list', 'all'],
  // Turns a missing branch into null, so that undefined and null also match each other when keys
  // are compared.
  assignable: (branchId: Id) => ['roles', 'list', 'assignable', branchId || null],
  // The id stands where other keys have 'list', so `lists()` leaves the permissions alone and
  // `all` is needed to reach them.
  permissions: (roleId: string) => ['roles', roleId, 'permissions'],
} as const;

/** What the server knows that a role or a person can be allowed to do. */
export const permissionKeys = {
  all: ['permissions'],
  catalog: () => ['permissions', 'catalog'],
} as const;

export const invitationKeys = {
  all: ['team', 'invitations'],
  list: () => ['team', 'invitations', 'list'],
} as const;

export const branchKeys = {
  all: ['branches'],
  lists: () => ['branches', 'list'],
  list: (filters: Filters) => ['branches', 'list', filters],
  detail: (id: Id) => ['branches', 'detail', id],
  // Lies beside the lists and details. `all`, which the client invalidates when the server no
  // longer finds the branch, reaches the settings as well.
  settings: (branchId: Id) => ['branches', 'settings', branchId],
} as const;

/** What a branch's web store is like. Some of it is among the branch's settings, too. */
export const onlineConfigKeys = {
  all: ['online-store-config'],
  // Shares no beginning with `branchKeys.settings`, so a change that shows in both has to
  // invalidate both families.
  detail: (branchId: Id) => ['online-store-config', branchId],
} as const;

/**
 * Some keys go by the branch and others by the session. Both ids have the same type, so the
 * compiler doesn't notice when they are mixed up.
 */
export const sessionKeys = {
  all: ['pos-sessions'],
  active: (branchId: Id) => ['pos-sessions', 'active', branchId],
  list: (branchId: Id) => ['pos-sessions', 'list', branchId],
  closed: (branchId: Id) => ['pos-sessions', 'closed', branchId],
  paymentBreakdown: (sessionId: Id) => ['pos-sessions', 'payment-breakdown', sessionId],
  expectedCash: (sessionId: Id) => ['pos-sessions', 'expected-cash', sessionId],
  // The beginning of `openOrders` for each session, for when the session isn't known or doesn't
  // matter.
  allOpenOrders: () => ['pos-sessions', 'open-orders'],
  openOrders: (sessionId: Id) => ['pos-sessions', 'open-orders', sessionId],
} as const;

/**
 * A family of its own: invalidating `sessionKeys.all` doesn't touch the opening counts.
 */
export const openingCountKeys = {
  all: ['pos-opening-count'],
  status: (branchId: Id) => ['pos-opening-count', 'status', branchId],
  history: (filters: Filters) => ['pos-opening-count', 'history', filters],
} as const;

/**
 * `refresh` recognises stock by this beginning and lets a long list rest between two readings,
 * while `readStockNow` invalidates the family at once.
 */
export const availabilityKeys = {
  all: ['variant-availability'],
  list: (branchId: Id) => ['variant-availability', 'list', branchId],
} as const;

export const orderKeys = {
  all: ['pos-orders'],
  lists: () => ['pos-orders', 'list'],
  list: (filters: Filters) => ['pos-orders', 'list', filters],
  // Apart from `lists()`, so that the orders opened singly can be read again without the lists, or
  // the other way round.
  details: () => ['pos-orders', 'detail'],
  detail: (id: Id) => ['pos-orders', 'detail', id],
} as const;

export const cashMovementKeys = {
  all: ['cash-movements'],
  list: (sessionId: Id) => ['cash-movements', 'list', sessionId],
} as const;

export const tableKeys = {
  all: ['dining-tables'],
  list: () => ['dining-tables', 'list'],
  room: (branchId: Id) => ['dining-tables', 'list', branchId],
  // Invalidated when the server refuses a table as occupied. It reaches `openOrders` of each
  // branch, since 'complete' and the branch come after these two parts.
  allOpenOrders: () => ['dining-tables', 'open-orders'],
  openOrders: (branchId: Id) => ['dining-tables', 'open-orders', 'complete', branchId],
  visits: () => ['dining-tables', 'visit'],
  // Not below `list()`: a change to a table that should show in both places needs both keys, or
  // `all`. Deleted and present tables are separate entries.
  manage: (deleted: boolean) => ['dining-tables', 'manage', { deleted }],
} as const;

export const qrPointKeys = {
  all: ['qr-points'],
  list: (deleted: boolean) => ['qr-points', 'list', { deleted }],
  nfcKeys: () => ['qr-points', 'nfc-keys'],
} as const;

export const dteKeys = {
  all: ['dte'],
  lists: () => ['dte', 'list'],
  list: (filters: Filters) => ['dte', 'list', filters],
  detail: (id: Id) => ['dte', 'detail', id],
  // Beside the detail, not below it, so invalidating `detail(id)` leaves the document's PDF as it
  // is.
  pdf: (id: Id) => ['dte', 'pdf', id],
} as const;

export const productKeys = {
  all: ['products'],
  lists: () => ['products', 'list'],
  // Filters are compared by content, whatever the order of their properties. The client keeps `{
  // isActive: true, all: true }` without a time limit, and since defaults match by part, a list
  // with further filters besides these two is kept as well.
  list: (filters: Filters) => ['products', 'list', filters],
  detail: (id: Id) => ['products', 'detail', id],
  /** No part of the family: the device keeps only the whole list. */
  part: (branchId: Id, filters: Filters) => ['first-products', branchId, filters],
} as const;

/** What a till has scanned, by the code. */
export const scannedCodeKeys = {
  all: ['scanned-codes'],
  // The branch comes first, so the same code scanned in two branches has two entries.
  detail: (branchId: Id, code: string) => ['scanned-codes', branchId, code],
} as const;

export const categoryKeys = {
  all: ['categories'],
  // The client keeps this list in memory without a time limit; `manage` and `detail` lie outside
  // it and go after the usual time.
  list: () => ['categories', 'list'],
  // Without filters the key ends in an empty object, which matches any filters: invalidating
  // `manage()` reaches each filtered list, too.
  manage: (filters: Filters = {}) => ['categories', 'manage', filters],
  detail: (id: Id) => ['categories', 'detail', id],
} as const;

export const variantKeys = {
  all: ['variants'],
  list: (productId: Id) => ['variants', 'list', productId],
} as const;

export const branchPriceKeys = {
  all: ['variant-branch-prices'],
  list: (variantId: Id) => ['variant-branch-prices', variantId],
} as const;

export const bundleItemKeys = {
  all: ['bundle-items'],
  list: (productId: Id) => ['bundle-items', 'list', productId],
} as const;

/**
 * Parts are compared whole, so `bundleItemKeys.all` doesn't reach this family in spite of the
 * similar name. `OPTION_FAMILIES` therefore names both.
 */
export const bundleItemGroupKeys = {
  all: ['bundle-item-groups'],
  list: (productId: Id) => ['bundle-item-groups', 'list', productId],
} as const;

export const modifierGroupKeys = {
  all: ['modifier-groups'],
  list: (filters: Filters = {}) => ['modifier-groups', 'list', filters],
  detail: (id: Id) => ['modifier-groups', 'detail', id],
} as const;

export const modifierOptionKeys = {
  all: ['modifier-options'],
  list: (groupId: Id) => ['modifier-options', 'list', groupId],
} as const;

export const modifierOptionRecipeKeys = {
  all: ['modifier-option-recipes'],
  // Undefined and null ids fall together in one key here, as a string instead of null.
  list: (optionId: Id) => ['modifier-option-recipes', optionId || ''],
} as const;

/**
 * Neither `modifierGroupKeys.all` nor `modifierBundleKeys.all` reaches this family, and it isn't
 * among `OPTION_FAMILIES`.
 */
export const productModifierKeys = {
  all: ['product-modifier-groups'],
  list: (productId: Id) => ['product-modifier-groups', 'list', productId],
} as const;

/** What the terminal offers with a product. */
export const modifierBundleKeys = {
  all: ['product-modifier-bundle'],
  detail: (productId: Id) => ['product-modifier-bundle', productId],
} as const;

/** All that there is to choose of a product when it is sold. */
export const OPTION_FAMILIES = [
  variantKeys.all,
  modifierBundleKeys.all,
  bundleItemKeys.all,
  bundleItemGroupKeys.all,
] as const;

export const recipeKeys = {
  all: ['product-recipes'],
  byVariant: (variantId: Id) => ['product-recipes', 'variant', variantId],
  costBreakdown: (variantId: Id) => ['product-recipes', 'cost-breakdown', variantId],
  // Has no id, and invalidating one variant's recipe leaves it alone.
  summaries: () => ['product-recipes', 'summary'],
} as const;

export const productionRecipeKeys = {
  all: ['production-recipes'],
  list: () => ['production-recipes', 'list'],
} as const;

export const forecastKeys = {
  all: ['demand-forecast'],
  // Without a branch the key ends in 'tenant': `item('a')` gives ['demand-forecast', 'item', 'a',
  // 'tenant'], which is an entry of its own and doesn't reach the item's forecasts for single
  // branches.
  item: (itemId: Id, branchId?: Id) => ['demand-forecast', 'item', itemId, branchId || 'tenant'],
  alerts: (filters: Filters = {}) => ['demand-forecast', 'alerts', filters],
} as const;

export const reviewKeys = {
  all: ['reviews'],
  list: (filters: Filters) => ['reviews', 'list', filters],
} as const;

export const taxRateKeys = {
  all: ['tax-rates'],
  list: (filters: Filters = {}) => ['tax-rates', 'list', filters],
} as const;

export const menuKeys = {
  all: ['menus'],
  active: (branchId: Id) => ['menus', 'active', branchId],
  // The beginning of `active(branchId)`, to reach the active menus of each branch at once.
  activeEverywhere: () => ['menus', 'active'],
  list: () => ['menus', 'list'],
  // Longer than `list()` by one part: invalidating `list()` reaches this one, too, but not the
  // reverse.
  listWithInactive: () => ['menus', 'list', 'with-inactive'],
  detail: (id: Id) => ['menus', 'detail', id],
} as const;

export const menuPlanKeys = {
  all: ['menu-plans'],
  list: (filters: Filters = {}) => ['menu-plans', 'list', filters],
} as const;

export const promotionKeys = {
  all: ['promotions'],
  list: (filters: Filters = {}) => ['promotions', 'list', filters],
} as const;

export const promotionCodeKeys = {
  all: ['promotion-codes'],
  list: () => ['promotion-codes', 'list'],
} as const;

export const inventoryKeys = {
  all: ['inventory'],
  // 'items' and 'item' are different parts, so reading the list again doesn't read a single item
  // again.
  items: () => ['inventory', 'items'],
  item: (id: Id) => ['inventory', 'item', id],
  transactions: (filters: Filters) => ['inventory', 'transactions', filters],
  byLocation: (branchId: Id, filters: Filters) => ['inventory', 'location', branchId, filters],
  // Stands where `byLocation` has its filters. A string never equals an object, so the two can't
  // share an entry.
  locationSummary: (branchId: Id) => ['inventory', 'location', branchId, 'summary'],
} as const;

export const kdsKeys = {
  all: ['kds'],
  orders: (screenId: Id) => ['kds', 'orders', screenId],
  // The only key here that goes by the branch; the others take the id of a screen.
  screens: (branchId: Id) => ['kds', 'screens', branchId],
  ready: (screenId: Id) => ['kds', 'ready', screenId],
  customerBoard: (screenId: Id) => ['kds', 'customer-board', screenId],
  displayBranding: (screenId: Id) => ['kds', 'display-branding', screenId],
  displayToken: (screenId: Id) => ['kds', 'display-token', screenId],
} as const;

/**
 * The client keeps this family without a time limit and invalidates it when the server refuses a
 * method as not enabled for the branch.
 */
export const paymentMethodKeys = {
  all: ['payment-methods'],
  branch: (branchId: Id) => ['payment-methods', 'branch', branchId],
} as const;

export const printJobKeys = {
  all: ['print-jobs'],
  list: (filters: Filters) => ['print-jobs', 'list', filters],
  // A missing branch becomes 'all', an entry of its own that doesn't reach those of single
  // branches.
  needsAttention: (branchId: Id) => ['print-jobs', 'needs-attention', branchId || 'all'],
} as const;

export const reservationKeys = {
  all: ['reservations'],
  list: (filters: Filters) => ['reservations', 'list', filters],
  range: (filters: Filters) => ['reservations', 'range', filters],
  detail: (id: Id) => ['reservations', 'detail', id],
  availability: (query: Filters) => ['reservations', 'availability', query],
  settings: () => ['reservations', 'settings'],
  waitlist: (filters: Filters) => ['reservations', 'waitlist', filters],
} as const;

export const onboardingKeys = {
  all: ['onboarding'],
  setupStatus: (branchId: Id) => ['onboarding', 'setup-status', branchId],
} as const;

export const supplierKeys = {
  all: ['suppliers'],
  list: (filters: Filters) => ['suppliers', 'list', filters],
  detail: (id: Id) => ['suppliers', 'detail', id],
} as const;

export const productSupplierKeys = {
  all: ['product-suppliers'],
  list: (filters: Filters) => ['product-suppliers', 'list', filters],
} as const;

export const customerKeys = {
  all: ['customers'],
  // Each text searched for has its own entry; this beginning reaches them together.
  searches: () => ['customers', 'search'],
  search: (text: string) => ['customers', 'search', text],
} as const;

/** Each report names its branch: one left open would else show its figures under the name of another. */
export const rKeys = {
  all: ['report'],
  // The path comes first, so ['report', path] would match a report with any parameters and in any
  // branch.
  report: (path: string, params: Filters, branchId: Id) => ['report', path, params, branchId],
} as const;

/**
 * What only people need. While nobody looks at the app, events don't make it read these, but what rings or prints; when
 * somebody is back, all that is on screens is read at once.
 */
export const FAMILIES_FOR_PEOPLE = [
  orderKeys.all,
  tableKeys.all,
  sessionKeys.all,
  availabilityKeys.all,
] as const;
