import { showErrorToast } from '@/core/errors/errorToast';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { partName } from '@/domain/orders/comboParts';
import { stillToCook } from '@/domain/orders/dishesLeft';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { ScanCameraSheet, showDialog } from '@/ui';
import { findPickup, isTyped } from './findPickup';

type PickupScannerProps = {
  visible: boolean;
  onClose: () => void;
  onFound: (order: OnlineOrder) => void;
  /** It was ordered at the till, to be picked up. */
  onSaleFound: (sale: PosOrder) => void;
};

/** Finds an order by the code that its customer shows. It stays open until it has found one. */
export function PickupScanner({ visible, onClose, onFound, onSaleFound }: PickupScannerProps) {
  const branchId = useCurrentBranchId();

  async function find(code: string, isWanted: () => boolean) {
    try {
      const { order, sale, isByNumber } = (await findPickup(code, branchId)) ?? {};
      // It would be handed over with nobody at the counter.
      if (!isWanted()) return false;
      if (!order && !sale) addToast(isTyped(code) ? NONE_WITH_CODE : NONE_WITH_QR);
      if (order) onFound(order);
      if (!sale) return Boolean(order);
      if (isByNumber && !(await isTheirs(sale))) return false;
      onSaleFound(sale);
      return true;
    } catch (error) {
      showErrorToast(error);
      return false;
    }
  }
  return (
    <ScanCameraSheet
      visible={visible}
      entryLabel="Código o número del pedido"
      onClose={onClose}
      onScan={find}
    />
  );
}

/** Nothing else is asked before it is handed over. */
function isTheirs(sale: PosOrder): Promise<boolean> {
  const dishes = stillToCook(sale).items.map((item) => `${item.quantity}× ${partName(item)}`);
  return showDialog({
    title: `¿Es la orden ${[orderLabel(sale), sale.orderName].filter(Boolean).join(' · ')}?`,
    message: `Lleva ${dishes.join(', ')}.`,
    cancelLabel: 'Volver',
    confirmLabel: 'Es esta',
  });
}

const NONE_WITH_QR: AddToastOptions = {
  title: 'No se encontró un pedido con ese QR.',
  color: 'danger',
};

const NONE_WITH_CODE: AddToastOptions = {
  title: 'No hay un pedido para retirar con ese código o número.',
  color: 'danger',
};
