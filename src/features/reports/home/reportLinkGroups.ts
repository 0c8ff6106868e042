import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Boxes from 'lucide-react-native/icons/boxes';
import Building2 from 'lucide-react-native/icons/building-2';
import ChartLine from 'lucide-react-native/icons/chart-line';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Download from 'lucide-react-native/icons/download';
import Flame from 'lucide-react-native/icons/flame';
import Lightbulb from 'lucide-react-native/icons/lightbulb';
import Percent from 'lucide-react-native/icons/percent';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Scale from 'lucide-react-native/icons/scale';
import Trophy from 'lucide-react-native/icons/trophy';
import Undo2 from 'lucide-react-native/icons/undo-2';
import UserCheck from 'lucide-react-native/icons/user-check';
import type { PageLinkGroup } from '@/shell/pages/LinkGroups';
import { colors } from '@/ui/tokens';

type Access = { canDaily: boolean; canDetailed: boolean };

type GatedGroup = PageLinkGroup & { isOpen: (access: Access) => boolean };

const forBoth = ({ canDaily, canDetailed }: Access) => canDaily || canDetailed;
const forDaily = ({ canDaily }: Access) => canDaily;
const forDetailed = ({ canDetailed }: Access) => canDetailed;

const GROUPS: readonly GatedGroup[] = [
  {
    title: 'Recomendado',
    isOpen: forBoth,
    links: [
      {
        label: 'Sugerencias',
        hint: 'Qué hacer con estos números',
        to: '/reports/insights',
        icon: Lightbulb,
        tone: '#A78BFA',
      },
    ],
  },
  {
    title: 'Análisis',
    isOpen: forDaily,
    links: [
      {
        label: 'Tendencia de ventas',
        hint: 'Evolución, canal y categoría',
        to: '/reports/sales',
        icon: ChartLine,
        tone: colors.accent,
      },
      {
        label: 'Top productos',
        hint: 'Más y menos vendidos',
        to: '/reports/top-products',
        icon: Trophy,
        tone: '#38BDF8',
      },
      {
        label: 'Pagos y propinas',
        hint: 'Cómo cobra el negocio',
        to: '/reports/payment-methods',
        icon: CreditCard,
        tone: '#A78BFA',
      },
      {
        label: 'Mapa de calor',
        hint: 'Horas y días de mayor actividad',
        to: '/reports/heatmap',
        icon: Flame,
        tone: colors.warning,
      },
      {
        label: 'Sucursales',
        hint: 'Comparativa de ventas',
        to: '/reports/sales-by-branch',
        icon: Building2,
        tone: '#2DD4BF',
      },
    ],
  },
  {
    title: 'Rentabilidad y control',
    isOpen: forDetailed,
    links: [
      {
        label: 'Margen',
        hint: 'Rentabilidad por producto',
        to: '/reports/margin',
        icon: Percent,
        tone: colors.success,
      },
      {
        label: 'Arqueo de caja',
        hint: 'Descuadre por cajero',
        to: '/reports/cash-variance',
        icon: Scale,
        tone: colors.warning,
      },
      {
        label: 'Cobros entre cajas',
        hint: 'Órdenes tomadas y cobradas por distintos cajeros',
        to: '/reports/cross-cashier-settlements',
        icon: ArrowLeftRight,
        tone: '#38BDF8',
      },
      {
        label: 'Rendimiento por cajero',
        hint: 'Ventas, devoluciones y alertas',
        to: '/reports/cashier-performance',
        icon: UserCheck,
        tone: '#A78BFA',
      },
      {
        label: 'Devoluciones y descuentos',
        hint: 'Control de ajustes',
        to: '/reports/refunds-discounts',
        icon: Undo2,
        tone: colors.danger,
      },
      {
        label: 'Inventario',
        hint: 'Valorización y bajo stock',
        to: '/reports/inventory',
        icon: Boxes,
        tone: '#2DD4BF',
      },
    ],
  },
  {
    title: 'Cierres',
    isOpen: forDaily,
    links: [
      {
        label: 'Cierre Z',
        hint: 'Cierre de caja de hoy',
        to: '/reports/z-report',
        icon: ReceiptText,
        tone: colors.accent,
      },
    ],
  },
  {
    title: 'Exportar',
    isOpen: forBoth,
    links: [
      {
        label: 'Exportar datos',
        hint: 'Cualquier reporte en CSV o XLSX',
        to: '/reports/export',
        icon: Download,
        tone: '#38BDF8',
      },
    ],
  },
];

/** The reports that somebody may open, by what they are for. */
export const reportLinkGroups = (access: Access): PageLinkGroup[] =>
  GROUPS.filter(({ isOpen }) => isOpen(access)).map(({ title, links }) => ({ title, links }));
