/*
 * Decides which links the inventory menu offers, from the user's permissions and the way the
 * business counts its stock. Each link depends on its flags; refused links are dropped, and a
 * group left empty disappears together with its title. Groups and links keep the order in which
 * they are written. LINKS holds the fixed texts, routes, icons and colours, and the result depends
 * on the two arguments alone, with no hook involved.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import ChartLine from 'lucide-react-native/icons/chart-line';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Factory from 'lucide-react-native/icons/factory';
import Package from 'lucide-react-native/icons/package';
import PackageCheck from 'lucide-react-native/icons/package-check';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import Truck from 'lucide-react-native/icons/truck';
import type { PageLink, PageLinkGroup } from '@/shell/pages/LinkGroups';
import { colors } from '@/ui/tokens';

/** What the user may do in the active branch, and how the business counts. */
type SectionFlags = {
  /**
   * Opens the current stock, what can be sold and the opening counts, and is one of two ways to
   * the production recipes.
   */
  canView: boolean;
  canAdjust: boolean;
  /**
   * Not enough by itself: transfers also need distributed, since they move stock between branches.
   */
  canTransfer: boolean;
  /**
   * Opens the list of what to reorder; seeing the purchase orders has a flag of its own.
   */
  canOrder: boolean;
  canViewSuppliers: boolean;
  canViewPurchaseOrders: boolean;
  canForecast: boolean;
  /**
   * Enough by itself for the production recipes, even without canView.
   */
  canViewCatalog: boolean;
  /** Each branch counts its own stock. */
  distributed: boolean;
};

/** The sections of the inventory that the user can open. */
export function inventorySectionGroups(may: SectionFlags, appColor: string): PageLinkGroup[] {
  // A refused link is exactly false, because && passes on its left side, and the filter below
  // tests for just that value.
  const groups: { title: string; links: (PageLink | false)[] }[] = [
    {
      title: 'Stock',
      links: [
        may.canView && { ...LINKS.stock, tone: appColor },
        may.canView && LINKS.sellable,
        may.canView && LINKS.openingCounts,
        may.canAdjust && LINKS.receive,
        may.canTransfer && may.distributed && LINKS.transfers,
      ],
    },
    {
      title: 'Compras',
      links: [
        may.canOrder && LINKS.restock,
        may.canViewSuppliers && LINKS.suppliers,
        may.canViewPurchaseOrders && LINKS.purchaseOrders,
      ],
    },
    { title: 'Previsión', links: [may.canForecast && LINKS.forecast] },
    { title: 'Producción', links: [(may.canViewCatalog || may.canView) && LINKS.production] },
  ];
  // The links are filtered first, since a group is known to be empty only once its false entries
  // are gone. With canForecast as the single true flag, three groups end up without links and
  // 'Previsión' alone remains.
  return groups
    .map(({ title, links }) => ({ title, links: links.filter((link) => link !== false) }))
    .filter(({ links }) => links.length > 0);
}

/**
 * The stock entry has no tone, so the function adds appColor as it copies the entry; the others
 * are passed on as they stand. The object may be declared below the function because it is read
 * when the function is called, not when it is defined.
 */
const LINKS = {
  stock: {
    label: 'Stock actual',
    hint: 'Buscar, ajustar y ver el valor',
    to: '/inventory/stock',
    icon: Package,
  },
  sellable: {
    label: '¿Qué puedo vender?',
    hint: 'Unidades que alcanzan y qué las frena',
    to: '/inventory/sellable',
    icon: PackageCheck,
    tone: colors.success,
  },
  openingCounts: {
    label: 'Conteos y merma',
    hint: 'Conteo de apertura y bajas',
    to: '/inventory/opening-counts',
    icon: ClipboardList,
    tone: '#A78BFA',
  },
  receive: {
    label: 'Recepción',
    hint: 'Cargar lo que llegó',
    to: '/inventory/receive',
    icon: PackagePlus,
    tone: colors.success,
  },
  transfers: {
    label: 'Transferencias',
    hint: 'Mover stock entre sucursales',
    to: '/inventory/transfers',
    icon: ArrowLeftRight,
    tone: '#38BDF8',
  },
  restock: {
    label: 'A reponer',
    hint: 'Lo que falta, agrupado por proveedor',
    to: '/inventory/restock',
    icon: ShoppingCart,
    tone: colors.danger,
  },
  suppliers: {
    label: 'Proveedores',
    hint: 'Contactos y sus productos',
    to: '/inventory/suppliers',
    icon: Truck,
    tone: '#38BDF8',
  },
  purchaseOrders: {
    label: 'Órdenes de compra',
    hint: 'Pedidos enviados y por recibir',
    to: '/inventory/purchase-orders',
    icon: ShoppingBag,
    tone: colors.warning,
  },
  forecast: {
    label: 'Pronóstico de demanda',
    hint: 'Qué vas a necesitar',
    to: '/inventory/forecast',
    icon: ChartLine,
    tone: '#A78BFA',
  },
  production: {
    label: 'Recetas de producción',
    hint: 'Producir e insumir en lote',
    to: '/inventory/production',
    icon: Factory,
    tone: '#F472B6',
  },
} as const;
