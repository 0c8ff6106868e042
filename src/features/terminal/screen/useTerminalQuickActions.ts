/*
 * Builds the list of quick actions for the terminal and hands it to the shell. Browsing, view and
 * dining mode are there for everyone; the others depend on a permission, on a last sale or on a
 * drawer that can be opened. Several actions just open a tool through open, which the page turns
 * into a sheet. Voiding goes through openToVoid first, because the order's state decides between
 * void, refund and the list of unsent sales.
 */
import Archive from 'lucide-react-native/icons/archive';
import Ban from 'lucide-react-native/icons/ban';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import List from 'lucide-react-native/icons/list';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import Printer from 'lucide-react-native/icons/printer';
import Receipt from 'lucide-react-native/icons/receipt';
import Search from 'lucide-react-native/icons/search';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Tags from 'lucide-react-native/icons/tags';
import { addToast } from '@/core/notices/addToast';
import { useCan, useCanAny } from '@/core/permissions/grants';
import { DINING_MODE_LABELS } from '@/domain/orders/labels/diningModeLabels';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { LastSale } from '@/domain/sales/checkout/end/lastSale';
import { type ScreenQuickAction, useQuickActions } from '@/shell/quick-actions/useQuickActions';
import { useCanRestock } from '../restock/useCanRestock';
import type { TerminalTool } from '../types';
import { openToVoid } from './openToVoid';
import type { TerminalCatalogState } from './useTerminalCatalog';
import type { useTerminalPrinting } from './useTerminalPrinting';

type TerminalQuickActions = {
  browsing: TerminalCatalogState['browsing'];
  printing: ReturnType<typeof useTerminalPrinting>;
  /**
   * Null while there is no sale to act on, which leaves out both reprinting and voiding.
   */
  lastSale: LastSale | null;
  open: (tool: TerminalTool) => void;
};

/**
 * Either one of these is enough to offer the printers.
 */
const PRINTER_RIGHTS = ['SETTINGS_PRINTERS_VIEW', 'SETTINGS_PRINTERS_CONNECT'] as const;

/** What the terminal offers in the shell's floating button. */
export function useTerminalQuickActions({
  browsing: { browse, setBrowse, view, setView },
  printing: { reprintSale, openDrawer },
  lastSale,
  open,
}: TerminalQuickActions) {
  // The hooks run on every render, whatever their answers; the conditions belong in the list
  // below, not around the calls.
  const canSeeShift = useCan('POS_OPEN_SESSION');
  const canRestock = useCanRestock();
  const canFindOrders = useCan('POS_VIEW_HISTORY');
  const canVoid = useCan('POS_VOID_ORDER');
  const canReprint = useCan('POS_REPRINT_RECEIPT');
  const canSetUpPrinters = useCanAny(PRINTER_RIGHTS);
  const isList = view === 'list';
  const showsProducts = browse === 'products';

  // An entry whose condition fails stays in the array as false or undefined, which keeps the order
  // of the rest fixed.
  const actions: (ScreenQuickAction | false | undefined)[] = [
    {
      id: 'browse',
      label: showsProducts ? 'Ver categorías' : 'Ver productos',
      icon: showsProducts ? Tags : List,
      // Label and icon name where the press leads, not what is shown now: while products are on
      // screen it reads 'Ver categorías'.
      onPress: () => setBrowse(showsProducts ? 'categories' : 'products'),
    },
    {
      id: 'view',
      label: isList ? 'Ver en tarjetas' : 'Ver en lista',
      icon: isList ? LayoutGrid : List,
      // The same holds here: in the list view the button offers cards.
      onPress: () => setView(isList ? 'card' : 'list'),
    },
    {
      id: 'dining',
      label: 'Cambiar modo de consumo',
      icon: ShoppingBag,
      onPress: changeDiningMode,
    },
    canSeeShift && {
      id: 'shift-summary',
      label: 'Resumen de turno',
      icon: ChartColumn,
      onPress: () => open('shift-summary'),
    },
    canRestock && {
      id: 'restock',
      label: 'Reponer stock',
      icon: PackagePlus,
      onPress: () => open('restock'),
    },
    canFindOrders && {
      id: 'find-order',
      label: 'Buscar orden',
      icon: Search,
      onPress: () => open('find-order'),
    },
    lastSale !== null &&
      canReprint && {
        id: 'reprint',
        label: 'Reimprimir última',
        icon: Receipt,
        // Works for a sale that is still unsent too, as reprintSale looks for the order id itself.
        onPress: () => reprintSale(lastSale),
      },
    lastSale !== null &&
      canVoid && {
        id: 'void',
        label: 'Anular última venta',
        icon: Ban,
        // Nobody waits for this one: openToVoid shows its own errors, and may offer the sheet in a
        // toast if the screen has moved on.
        onPress: () => void openToVoid(lastSale, open),
      },
    openDrawer && { id: 'drawer', label: 'Abrir cajón', icon: Archive, onPress: openDrawer },
    canSetUpPrinters && {
      id: 'printers',
      label: 'Impresoras',
      icon: Printer,
      onPress: () => open('printers'),
    },
  ];
  // Drops the entries that don't apply, so the shell gets only real actions.
  useQuickActions(actions.filter((action) => !!action));
}

function changeDiningMode() {
  const { diningMode, setDiningMode } = useActiveOrderStore.getState();
  // Two modes take turns, and any mode other than DINE_IN leads back to DINE_IN.
  const mode = diningMode === 'DINE_IN' ? 'TAKEAWAY' : 'DINE_IN';
  setDiningMode(mode);
  // Nothing else among the products shows it.
  addToast({ title: `Modo de consumo: ${DINING_MODE_LABELS[mode]}`, dedupeKey: 'dining-mode' });
}
