import type { NavIconKey } from './navIconKeys';

type ReportRight = 'REPORTS_DAILY' | 'REPORTS_FINANCIAL_DETAILED';

/** The colours that the menu of reports knows. */
export type ReportTone = 'accent' | 'success' | 'warning' | 'danger' | 'sky' | 'violet' | 'teal';

export type ReportGroup = 'analysis' | 'control' | 'closing';

type Report = {
  readonly right: ReportRight;
  readonly group: ReportGroup;
  /** In the navigation and its search, which the web version has, too. */
  readonly label: string;
  readonly icon: NavIconKey;
  /** In the menu that the reports open with. */
  readonly menu: {
    readonly label?: string;
    readonly hint: string;
    readonly icon?: NavIconKey;
    readonly tone: ReportTone;
  };
  /** Among the buttons that people arrange in the dock: `id` is kept on their devices. */
  readonly dock?: {
    readonly id: string;
    readonly label?: string;
    readonly pinnedByDefault?: true;
  };
  /** Among the files to take home; left out, the service builds none. */
  readonly file?: {
    /** The report's place in the service. */
    readonly path: string;
    /** What the names of its files begin with. */
    readonly name: string;
    readonly label?: string;
    readonly hint?: string;
  };
};

/**
 * One row for each report, by the name in its address: navigation, search, dock, menu, exports and the guards of
 * the pages read it. A new report has its row here, its route in `src/app/(app)/reports` and its query in
 * `src/domain/reports`.
 */
export const REPORTS = {
  sales: {
    right: 'REPORTS_DAILY',
    group: 'analysis',
    label: 'Tendencia de ventas',
    icon: 'TrendingUp',
    menu: { hint: 'Evolución, canal y categoría', icon: 'ChartLine', tone: 'accent' },
    dock: { id: 'reports.sales', label: 'Ventas', pinnedByDefault: true },
    file: {
      path: 'sales-trend',
      name: 'ventas-tendencia',
      hint: 'Ventas por período, canal y categoría',
    },
  },
  'top-products': {
    right: 'REPORTS_DAILY',
    group: 'analysis',
    label: 'Top & Bottom Productos',
    icon: 'BarChart3',
    menu: { label: 'Top productos', hint: 'Más y menos vendidos', icon: 'Trophy', tone: 'sky' },
    dock: { id: 'reports.top-products', label: 'Top productos', pinnedByDefault: true },
    file: { path: 'product-performance', name: 'productos', label: 'Top & Bottom productos' },
  },
  heatmap: {
    right: 'REPORTS_DAILY',
    group: 'analysis',
    label: 'Heatmap hora×día',
    icon: 'Activity',
    menu: {
      label: 'Mapa de calor',
      hint: 'Horas y días de mayor actividad',
      icon: 'Flame',
      tone: 'warning',
    },
  },
  'payment-methods': {
    right: 'REPORTS_DAILY',
    group: 'analysis',
    label: 'Pagos y Propinas',
    icon: 'CreditCard',
    menu: { label: 'Pagos y propinas', hint: 'Cómo cobra el negocio', tone: 'violet' },
    dock: { id: 'reports.payments', label: 'Pagos' },
    file: {
      path: 'payments-summary',
      name: 'pagos-propinas',
      hint: 'Cobros por método y propinas',
    },
  },
  'sales-by-branch': {
    right: 'REPORTS_DAILY',
    group: 'analysis',
    label: 'Comparativa Sucursales',
    icon: 'Building2',
    menu: { label: 'Sucursales', hint: 'Comparativa de ventas', tone: 'teal' },
  },
  margin: {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Margen',
    icon: 'Percent',
    menu: { hint: 'Rentabilidad por producto', tone: 'success' },
    file: {
      path: 'margin',
      name: 'margen',
      label: 'Rentabilidad / Margen',
      hint: 'Ingreso, costo y margen por ítem',
    },
  },
  'cash-variance': {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Caja / Arqueo',
    icon: 'Banknote',
    menu: {
      label: 'Arqueo de caja',
      hint: 'Descuadre por cajero',
      icon: 'Scale',
      tone: 'warning',
    },
    file: {
      path: 'cash-variance',
      name: 'arqueo-caja',
      label: 'Caja / Arqueo por cajero',
      hint: 'Esperado, contado y diferencia',
    },
  },
  'cross-cashier-settlements': {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Cobros entre cajas',
    icon: 'ArrowLeftRight',
    menu: { hint: 'Órdenes tomadas y cobradas por distintos cajeros', tone: 'sky' },
    file: { path: 'cross-cashier-settlements', name: 'cobros-entre-cajas' },
  },
  'cashier-performance': {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Rendimiento por Cajero',
    icon: 'UserCheck',
    menu: {
      label: 'Rendimiento por cajero',
      hint: 'Ventas, devoluciones y alertas',
      tone: 'violet',
    },
    file: { path: 'cashier-performance', name: 'rendimiento-cajeros' },
  },
  'refunds-discounts': {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Devoluciones y Descuentos',
    icon: 'History',
    menu: {
      label: 'Devoluciones y descuentos',
      hint: 'Control de ajustes',
      icon: 'Undo2',
      tone: 'danger',
    },
    file: {
      path: 'refunds-discounts',
      name: 'devoluciones-descuentos',
      hint: 'Ajustes por motivo y autorizante',
    },
  },
  inventory: {
    right: 'REPORTS_FINANCIAL_DETAILED',
    group: 'control',
    label: 'Inventario',
    icon: 'Boxes',
    menu: { hint: 'Valorización y bajo stock', tone: 'teal' },
    file: { path: 'inventory', name: 'inventario' },
  },
  'z-report': {
    right: 'REPORTS_DAILY',
    group: 'closing',
    label: 'Cierre Z',
    icon: 'ReceiptText',
    menu: { hint: 'Cierre de caja de hoy', tone: 'accent' },
    dock: { id: 'reports.z' },
  },
} as const satisfies Readonly<Record<string, Report>>;

/** Its page has the address "/reports/" and this. */
export type ReportName = keyof typeof REPORTS;

/** The reports of which the service builds files, by their place there. */
export type ReportFilePath = Extract<
  (typeof REPORTS)[ReportName],
  { readonly file: object }
>['file']['path'];

export const reportPath = (name: ReportName) => `/reports/${name}` as const;

/** All of them, as the navigation lists them. */
export const reportRows: readonly (Report & { readonly name: ReportName })[] = Object.entries(
  REPORTS,
).map(([name, row]) => ({ ...row, name: name as ReportName }));

export const reportItems = (group: ReportGroup) =>
  reportRows
    .filter((row) => row.group === group)
    .map(({ name, label, icon, right }) => ({
      label,
      to: reportPath(name),
      icon,
      permission: right,
    }));
