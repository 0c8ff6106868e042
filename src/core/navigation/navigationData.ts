/*
 * Defines the tree of apps, sections and items that navigation, search and landing are built from,
 * together with the gates that decide who sees what. The data is constant and the same for
 * everybody; `filterNavigation` derives each user's view as a copy. Order matters, since the first
 * visible item is where a user lands. The report sections take part of their items from
 * `reportItems`, so those pages are defined elsewhere. `appColorFor` looks up an app's colour in
 * the full tree, whatever the user may see.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { NavIconKey } from './navIconKeys';
import { reportItems } from './reports';

/** Who may see an app, an item or an action: every condition present must hold. */
export type NavGate = {
  /**
   * A single right that must be held. If `anyOf` is present as well, it has to hold too: the two
   * don't replace each other.
   */
  readonly permission?: PermissionKey;
  /**
   * One of these rights is enough. On an app this list should name the rights of its pages, as a
   * page stays hidden while its app is closed. `/settings/hours`, for instance, asks for
   * `BRANCH_EDIT`, which alone doesn't open the settings app.
   */
  readonly anyOf?: readonly PermissionKey[];
  /** The business's inventory mode, when it is known, must be this one. */
  readonly requiresMode?: string;
};

/**
 * A page that can be reached from the navigation. Its gate counts only after the app's gate has
 * passed, so an item without conditions, like `/mi-cuenta`, is open to those who may see its app
 * and not to everyone.
 */
export type NavItem = NavGate & {
  /**
   * The strongest field for search: an exact match gives 100, a match at the start 80 and one
   * further in 60. Items with equal scores are ordered by it. It needn't be unique, as `Cocina` is
   * both an app and one of its pages.
   */
  readonly label: string;
  /**
   * An explanation beside the label, given for the pages of the settings app. Search ignores it,
   * so a word that people should find has to be in the label.
   */
  readonly hint?: string;
  /**
   * Serves as the item's identity as well as its target. `visibleNavigation` compares two lists by
   * these paths alone, and search leaves out an item whose path equals the `basePath` of its app.
   * Two items with the same path but different gates could therefore be swapped without being
   * noticed.
   */
  readonly to: string;
  /**
   * A key instead of a component, which keeps this data free of rendering code; the type lets the
   * compiler reject a name that isn't in the set.
   */
  readonly icon: NavIconKey;
  /** Offered only by this app ("mobile") or never by it ("web"); absent: everywhere. */
  readonly platform?: 'mobile' | 'web';
};

/**
 * A group of items under one heading. It has no gate: whether it appears follows from its items,
 * so rights are given to those and not to the section.
 */
export type NavSection = {
  /**
   * Search falls back to this text when the item's own label doesn't match, with a score of 40.
   * Renaming a section thus changes which queries find its items.
   */
  readonly label: string;
  /**
   * Shown in this order. The first item that the user may see in the first remaining section of
   * the first app becomes the landing page, so moving an item to the front can change where people
   * start.
   */
  readonly items: readonly NavItem[];
};

/**
 * An app has a gate of its own, checked before those of its items. When a page gets a new right,
 * the app's `anyOf` usually needs it too; a test lists the pages where it was left out on purpose.
 */
export type NavApp = NavGate & {
  /**
   * The stable name of the app, independent of label and path: `kds` is shown as `Cocina`, and
   * `rurezo` lives under `/pos`. Dock actions, settings routes and the dock preferences stored on
   * devices are looked up by app id, so a changed id would lose what people have arranged.
   */
  readonly id: string;
  /**
   * Makes the app itself a search hit. It also gives 20 points to items that match in no other
   * way, so typing an app's name lists its pages after the app.
   */
  readonly label: string;
  /**
   * A short line of text about the app. Like the hints of items it isn't searched.
   */
  readonly description: string;
  /**
   * Used for the app's own search hit; hits for items carry the icon of the item.
   */
  readonly icon: NavIconKey;
  /**
   * A hex value with its leading `#`. Search copies it into each hit of the app, so an item is
   * shown with the colour of the app it belongs to.
   */
  readonly color: string;
  /**
   * The app's own path and the key for `appColorFor`. An item may have the same path, as `/home`
   * and `/reports` do; search then offers the app alone. Not every app has such an item: nothing
   * in the data leads to plain `/pos`, whose pages start at `/pos/order`.
   */
  readonly basePath: string;
  /** The `to` of the item where this app is configured, often in another app. */
  readonly settingsTo?: string;
  /**
   * Set for the settings app alone, with the same value as its `basePath`. `resolveLanding`
   * doesn't read it: after signing in, the first visible item decides.
   */
  readonly landing?: string;
  /**
   * Names a status by key, here `sessionStatus` for `rurezo`. The type is a plain string, so the
   * compiler won't notice a misspelt key.
   */
  readonly liveStatusKey?: string;
  /**
   * Set for the kitchen app; left out elsewhere, which reads as false.
   */
  readonly fullscreen?: boolean;
  /**
   * In this file the complete list; in the result of `filterNavigation` the same type holds only
   * the sections with something to show. Code that gets an app therefore can't tell from the type
   * whether it has been filtered.
   */
  readonly sections: readonly NavSection[];
};

/**
 * Paths here are the ones shared with the web version, not routes of this app: phoneRoutes.ts
 * translates them. The order is what people see, and decides which app comes first.
 */
export const NAVIGATION_DATA: readonly NavApp[] = [
  {
    id: 'home',
    label: 'Inicio',
    description: 'Tu negocio en un vistazo',
    icon: 'Home',
    color: '#787BF3',
    basePath: '/home',
    permission: 'DASHBOARD_VIEW',
    sections: [
      {
        label: 'Panel',
        items: [{ label: 'Inicio', to: '/home', icon: 'Home', permission: 'DASHBOARD_VIEW' }],
      },
    ],
  },
  {
    id: 'rurezo',
    label: 'Rurezo',
    description: 'Cobra rápido, cierra más ventas',
    icon: 'Zap',
    color: '#10B981',
    basePath: '/pos',
    anyOf: [
      'POS_CREATE_ORDER',
      'POS_OPEN_SESSION',
      'POS_VIEW_HISTORY',
      'POS_VIEW_REFUNDS',
      'POS_VIEW_ALL_SESSIONS',
    ],
    settingsTo: '/settings/apps/pos',
    liveStatusKey: 'sessionStatus',
    sections: [
      {
        label: 'Punto de Venta',
        items: [
          { label: 'Terminal', to: '/pos/order', icon: 'Monitor', permission: 'POS_CREATE_ORDER' },
          {
            label: 'Pedidos',
            to: '/pos/orders',
            icon: 'ClipboardList',
            anyOf: ['POS_VIEW_HISTORY', 'ONLINE_ORDER_VIEW'],
          },
          {
            label: 'Mesas y Salón',
            to: '/pos/tables',
            icon: 'LayoutGrid',
            permission: 'POS_CREATE_ORDER',
          },
          {
            label: 'Puntos QR',
            to: '/pos/qr-points',
            icon: 'QrCode',
            permission: 'BRANCH_SETTINGS_EDIT',
          },
          {
            label: 'Caja Principal',
            to: '/pos/session',
            icon: 'Wallet',
            permission: 'POS_OPEN_SESSION',
          },
        ],
      },
      {
        label: 'Historial',
        items: [
          { label: 'Tickets', to: '/pos/history', icon: 'Receipt', permission: 'POS_VIEW_HISTORY' },
          {
            label: 'Movimientos de Caja',
            to: '/pos/cash-movements',
            icon: 'ArrowLeftRight',
            permission: 'POS_OPEN_SESSION',
          },
          {
            label: 'Devoluciones',
            to: '/pos/refunds',
            icon: 'Tag',
            permission: 'POS_VIEW_REFUNDS',
          },
          {
            label: 'Supervisión de cajas',
            to: '/pos/all-sessions',
            icon: 'Wallet',
            permission: 'POS_VIEW_ALL_SESSIONS',
          },
        ],
      },
    ],
  },
  {
    id: 'catalogo',
    label: 'Catálogo',
    description: 'Productos y menú en un solo lugar',
    icon: 'BookOpen',
    color: '#3B82F6',
    basePath: '/catalog',
    permission: 'CATALOG_VIEW',
    settingsTo: '/catalog/tax-rates',
    sections: [
      {
        label: 'Productos',
        items: [
          {
            label: 'Productos',
            to: '/catalog/products',
            icon: 'Boxes',
            permission: 'CATALOG_VIEW',
          },
          {
            label: 'Categorías',
            to: '/catalog/categories',
            icon: 'ListOrdered',
            permission: 'CATALOG_VIEW',
          },
          {
            label: 'Extras y Opcionales',
            to: '/catalog/modifiers',
            icon: 'UtensilsCrossed',
            permission: 'CATALOG_VIEW',
          },
        ],
      },
      {
        label: 'Menús y promociones',
        items: [
          { label: 'Menús', to: '/catalog/menus', icon: 'BookOpen', permission: 'CATALOG_VIEW' },
          {
            label: 'Plan de Menú',
            to: '/catalog/menu-plans',
            icon: 'CalendarDays',
            permission: 'CATALOG_VIEW',
          },
          {
            label: 'Promociones',
            to: '/catalog/promotions',
            icon: 'Tag',
            permission: 'CATALOG_VIEW',
          },
        ],
      },
      {
        label: 'Recetas e impuestos',
        items: [
          {
            label: 'Recetas y Costos',
            to: '/catalog/recipes',
            icon: 'FlaskConical',
            permission: 'CATALOG_VIEW',
          },
          {
            label: 'Tasas de Impuesto',
            to: '/catalog/tax-rates',
            icon: 'Percent',
            permission: 'CATALOG_VIEW',
          },
        ],
      },
      {
        label: 'Opiniones',
        items: [
          { label: 'Reseñas', to: '/catalog/reviews', icon: 'Star', permission: 'CATALOG_VIEW' },
        ],
      },
    ],
  },
  {
    id: 'kds',
    label: 'Cocina',
    description: 'Comanda tu cocina en tiempo real',
    icon: 'Flame',
    color: '#EF4444',
    basePath: '/kds',
    anyOf: ['KDS_VIEW', 'BRANCH_SETTINGS_EDIT'],
    settingsTo: '/kds/screens',
    fullscreen: true,
    sections: [
      {
        label: 'Pantallas',
        items: [
          { label: 'Cocina', to: '/kds/kitchen', icon: 'ChefHat', permission: 'KDS_VIEW' },
          { label: 'Barra', to: '/kds/bar', icon: 'CreditCard', permission: 'KDS_VIEW' },
          { label: 'Expedición', to: '/kds/expo', icon: 'UtensilsCrossed', permission: 'KDS_VIEW' },
          { label: 'Personalizada', to: '/kds/custom', icon: 'Monitor', permission: 'KDS_VIEW' },
          {
            label: 'Configurar Pantallas',
            to: '/kds/screens',
            icon: 'Monitor',
            permission: 'BRANCH_SETTINGS_EDIT',
          },
        ],
      },
    ],
  },
  {
    id: 'reportes',
    label: 'Reportes',
    description: 'Datos que impulsan tus decisiones',
    icon: 'TrendingUp',
    color: '#9670F7',
    basePath: '/reports',
    anyOf: ['REPORTS_DAILY', 'REPORTS_FINANCIAL_DETAILED'],
    sections: [
      {
        label: 'Resumen',
        items: [
          { label: 'Resumen', to: '/reports', icon: 'LayoutGrid', permission: 'REPORTS_DAILY' },
        ],
      },
      {
        label: 'Análisis',
        items: reportItems('analysis'),
      },
      {
        label: 'Rentabilidad y Control',
        items: reportItems('control'),
      },
      {
        label: 'Cierres',
        items: reportItems('closing'),
      },
      {
        label: 'Exportar',
        items: [
          {
            label: 'Exportar Datos',
            to: '/reports/export',
            icon: 'Download',
            anyOf: ['REPORTS_DAILY', 'REPORTS_FINANCIAL_DETAILED'],
          },
        ],
      },
    ],
  },
  {
    id: 'inventario',
    label: 'Inventario',
    description: 'Control total sobre tu stock',
    icon: 'Boxes',
    color: '#F59E0B',
    basePath: '/inventory',
    anyOf: [
      'INVENTORY_VIEW',
      'INVENTORY_ADJUST',
      'INVENTORY_TRANSFER',
      'SUPPLIER_VIEW',
      'PURCHASE_ORDER_VIEW',
      'DEMAND_FORECAST_VIEW',
    ],
    sections: [
      {
        label: 'Stock',
        items: [
          {
            label: 'Stock Actual',
            to: '/inventory/stock',
            icon: 'Package',
            permission: 'INVENTORY_VIEW',
          },
          {
            label: '¿Qué puedo vender?',
            to: '/inventory/sellable',
            icon: 'PackageCheck',
            permission: 'INVENTORY_VIEW',
            platform: 'mobile',
          },
          {
            label: 'Ajustes',
            to: '/inventory/adjustments',
            icon: 'ClipboardList',
            permission: 'INVENTORY_ADJUST',
            platform: 'web',
          },
          {
            label: 'Movimientos',
            to: '/inventory/movements',
            icon: 'Activity',
            permission: 'INVENTORY_VIEW',
            platform: 'web',
          },
          {
            label: 'Recepción',
            to: '/inventory/receive',
            icon: 'PackagePlus',
            permission: 'INVENTORY_ADJUST',
          },
          {
            label: 'Transferencias',
            to: '/inventory/transfers',
            icon: 'ArrowLeftRight',
            permission: 'INVENTORY_TRANSFER',
            requiresMode: 'DISTRIBUTED',
          },
        ],
      },
      {
        label: 'Compras',
        items: [
          {
            label: 'Proveedores',
            to: '/inventory/suppliers',
            icon: 'Truck',
            permission: 'SUPPLIER_VIEW',
          },
          {
            label: 'Órdenes de Compra',
            to: '/inventory/purchase-orders',
            icon: 'ShoppingBag',
            permission: 'PURCHASE_ORDER_VIEW',
          },
        ],
      },
      {
        label: 'Previsión',
        items: [
          {
            label: 'Pronóstico de Demanda',
            to: '/inventory/forecast',
            icon: 'Activity',
            permission: 'DEMAND_FORECAST_VIEW',
          },
          {
            label: 'Conteos y merma',
            to: '/inventory/opening-counts',
            icon: 'ClipboardList',
            permission: 'INVENTORY_VIEW',
          },
        ],
      },
      {
        label: 'Producción',
        items: [
          {
            label: 'Recetas de producción',
            to: '/inventory/production',
            icon: 'Factory',
            anyOf: ['CATALOG_VIEW', 'INVENTORY_VIEW'],
          },
        ],
      },
    ],
  },
  {
    id: 'reservas',
    label: 'Reservas',
    description: 'Agenda sin complicaciones',
    icon: 'CalendarCheck',
    color: '#14B8A6',
    basePath: '/reservations',
    anyOf: ['RESERVATION_VIEW', 'RESERVATION_MANAGE_AVAILABILITY', 'RESERVATION_MANAGE_SETTINGS'],
    settingsTo: '/reservations/settings',
    sections: [
      {
        label: 'Gestión',
        items: [
          {
            label: 'Calendario',
            to: '/reservations/calendar',
            icon: 'Calendar',
            permission: 'RESERVATION_VIEW',
          },
          {
            label: 'Lista',
            to: '/reservations/list',
            icon: 'List',
            permission: 'RESERVATION_VIEW',
          },
          {
            label: 'Disponibilidad',
            to: '/reservations/availability',
            icon: 'CheckSquare',
            permission: 'RESERVATION_VIEW',
          },
          {
            label: 'Fila de espera',
            to: '/reservations/waitlist',
            icon: 'Clock',
            permission: 'RESERVATION_VIEW',
          },
        ],
      },
      {
        label: 'Ajustes',
        items: [
          {
            label: 'Configuración',
            to: '/reservations/settings',
            icon: 'SlidersHorizontal',
            anyOf: ['RESERVATION_MANAGE_AVAILABILITY', 'RESERVATION_MANAGE_SETTINGS'],
          },
        ],
      },
    ],
  },
  {
    id: 'online',
    label: 'Online',
    description: 'Tu tienda siempre conectada',
    icon: 'Globe',
    color: '#06B6D4',
    basePath: '/online',
    anyOf: [
      'ONLINE_ORDER_VIEW',
      'ONLINE_STORE_MANAGE',
      'WEBSITE_EDIT',
      'DELIVERY_ASSIGN',
      'CUSTOMERS_VIEW',
    ],
    settingsTo: '/online/store',
    sections: [
      {
        label: 'Pedidos',
        items: [
          {
            label: 'Pedidos en línea',
            to: '/online/orders',
            icon: 'ShoppingBag',
            permission: 'ONLINE_ORDER_VIEW',
          },
          {
            label: 'Repartidores',
            to: '/online/couriers',
            icon: 'Truck',
            permission: 'DELIVERY_ASSIGN',
          },
        ],
      },
      {
        label: 'Tienda',
        items: [
          {
            label: 'Configuración Tienda',
            to: '/online/store',
            icon: 'Store',
            permission: 'ONLINE_STORE_MANAGE',
          },
          {
            label: 'Seguidores',
            to: '/online/followers',
            icon: 'Heart',
            permission: 'CUSTOMERS_VIEW',
          },
        ],
      },
      {
        label: 'Web',
        items: [
          {
            label: 'Configuración Web',
            to: '/online/website',
            icon: 'LayoutTemplate',
            permission: 'WEBSITE_EDIT',
          },
        ],
      },
    ],
  },
  {
    id: 'fidelizacion',
    label: 'Fidelización',
    description: 'Clientes que vuelven siempre',
    icon: 'Heart',
    color: '#EC4899',
    basePath: '/loyalty',
    anyOf: ['LOYALTY_VIEW', 'GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM'],
    settingsTo: '/loyalty/programs',
    sections: [
      {
        label: 'Programas',
        items: [
          {
            label: 'Programas de Puntos',
            to: '/loyalty/programs',
            icon: 'Star',
            permission: 'LOYALTY_VIEW',
          },
          {
            label: 'Historial de Redenciones',
            to: '/loyalty/history',
            icon: 'History',
            permission: 'LOYALTY_VIEW',
          },
        ],
      },
      {
        label: 'Tarjetas',
        items: [
          {
            label: 'Tarjetas de Regalo',
            to: '/loyalty/gift-cards',
            icon: 'Gift',
            anyOf: ['GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM'],
          },
        ],
      },
    ],
  },
  {
    id: 'equipo',
    label: 'Equipo',
    description: 'Tu gente, tu mayor activo',
    icon: 'Users',
    color: '#F97316',
    basePath: '/team',
    anyOf: [
      'USERS_VIEW',
      'ROLES_VIEW',
      'INVITATIONS_VIEW',
      'STAFF_SHIFT_CLOCK',
      'STAFF_SHIFT_MANAGE',
    ],
    settingsTo: '/team/roles',
    sections: [
      {
        label: 'Usuarios',
        items: [
          { label: 'Usuarios', to: '/team/users', icon: 'UserCheck', permission: 'USERS_VIEW' },
          {
            label: 'Roles y Permisos',
            to: '/team/roles',
            icon: 'Shield',
            permission: 'ROLES_VIEW',
          },
          {
            label: 'Invitaciones',
            to: '/team/invitations',
            icon: 'Mail',
            permission: 'INVITATIONS_VIEW',
          },
        ],
      },
      {
        label: 'Turnos',
        items: [
          {
            label: 'Turnos de Personal',
            to: '/team/shifts',
            icon: 'Clock',
            anyOf: ['STAFF_SHIFT_CLOCK', 'STAFF_SHIFT_MANAGE'],
          },
        ],
      },
    ],
  },
  {
    id: 'configuracion',
    label: 'Configuración',
    description: 'Personaliza cada detalle',
    icon: 'SlidersHorizontal',
    color: '#78889F',
    basePath: '/settings',
    anyOf: [
      'BRANCH_SETTINGS_EDIT',
      'SETTINGS_PAYMENT_METHODS_VIEW',
      'ONLINE_STORE_MANAGE',
      'SETTINGS_PRINTERS_VIEW',
      'SETTINGS_GENERAL_EDIT',
      'BRANCH_VIEW',
      'DTE_CONFIG_EDIT',
      'SETTINGS_AUDIT_VIEW',
      'SETTINGS_INTEGRATIONS_MANAGE',
      'SETTINGS_SEQUENCES_EDIT',
    ],
    landing: '/settings',
    sections: [
      {
        label: 'Esta sucursal',
        items: [
          {
            label: 'Terminal de ventas',
            hint: 'Qué pedidos acepta y cómo imprime',
            to: '/settings/apps/pos',
            icon: 'UtensilsCrossed',
            anyOf: ['BRANCH_SETTINGS_EDIT', 'SETTINGS_PAYMENT_METHODS_VIEW', 'ONLINE_STORE_MANAGE'],
          },
          {
            label: 'Horario de atención',
            hint: 'Cuándo abre y cierra',
            to: '/settings/hours',
            icon: 'CalendarDays',
            permission: 'BRANCH_EDIT',
            platform: 'mobile',
          },
          {
            label: 'Métodos de pago',
            hint: 'Efectivo, tarjetas, transferencias y recargos',
            to: '/settings/payment-methods',
            icon: 'CreditCard',
            anyOf: ['SETTINGS_PAYMENT_METHODS_VIEW', 'BRANCH_SETTINGS_EDIT'],
          },
          {
            label: 'Impresoras',
            hint: 'Térmicas, comandas y comprobantes',
            to: '/settings/printers',
            icon: 'Printer',
            permission: 'SETTINGS_PRINTERS_VIEW',
          },
          {
            label: 'Cola de impresión',
            hint: 'Qué quedó sin imprimir',
            to: '/settings/print-queue',
            icon: 'ClipboardList',
            permission: 'SETTINGS_PRINTERS_VIEW',
          },
          {
            label: 'Impuestos',
            hint: 'IVA incluido o agregado, y las tasas',
            to: '/settings/taxes',
            icon: 'Percent',
            anyOf: ['BRANCH_SETTINGS_EDIT', 'CATALOG_VIEW'],
          },
          {
            label: 'Datos de la sucursal',
            hint: 'Nombre, dirección y ticket',
            to: '/settings/branch',
            icon: 'Building2',
            permission: 'BRANCH_SETTINGS_EDIT',
          },
        ],
      },
      {
        label: 'Tu negocio',
        items: [
          {
            label: 'Identidad y recibo',
            hint: 'Nombre, logo y textos del recibo',
            to: '/settings/general',
            icon: 'Receipt',
            permission: 'SETTINGS_GENERAL_EDIT',
          },
          {
            label: 'Sucursales',
            hint: 'Locales del negocio',
            to: '/settings/branches',
            icon: 'MapPin',
            permission: 'BRANCH_VIEW',
          },
          {
            label: 'Aplicaciones',
            hint: 'Dónde se configura cada app',
            to: '/settings/apps',
            icon: 'LayoutGrid',
            anyOf: ['BRANCH_SETTINGS_EDIT', 'SETTINGS_PAYMENT_METHODS_VIEW'],
          },
          {
            label: 'Plantillas de correo',
            hint: 'Los correos que reciben tus clientes',
            to: '/settings/email-templates',
            icon: 'Mail',
            permission: 'BRANCH_SETTINGS_EDIT',
            platform: 'web',
          },
        ],
      },
      {
        label: 'Fiscal',
        items: [
          {
            label: 'DTE / Boletas',
            hint: 'Emisión electrónica con el SII',
            to: '/settings/dte',
            icon: 'FileText',
            permission: 'DTE_CONFIG_EDIT',
            platform: 'web',
          },
          {
            label: 'Numeración de documentos',
            hint: 'Cómo se numeran tickets y boletas',
            to: '/settings/sequences',
            icon: 'Hash',
            anyOf: ['BRANCH_VIEW', 'SETTINGS_SEQUENCES_EDIT'],
          },
        ],
      },
      {
        label: 'Integraciones y control',
        items: [
          {
            label: 'Integraciones (API)',
            hint: 'Llaves para conectar otros sistemas',
            to: '/settings/integrations',
            icon: 'KeyRound',
            permission: 'SETTINGS_INTEGRATIONS_MANAGE',
          },
          {
            label: 'Registro de actividad',
            hint: 'Quién hizo qué y cuándo',
            to: '/settings/audit',
            icon: 'ScrollText',
            permission: 'SETTINGS_AUDIT_VIEW',
          },
        ],
      },
      {
        label: 'Tu cuenta',
        items: [
          { label: 'Mi cuenta', hint: 'Tus datos y tu PIN', to: '/mi-cuenta', icon: 'UserCheck' },
          {
            label: 'Sesiones activas',
            hint: 'Dónde está abierta tu cuenta',
            to: '/settings/sessions',
            icon: 'Activity',
            platform: 'mobile',
          },
        ],
      },
    ],
  },
];

/**
 * Also the colour of `rurezo`, but written out separately: changing one doesn't change the other.
 */
const DEFAULT_APP_COLOR = '#10B981';

/**
 * Paths are compared as a whole, so `/kds` gives `#EF4444`, while `/kds/kitchen` matches no app
 * and gives the fallback. Callers that have the path of a page must pass the `basePath` of its
 * app. Grants play no part, so the colour is found even for an app that the user can't open.
 */
export const appColorFor = (basePath: string, fallback = DEFAULT_APP_COLOR): string =>
  NAVIGATION_DATA.find((app) => app.basePath === basePath)?.color ?? fallback;
