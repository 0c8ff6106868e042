/*
 * Decides where a permission is shown: under which area of the business, under which module, and
 * in what order. A module's code is looked up in one table, which gives its label, its order and
 * usually an area, and the area's id leads to a second table with its looks. The platform's own
 * permissions are sorted out before that lookup. The grouping functions do not sort them out: they
 * keep every permission they are given, so a caller that must not show some has to filter first.
 */
import { compareEs } from '@/core/text/collation';

/** What a role or a person can be allowed to do, as the server knows it. */
export type Permission = {
  id: string;
  key: string;
  /** "POS"; some have none. */
  module?: string | null;
  /** An area within the module. */
  subapp?: string | null;
  /** "TENANT_ONLY" can't be limited to one branch. */
  scope: 'TENANT_ONLY' | 'BRANCH_SCOPED';
  description?: string | null;
};

/**
 * The table of areas is keyed by this type, so an id added here does not compile until it has an
 * entry there.
 */
type PermissionAppId =
  | 'ventas'
  | 'catalogo'
  | 'inventario'
  | 'kds'
  | 'online'
  | 'reservas'
  | 'fidelizacion'
  | 'reportes'
  | 'finanzas'
  | 'equipo'
  | 'configuracion';

export type PermissionApp = {
  id: PermissionAppId;
  label: string;
  color: string;
  icon: string;
  /**
   * Areas are sorted by this number alone. The steps of ten leave room to put one in between
   * without renumbering.
   */
  order: number;
};

/** The areas of a business by which people look for a permission. */
export const PERMISSION_APPS: Readonly<Record<PermissionAppId, PermissionApp>> = {
  ventas: { id: 'ventas', label: 'Rurezo', color: '#1AE06D', icon: 'Zap', order: 10 },
  catalogo: { id: 'catalogo', label: 'Catálogo', color: '#2B6FCC', icon: 'BookOpen', order: 20 },
  inventario: { id: 'inventario', label: 'Inventario', color: '#1A8A42', icon: 'Boxes', order: 30 },
  kds: { id: 'kds', label: 'Cocina', color: '#C43028', icon: 'Flame', order: 40 },
  online: { id: 'online', label: 'Online', color: '#4240B8', icon: 'Globe', order: 50 },
  reservas: {
    id: 'reservas',
    label: 'Reservas',
    color: '#0882A8',
    icon: 'CalendarCheck',
    order: 60,
  },
  fidelizacion: {
    id: 'fidelizacion',
    label: 'Fidelización',
    color: '#E0366E',
    icon: 'Heart',
    order: 70,
  },
  reportes: { id: 'reportes', label: 'Reportes', color: '#7A3DBF', icon: 'TrendingUp', order: 80 },
  finanzas: { id: 'finanzas', label: 'Finanzas', color: '#2D6A6A', icon: 'Landmark', order: 90 },
  equipo: { id: 'equipo', label: 'Equipo', color: '#C42550', icon: 'Users', order: 100 },
  configuracion: {
    id: 'configuracion',
    label: 'Configuración',
    color: '#525760',
    icon: 'SlidersHorizontal',
    order: 110,
  },
};

/**
 * Object.values makes a new array, so sorting in place does not touch the shared table.
 */
export const sortedApps = (): PermissionApp[] =>
  Object.values(PERMISSION_APPS).sort((a, b) => a.order - b.order);

/**
 * Without an app the module has a label and a place in the order, but its permissions belong to no
 * area.
 */
type Module = { app?: PermissionAppId; label: string; order: number };

/**
 * The undefined in the type makes each lookup handle a code that is not listed. The order here is
 * separate from that of the areas: DTE has 95 and BANK_RECONCILIATION 80, though both belong to
 * finanzas.
 */
const MODULES: Readonly<Record<string, Module | undefined>> = {
  POS: { app: 'ventas', label: 'Punto de Venta', order: 10 },
  KDS: { app: 'kds', label: 'Cocina (KDS)', order: 20 },
  INVENTORY: { app: 'inventario', label: 'Inventario', order: 30 },
  CATALOG: { app: 'catalogo', label: 'Catálogo', order: 40 },
  COMMERCE: { app: 'online', label: 'Pedidos Online', order: 50 },
  DELIVERY: { app: 'online', label: 'Delivery', order: 55 },
  WEBSITE: { app: 'online', label: 'Sitio Web', order: 56 },
  RESERVATIONS: { app: 'reservas', label: 'Reservas', order: 60 },
  LOYALTY: { app: 'fidelizacion', label: 'Fidelización', order: 65 },
  GIFT_CARD: { app: 'fidelizacion', label: 'Gift Cards', order: 66 },
  CRM: { app: 'fidelizacion', label: 'CRM / Clientes', order: 67 },
  STAFF_SHIFT: { app: 'equipo', label: 'Turnos del Personal', order: 70 },
  REPORTS: { app: 'reportes', label: 'Reportes', order: 75 },
  BANK_RECONCILIATION: { app: 'finanzas', label: 'Conciliación Bancaria', order: 80 },
  DEMAND_FORECAST: { app: 'inventario', label: 'Pronóstico de Demanda', order: 81 },
  USERS: { app: 'equipo', label: 'Usuarios', order: 90 },
  ROLES: { app: 'equipo', label: 'Roles y Permisos', order: 91 },
  TEAM: { app: 'equipo', label: 'Invitaciones', order: 92 },
  BRANCH: { app: 'configuracion', label: 'Sucursales', order: 93 },
  SETTINGS: { app: 'configuracion', label: 'Configuración', order: 94 },
  DTE: { app: 'finanzas', label: 'Facturación Electrónica', order: 95 },
  GENERAL: { label: 'General', order: 500 },
  SUPER_ADMIN: { label: 'Plataforma (Super Admin)', order: 999 },
};

/** After the general ones and before the platform's. */
const UNKNOWN_MODULE_ORDER = 998;

/** The server may send modules that this version doesn't know. */
export const moduleLabel = (module: string) => MODULES[module]?.label ?? module;
/**
 * Unknown modules all get 998, so a sort by this number leaves them in the order in which they
 * came. A listed module stays ahead of them only with a number below that.
 */
export const moduleOrder = (module: string) => MODULES[module]?.order ?? UNKNOWN_MODULE_ORDER;

/**
 * Null means either an unknown module or a known one without an area, such as GENERAL. Callers
 * can't tell the two apart.
 */
export function appForModule(module: string): PermissionApp | null {
  const app = MODULES[module]?.app;
  return app ? PERMISSION_APPS[app] : null;
}

/**
 * Just the two fields that decide the place, so something that is not a full permission can be
 * asked about as well.
 */
type Placed = Pick<Permission, 'key' | 'module'>;

/** The platform operator's own permissions: no business sees, counts or gives them. */
export const isPermissionUiExcluded = ({ key, module }: Placed) =>
  module === 'SUPER_ADMIN' || key.startsWith('SUPER_ADMIN_');

/** Null for what no role's page lists. */
export const appForPermission = (permission: Placed): PermissionApp | null =>
  isPermissionUiExcluded(permission) ? null : appForModule(permission.module ?? '');

/**
 * Within a group the permissions are in the order of their keys, because the list is sorted before
 * it is split.
 */
export type ModuleGroup = { module: string; permissions: Permission[] };
/**
 * The subapp is null for permissions whose own is missing, null or empty, so there is at most one
 * such group. When it is compared with a named one, Number(!null) - Number(!'Caja') is 1 - 0,
 * which puts it behind.
 */
export type SubappGroup = { subapp: string | null; permissions: Permission[] };

/**
 * An empty module counts as GENERAL just like a missing one, which ?? would not do. The groups are
 * sorted by the code of the module, not by moduleOrder or by its label.
 */
export const groupPermissionsByModule = (permissions: readonly Permission[]): ModuleGroup[] =>
  [...grouped(permissions, ({ module }) => module || 'GENERAL')]
    .map(([module, members]) => ({ module, permissions: members }))
    .sort((a, b) => compareEs(a.module, b.module));

/** What belongs to no area comes last. */
export const groupBySubapp = (permissions: readonly Permission[]): SubappGroup[] =>
  [...grouped(permissions, ({ subapp }) => subapp || null)]
    .map(([subapp, members]) => ({ subapp, permissions: members }))
    .sort((a, b) =>
      a.subapp && b.subapp ? compareEs(a.subapp, b.subapp) : Number(!a.subapp) - Number(!b.subapp),
    );

/**
 * Splits a list by whatever name nameOf gives. Each permission lands in exactly one group, and a
 * name that nobody has gets no group.
 */
function grouped<Name>(permissions: readonly Permission[], nameOf: (one: Permission) => Name) {
  // A Map keeps null as a key of its own, where a plain object would turn it into the text "null".
  const groups = new Map<Name, Permission[]>();
  // Sorts a copy, since sort works in place and the list belongs to the caller. Sorting once here
  // keeps each group in order, as members are appended one after the other.
  for (const one of [...permissions].sort((a, b) => compareEs(a.key, b.key))) {
    groups.set(nameOf(one), [...(groups.get(nameOf(one)) ?? []), one]);
  }
  return groups;
}
