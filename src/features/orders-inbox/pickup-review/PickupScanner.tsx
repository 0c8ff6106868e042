import { showErrorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { fetchOnlineOrderByToken } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { fetchPickupOrderByToken } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { ScanCameraSheet } from '@/ui';

type PickupScannerProps = {
  visible: boolean;
  onClose: () => void;
  onFound: (order: OnlineOrder) => void;
  /** It was ordered at the till, to be picked up. */
  onSaleFound: (sale: PosOrder) => void;
};

/** Finds an order by the code that its customer shows. It stays open until it has found one. */
export function PickupScanner({ visible, onClose, onFound, onSaleFound }: PickupScannerProps) {
  async function find(code: string, isWanted: () => boolean) {
    try {
      const order = await unlessMissing(fetchOnlineOrderByToken(code));
      const sale = order ? null : await fetchPickupOrderByToken(code);
      // It would be handed over with nobody at the counter.
      if (!isWanted()) return false;
      if (order) onFound(order);
      if (sale) onSaleFound(sale);
      return true;
    } catch (error) {
      if (httpStatusOf(error) === 404) addToast(NOT_FOUND);
      else showErrorToast(error);
      return false;
    }
  }
  return <ScanCameraSheet visible={visible} onClose={onClose} onScan={find} />;
}

const NOT_FOUND: AddToastOptions = {
  title: 'No se encontró un pedido con ese QR.',
  color: 'danger',
};
