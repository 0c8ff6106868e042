/*
 * Gives each table action its label, icon and press handler, whether or not it is currently
 * offered. Handlers either open a sheet above this one, leave it for another view, or do work
 * first and close it on success. Taking an order is the longest path: an unfinished saving is
 * dealt with, the cart gets its table, and then the terminal opens. Work that outlasts the sheet
 * asks `isMounted` before going on.
 */
import CalendarPlus from 'lucide-react-native/icons/calendar-plus';
import Combine from 'lucide-react-native/icons/combine';
import Pencil from 'lucide-react-native/icons/pencil';
import QrCode from 'lucide-react-native/icons/qr-code';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Ungroup from 'lucide-react-native/icons/ungroup';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { finishSavingFirst } from '@/domain/sales/checkout/given-up/finishSavingFirst';
import { useNavigateToSection } from '@/shell/section-navigation/useNavigateToSection';
import type { ActionSpec } from '@/ui';
import type { TableAction } from './buildTableActions';
import { isReservedWithoutBooking } from './isReservedWithoutBooking';
import type { TableActionSheetProps } from './TableActionSheetProps';
import { takeCartToTable } from './takeCartToTable';
import { useSeparateTables } from './useSeparateTables';

export type UpperSheet = 'merge' | 'reserve' | 'qr';

export function useTableActionSpecs(
  sheet: TableActionSheetProps,
  openUpper: (upper: UpperSheet) => void,
): Record<TableAction, ActionSpec> {
  const { table, openCount, openOrders, secondaries } = sheet;
  const { onClose, onChanged, onEdit, onViewAccount } = sheet;
  const navigateToSection = useNavigateToSection();
  const isMounted = useIsMounted();
  const { isSeparating, separate } = useSeparateTables(secondaries, () => {
    // The change is reported even if the sheet has gone in the meantime, as the tables are
    // separated all the same. Closing makes sense just while it is there.
    onChanged();
    if (isMounted()) onClose();
  });

  // Builds a handler rather than running one. The sheet closes first, so that what `next` opens
  // doesn't appear with it still open.
  const leaveFor = (next: () => void) => () => {
    onClose();
    next();
  };
  const viewAccount = leaveFor(onViewAccount);

  async function takeOrder() {
    // Only there can anybody tell which of them gets the products.
    if (openOrders.length > 1) return viewAccount();
    // Undefined at a table without open orders, which `takeCartToTable` takes as a free table.
    const [order] = openOrders;
    // `??` goes on to the cart just for null or undefined. A false from `finishSavingFirst` is an
    // answer and ends the attempt, whereas `||` would carry on and move the cart.
    const isReady =
      (await finishSavingFirst(order)) ?? (await takeCartToTable(table, order, isMounted));
    // The sheet stays open after a refusal, so another action can be chosen.
    if (!isReady) return;
    onClose();
    navigateToSection('/pos');
  }

  return {
    account: { label: 'Ver cuenta de la mesa', icon: ReceiptText, onPress: viewAccount },
    terminal: {
      label: openCount > 0 ? 'Agregar productos' : 'Tomar pedido',
      subtitle: openCount > 0 ? 'Agrega una ronda a la cuenta abierta' : undefined,
      icon: ShoppingBag,
      onPress: () => void takeOrder(),
    },
    reserve: {
      label: reserveLabel(sheet),
      subtitle: 'Con cliente, hora y personas',
      icon: CalendarPlus,
      onPress: () => openUpper('reserve'),
    },
    qr: {
      label: 'QR de mesa',
      subtitle: 'Para que pidan desde el celular',
      icon: QrCode,
      onPress: () => openUpper('qr'),
    },
    unmerge: {
      label: `Separar mesas (${secondaries.length})`,
      icon: Ungroup,
      busy: isSeparating,
      onPress: separate,
    },
    merge: { label: 'Unir a otra mesa', icon: Combine, onPress: () => openUpper('merge') },
    edit: { label: 'Editar mesa', icon: Pencil, onPress: leaveFor(onEdit) },
  };
}

/**
 * Known reservations come first. With none, a table marked as reserved asks for the missing
 * booking to be registered, and otherwise a new one is offered.
 */
function reserveLabel(sheet: TableActionSheetProps) {
  if (sheet.reservations.length > 0) return 'Agregar otra reserva';
  return isReservedWithoutBooking(sheet) ? 'Registrar la reserva' : 'Reservar esta mesa';
}
