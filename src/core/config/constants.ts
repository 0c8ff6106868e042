export const CURRENCY = 'CLP';
export const LOCALE = 'es-CL';
export const TIMEZONE = 'America/Santiago';

export const KDS_POLL_INTERVAL_MS = 5000;
export const SYNC_QUEUE_STALE_MS = 60 * 60 * 1000;
export const DEFAULT_PAGE_SIZE = 25;

/** In pesos. */
export const CASH_COUNT_WARN_THRESHOLD = 50000;

/** Between two tickets on a printer without a cutter, so that the first can be torn off. */
export const TEAR_DELAY_MS = 2500;

/** The paths of the web application, which are not those of this app's screens. */
export const ROUTES = {
  AUTH: { LOGIN: '/auth/login', SELECT_BRANCH: '/auth/select-branch' },
  POS: {
    ROOT: '/pos',
    SESSION: '/pos/session',
    ORDER: '/pos/order',
    TABLES: '/pos/tables',
    PAYMENT: '/pos/payment',
    CASH_CLOSE: '/pos/cash-close',
  },
  KDS: { KITCHEN: '/kds/kitchen', BAR: '/kds/bar' },
  ADMIN: {
    DASHBOARD: '/admin/dashboard',
    CATALOG: {
      PRODUCTS: '/admin/catalog/products',
      CATEGORIES: '/admin/catalog/categories',
      MODIFIERS: '/admin/catalog/modifiers',
    },
    INVENTORY: {
      ITEMS: '/admin/inventory/items',
      TRANSACTIONS: '/admin/inventory/transactions',
    },
    USERS: '/admin/users',
    BRANCHES: '/admin/branches',
    MENUS: '/admin/menus',
    PROMOTIONS: '/admin/promotions',
    PRINTERS: '/admin/printers',
    RESERVATIONS: '/admin/reservations',
    REPORTS: {
      DAILY: '/admin/reports/daily',
      MONTHLY: '/admin/reports/monthly',
      FINANCIAL: '/admin/reports/financial',
    },
    SETTINGS: {
      TENANT: '/admin/settings/tenant',
      BRANCH: '/admin/settings/branch',
      DTE: '/admin/settings/dte',
    },
  },
  COMMERCE: { ONLINE_ORDERS: '/commerce/online-orders', WEBSITE: '/commerce/website' },
} as const;
