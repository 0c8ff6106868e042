import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Boxes from 'lucide-react-native/icons/boxes';
import ChartLine from 'lucide-react-native/icons/chart-line';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Percent from 'lucide-react-native/icons/percent';
import Scale from 'lucide-react-native/icons/scale';
import Trophy from 'lucide-react-native/icons/trophy';
import Undo2 from 'lucide-react-native/icons/undo-2';
import UserCheck from 'lucide-react-native/icons/user-check';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import type { Icon } from '@/ui/icon';

export type ExportTarget = {
  /** The report's place in the service. */
  path: string;
  label: string;
  hint: string;
  icon: Icon;
  /** What the names of its files begin with. */
  file: string;
  permission: PermissionKey;
};

const { REPORTS_DAILY, REPORTS_FINANCIAL_DETAILED } = PERMISSIONS;

const TARGETS: readonly ExportTarget[] = [
  {
    path: 'sales-trend',
    label: 'Tendencia de ventas',
    hint: 'Ventas por período, canal y categoría',
    icon: ChartLine,
    file: 'ventas-tendencia',
    permission: REPORTS_DAILY,
  },
  {
    path: 'product-performance',
    label: 'Top & Bottom productos',
    hint: 'Más y menos vendidos',
    icon: Trophy,
    file: 'productos',
    permission: REPORTS_DAILY,
  },
  {
    path: 'payments-summary',
    label: 'Pagos y propinas',
    hint: 'Cobros por método y propinas',
    icon: CreditCard,
    file: 'pagos-propinas',
    permission: REPORTS_DAILY,
  },
  {
    path: 'margin',
    label: 'Rentabilidad / Margen',
    hint: 'Ingreso, costo y margen por ítem',
    icon: Percent,
    file: 'margen',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
  {
    path: 'cash-variance',
    label: 'Caja / Arqueo por cajero',
    hint: 'Esperado, contado y diferencia',
    icon: Scale,
    file: 'arqueo-caja',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
  {
    path: 'cashier-performance',
    label: 'Rendimiento por cajero',
    hint: 'Ventas, devoluciones y alertas',
    icon: UserCheck,
    file: 'rendimiento-cajeros',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
  {
    path: 'cross-cashier-settlements',
    label: 'Cobros entre cajas',
    hint: 'Órdenes tomadas y cobradas por distintos cajeros',
    icon: ArrowLeftRight,
    file: 'cobros-entre-cajas',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
  {
    path: 'refunds-discounts',
    label: 'Devoluciones y descuentos',
    hint: 'Ajustes por motivo y autorizante',
    icon: Undo2,
    file: 'devoluciones-descuentos',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
  {
    path: 'inventory',
    label: 'Inventario',
    hint: 'Valorización y bajo stock',
    icon: Boxes,
    file: 'inventario',
    permission: REPORTS_FINANCIAL_DETAILED,
  },
];

type Access = { canDaily: boolean; canDetailed: boolean };

/** The reports that somebody may take home as a file. */
export const exportTargetsFor = ({ canDaily, canDetailed }: Access): ExportTarget[] =>
  TARGETS.filter(({ permission }) =>
    permission === REPORTS_FINANCIAL_DETAILED ? canDetailed : canDaily,
  );
