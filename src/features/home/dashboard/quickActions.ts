/*
 * Turns a fixed table of shortcuts into the ones this person may use. Each entry names the
 * capability it needs and the app whose colour it borrows; buildQuickActions filters by the first,
 * resolves the second and adds the badge. The table's order is the order of the result.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import Wallet from 'lucide-react-native/icons/wallet';
import Zap from 'lucide-react-native/icons/zap';
import { appColorFor } from '@/core/navigation/navigationData';
import type { HomeSummary } from '@/domain/reports/homeSummaryQuery';
import type { Icon } from '@/ui/icon';
import type { HomeCaps } from './useHomeCaps';

export type QuickActionItem = {
  key: string;
  label: string;
  icon: Icon;
  tint: string;
  href: string;
  badge: number | null;
};

/**
 * Tint and badge are left out because they are worked out on each call.
 */
type Action = Omit<QuickActionItem, 'tint' | 'badge'> & {
  cap: keyof HomeCaps;
  /** The base path of the app that lends its colour. */
  app: string;
};

/**
 * The app can differ from where the action leads: "Pedidos" opens /orders in the colour of
 * /online. Two entries share canOrder, so selling and tables come and go together.
 */
const ACTIONS: readonly Action[] = [
  { key: 'pos', label: 'Vender', icon: Zap, href: '/pos', app: '/pos', cap: 'canOrder' },
  {
    key: 'online',
    label: 'Pedidos',
    icon: ClipboardList,
    href: '/orders',
    app: '/online',
    cap: 'canOnline',
  },
  { key: 'cash', label: 'Caja', icon: Wallet, href: '/pos-session', app: '/pos', cap: 'canCash' },
  {
    key: 'tables',
    label: 'Mesas',
    icon: LayoutGrid,
    href: '/pos-tables',
    app: '/pos',
    cap: 'canOrder',
  },
  {
    key: 'receive',
    label: 'Recibir',
    icon: PackagePlus,
    href: '/inventory/receive',
    app: '/inventory',
    cap: 'canReceive',
  },
  {
    key: 'reservas',
    label: 'Reservas',
    icon: CalendarDays,
    href: '/reservations',
    app: '/reservations',
    cap: 'canReservations',
  },
  {
    key: 'catalog',
    label: 'Catálogo',
    icon: BookOpen,
    href: '/catalog',
    app: '/catalog',
    cap: 'canViewCatalog',
  },
];

/**
 * Takes cap and app out of the result, which callers have no use for. A count of 0 stays 0, while
 * an unknown one becomes null. The badge hangs on the key "online", so renaming that key would
 * lose it.
 */
export const buildQuickActions = (caps: HomeCaps, summary?: HomeSummary): QuickActionItem[] =>
  ACTIONS.filter(({ cap }) => caps[cap]).map(({ cap, app, ...action }) => ({
    ...action,
    tint: appColorFor(app),
    badge: action.key === 'online' ? (summary?.onlinePending?.count ?? null) : null,
  }));
