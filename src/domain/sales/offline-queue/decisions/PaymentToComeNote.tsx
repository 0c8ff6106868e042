import { formatCLP, toDecimal } from '@/core/money/money';
import { useOrder } from '@/domain/orders/orderQueries';
import { Callout } from '@/ui';
import { paidMarkOf } from '../sending/paidMark';
import { useOfflineSales } from './useOfflineSales';

type PaymentToComeNoteProps = {
  orderId: string;
  /** Left out where the screen has no more than the order's id. */
  orderName?: string | null;
};

/**
 * For whoever is about to charge or cancel an order that people have paid already: the payment still waits
 * on the device that took it.
 */
export function PaymentToComeNote({ orderId, orderName }: PaymentToComeNoteProps) {
  const { sales } = useOfflineSales();
  const { data: order } = useOrder(orderName === undefined ? orderId : null);
  const own = sales.find((sale) => sale.orderId === orderId && sale.payments.length > 0);
  const sum = own?.payments.reduce((total, { amount }) => total.plus(amount), toDecimal(0));
  const paid = sum ? `Ya pagó ${formatCLP(sum)}` : paidMarkOf(orderName ?? order?.orderName);
  if (!paid) return null;
  return (
    <Callout
      variant="warning"
      title={`${paid}: falta subir ese cobro`}
      description={
        own
          ? 'Está en «Sin sincronizar», en este equipo. No la cobres de nuevo ni la canceles: resolvelo ahí.'
          : 'Lo tiene el equipo que cobró. No la cobres de nuevo ni la canceles: abrí ahí «Sin sincronizar».'
      }
    />
  );
}
