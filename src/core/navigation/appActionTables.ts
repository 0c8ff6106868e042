/*
 * Declares which actions each app offers in its dock and header, as plain data. An action either
 * leads to a navigation path or runs a command of the open screen, and `kind` tells the two apart.
 * The tables are keyed by app id, with separate ones for single areas of an app. Most entries are
 * written out, while those of the reports are derived from the report rows when the module loads.
 * Permissions are only declared here, next to the action they belong to.
 */
import type { NavIconKey } from './navIconKeys';
import type { NavGate } from './navigationData';
import { reportPath, reportRows } from './reports';

/**
 * What both kinds of action share. `NavGate` adds the rights: the entries written out below name
 * either one `permission` or several under `anyOf`, such as "pos.orders", which lists the right to
 * the history and the one to online orders.
 */
type ActionBase = NavGate & {
  /**
   * For a command this is also the key under which the screen registers it, so renaming it here
   * alone would cut the link. The prefix isn't the key of the app: the actions of `rurezo` start
   * with "pos." and those of `catalogo` with "catalog.".
   */
  readonly id: string;
  /**
   * Shown text, not an identifier: "Pedidos" stands for actions in `home`, `rurezo` and `online`,
   * and "Movimientos" for one in the inventory and one in the cash area. Tell actions apart by
   * `id`.
   */
  readonly label: string;
  readonly icon: NavIconKey;
  /** Absent means the dock. */
  readonly slot?: 'dock' | 'header';
  /**
   * Absent counts as not pinned. Every list below has at least one written-out action with this
   * set, and none of the written-out header actions has it.
   */
  readonly pinnedByDefault?: boolean;
  /**
   * Marks the main action of a list. The written-out entries set it at most once per list: on the
   * cart, the new product and the reception of goods.
   */
  readonly primary?: boolean;
};

/**
 * Can be declared completely in a table, as it needs nothing from the open screen. The same path
 * may appear under several ids: "home.online" and "online.orders" both lead to "/online/orders",
 * each with its own place and pinning.
 */
export type RouteAction = ActionBase & {
  readonly kind: 'route';
  /** A navigation path: phoneRoutes.ts knows the route that shows it. */
  readonly to: string;
};

/** Runs the navigation command that the open screen has registered under the action's id. */
type CommandAction = ActionBase & {
  /**
   * The literal value narrows `AppAction`: once `kind` is checked, TypeScript allows `to` on a
   * route and `requiresRegistered` on a command, but not the other way round.
   */
  readonly kind: 'command';
  /**
   * Set on both commands below, "pos.cart" and "catalog.search", since each depends on a screen
   * that has registered it. A route has no such field, as its path is enough.
   */
  readonly requiresRegistered?: boolean;
};

/**
 * A further kind of action needs its own `kind` literal here, and code that branches on `kind` has
 * to handle it too.
 */
export type AppAction = RouteAction | CommandAction;

/**
 * Keyed by app id like `APP_ACTIONS`, but the path uses another name for the app: `rurezo` leads
 * to ".../pos". An app that isn't listed yields `undefined` at runtime, although the type promises
 * a string.
 */
export const APP_SETTINGS_ROUTE: Readonly<Record<string, string>> = {
  rurezo: '/settings/apps/pos',
};

/**
 * In `reportes`, a row without `dock` gives an empty array, which `flatMap` drops, so only rows
 * with one become actions. The order of the spread matters there: `dock` comes after `label` and
 * `icon` and may replace them, while `kind`, `to` and `permission` come last and can't be
 * overridden by it. The path and the right therefore always stem from the report row itself. As
 * with the settings routes, an unknown app id yields `undefined`, not an empty list.
 */
export const APP_ACTIONS: Readonly<Record<string, readonly AppAction[]>> = {
  home: [
    {
      id: 'home.sell',
      label: 'Vender',
      icon: 'CreditCard',
      kind: 'route',
      to: '/pos/order',
      pinnedByDefault: true,
      permission: 'POS_CREATE_ORDER',
    },
    {
      id: 'home.online',
      label: 'Pedidos',
      icon: 'ShoppingBag',
      kind: 'route',
      to: '/online/orders',
      pinnedByDefault: true,
      permission: 'ONLINE_ORDER_VIEW',
    },
    {
      id: 'home.activity',
      label: 'Actividad',
      icon: 'Activity',
      kind: 'route',
      to: '/activity',
      pinnedByDefault: true,
      permission: 'DASHBOARD_VIEW',
    },
    {
      id: 'home.restock',
      label: 'Reponer',
      icon: 'Truck',
      kind: 'route',
      to: '/inventory/restock',
      pinnedByDefault: true,
      permission: 'PURCHASE_ORDER_MANAGE',
    },
  ],
  rurezo: [
    {
      id: 'pos.tables',
      label: 'Mesas y Salón',
      icon: 'LayoutGrid',
      kind: 'route',
      to: '/pos/tables',
      pinnedByDefault: true,
      permission: 'POS_CREATE_ORDER',
    },
    {
      id: 'pos.orders',
      label: 'Pedidos',
      icon: 'ClipboardList',
      kind: 'route',
      to: '/pos/orders',
      pinnedByDefault: true,
      anyOf: ['POS_VIEW_HISTORY', 'ONLINE_ORDER_VIEW'],
    },
    {
      id: 'pos.cart',
      label: 'Carrito',
      icon: 'ShoppingBag',
      kind: 'command',
      pinnedByDefault: true,
      primary: true,
      requiresRegistered: true,
      permission: 'POS_CREATE_ORDER',
    },
  ],
  catalogo: [
    {
      id: 'catalog.search',
      label: 'Buscar',
      icon: 'Search',
      kind: 'command',
      slot: 'header',
      requiresRegistered: true,
      permission: 'CATALOG_VIEW',
    },
    {
      id: 'catalog.new',
      label: 'Nuevo producto',
      icon: 'Plus',
      kind: 'route',
      to: '/catalog/new',
      slot: 'header',
      primary: true,
      permission: 'CATALOG_CREATE_PRODUCT',
    },
    {
      id: 'catalog.categories',
      label: 'Categorías',
      icon: 'ListOrdered',
      kind: 'route',
      to: '/catalog/categories',
      pinnedByDefault: true,
      permission: 'CATALOG_VIEW',
    },
    {
      id: 'catalog.menus',
      label: 'Menús',
      icon: 'BookOpen',
      kind: 'route',
      to: '/catalog/menus',
      permission: 'CATALOG_VIEW',
    },
    {
      id: 'catalog.modifiers',
      label: 'Extras',
      icon: 'UtensilsCrossed',
      kind: 'route',
      to: '/catalog/modifiers',
      permission: 'CATALOG_VIEW',
    },
    {
      id: 'catalog.promotions',
      label: 'Promos',
      icon: 'Tag',
      kind: 'route',
      to: '/catalog/promotions',
      permission: 'CATALOG_VIEW',
    },
    {
      id: 'catalog.taxes',
      label: 'Impuestos',
      icon: 'Percent',
      kind: 'route',
      to: '/catalog/tax-rates',
      permission: 'CATALOG_VIEW',
    },
  ],
  inventario: [
    {
      id: 'inventory.receive',
      label: 'Recepción',
      icon: 'PackagePlus',
      kind: 'route',
      to: '/inventory/receive',
      slot: 'header',
      primary: true,
      permission: 'INVENTORY_ADJUST',
    },
    {
      id: 'inventory.stock',
      label: 'Stock',
      icon: 'Package',
      kind: 'route',
      to: '/inventory/stock',
      pinnedByDefault: true,
      permission: 'INVENTORY_VIEW',
    },
    {
      id: 'inventory.adjustments',
      label: 'Ajustes',
      icon: 'ClipboardList',
      kind: 'route',
      to: '/inventory/adjustments',
      pinnedByDefault: true,
      permission: 'INVENTORY_ADJUST',
    },
    {
      id: 'inventory.movements',
      label: 'Movimientos',
      icon: 'Activity',
      kind: 'route',
      to: '/inventory/movements',
      pinnedByDefault: true,
      permission: 'INVENTORY_VIEW',
    },
    {
      id: 'inventory.suppliers',
      label: 'Proveedores',
      icon: 'Truck',
      kind: 'route',
      to: '/inventory/suppliers',
      permission: 'SUPPLIER_VIEW',
    },
    {
      id: 'inventory.purchase-orders',
      label: 'Compras',
      icon: 'ShoppingBag',
      kind: 'route',
      to: '/inventory/purchase-orders',
      permission: 'PURCHASE_ORDER_VIEW',
    },
  ],
  online: [
    {
      id: 'online.orders',
      label: 'Pedidos',
      icon: 'ShoppingBag',
      kind: 'route',
      to: '/online/orders',
      pinnedByDefault: true,
      permission: 'ONLINE_ORDER_VIEW',
    },
    {
      id: 'online.store',
      label: 'Tienda',
      icon: 'Store',
      kind: 'route',
      to: '/online/store',
      pinnedByDefault: true,
      permission: 'ONLINE_STORE_MANAGE',
    },
    {
      id: 'online.website',
      label: 'Web',
      icon: 'LayoutTemplate',
      kind: 'route',
      to: '/online/website',
      permission: 'WEBSITE_EDIT',
    },
  ],
  kds: [
    {
      id: 'kds.screens',
      label: 'Configurar pantallas',
      icon: 'Monitor',
      kind: 'route',
      to: '/kds/screens',
      pinnedByDefault: true,
      permission: 'BRANCH_SETTINGS_EDIT',
    },
  ],
  reportes: [
    {
      id: 'reports.overview',
      label: 'Resumen',
      icon: 'LayoutGrid',
      kind: 'route',
      to: '/reports',
      pinnedByDefault: true,
      permission: 'REPORTS_DAILY',
    },
    ...reportRows.flatMap(({ name, label, icon, right, dock }) =>
      dock
        ? { label, icon, ...dock, kind: 'route' as const, to: reportPath(name), permission: right }
        : [],
    ),
  ],
  reservas: [
    {
      id: 'reservations.calendar',
      label: 'Calendario',
      icon: 'Calendar',
      kind: 'route',
      to: '/reservations/calendar',
      pinnedByDefault: true,
      permission: 'RESERVATION_VIEW',
    },
    {
      id: 'reservations.list',
      label: 'Lista',
      icon: 'List',
      kind: 'route',
      to: '/reservations/list',
      pinnedByDefault: true,
      permission: 'RESERVATION_VIEW',
    },
    {
      id: 'reservations.availability',
      label: 'Disponibilidad',
      icon: 'CheckSquare',
      kind: 'route',
      to: '/reservations/availability',
      permission: 'RESERVATION_VIEW',
    },
    {
      id: 'reservations.settings',
      label: 'Configuración',
      icon: 'SlidersHorizontal',
      kind: 'route',
      to: '/reservations/settings',
      anyOf: ['RESERVATION_MANAGE_AVAILABILITY', 'RESERVATION_MANAGE_SETTINGS'],
    },
  ],
  fidelizacion: [
    {
      id: 'loyalty.programs',
      label: 'Programas',
      icon: 'Star',
      kind: 'route',
      to: '/loyalty/programs',
      pinnedByDefault: true,
      permission: 'LOYALTY_VIEW',
    },
    {
      id: 'loyalty.gift-cards',
      label: 'Gift cards',
      icon: 'Gift',
      kind: 'route',
      to: '/loyalty/gift-cards',
      pinnedByDefault: true,
      anyOf: ['GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM'],
    },
    {
      id: 'loyalty.history',
      label: 'Historial',
      icon: 'History',
      kind: 'route',
      to: '/loyalty/history',
      permission: 'LOYALTY_VIEW',
    },
  ],
  equipo: [
    {
      id: 'team.users',
      label: 'Usuarios',
      icon: 'UserCheck',
      kind: 'route',
      to: '/team/users',
      pinnedByDefault: true,
      permission: 'USERS_VIEW',
    },
    {
      id: 'team.roles',
      label: 'Roles',
      icon: 'Shield',
      kind: 'route',
      to: '/team/roles',
      pinnedByDefault: true,
      permission: 'ROLES_VIEW',
    },
    {
      id: 'team.invitations',
      label: 'Invitaciones',
      icon: 'Mail',
      kind: 'route',
      to: '/team/invitations',
      permission: 'INVITATIONS_VIEW',
    },
    {
      id: 'team.shifts',
      label: 'Turnos',
      icon: 'Clock',
      kind: 'route',
      to: '/team/shifts',
      anyOf: ['STAFF_SHIFT_CLOCK', 'STAFF_SHIFT_MANAGE'],
    },
  ],
  configuracion: [
    {
      id: 'settings.apps',
      label: 'Aplicaciones',
      icon: 'LayoutGrid',
      kind: 'route',
      to: '/settings/apps',
      pinnedByDefault: true,
      anyOf: ['BRANCH_SETTINGS_EDIT', 'SETTINGS_PAYMENT_METHODS_VIEW'],
    },
    {
      id: 'settings.branch',
      label: 'Sucursal',
      icon: 'Building2',
      kind: 'route',
      to: '/settings/branch',
      pinnedByDefault: true,
      permission: 'BRANCH_SETTINGS_EDIT',
    },
    {
      id: 'settings.printers',
      label: 'Impresoras',
      icon: 'Printer',
      kind: 'route',
      to: '/settings/printers',
      permission: 'SETTINGS_PRINTERS_VIEW',
    },
    {
      id: 'settings.general',
      label: 'General',
      icon: 'Settings2',
      kind: 'route',
      to: '/settings/general',
      permission: 'SETTINGS_GENERAL_EDIT',
    },
  ],
};

/** Docks of single areas of an app, by the ids that phoneRoutes.ts gives them. */
export const AREA_ACTIONS: Readonly<Record<string, readonly AppAction[]>> = {
  'rurezo.caja': [
    {
      id: 'pos.session',
      label: 'Caja',
      icon: 'Wallet',
      kind: 'route',
      to: '/pos/session',
      pinnedByDefault: true,
      permission: 'POS_OPEN_SESSION',
    },
    {
      id: 'pos.movements',
      label: 'Movimientos',
      icon: 'ArrowLeftRight',
      kind: 'route',
      to: '/pos/cash-movements',
      pinnedByDefault: true,
      permission: 'POS_OPEN_SESSION',
    },
    {
      id: 'pos.refunds',
      label: 'Devoluciones',
      icon: 'Tag',
      kind: 'route',
      to: '/pos/refunds',
      pinnedByDefault: true,
      permission: 'POS_VIEW_REFUNDS',
    },
    {
      id: 'pos.allSessions',
      label: 'Supervisión',
      icon: 'ClipboardList',
      kind: 'route',
      to: '/pos/all-sessions',
      permission: 'POS_VIEW_ALL_SESSIONS',
    },
  ],
};
