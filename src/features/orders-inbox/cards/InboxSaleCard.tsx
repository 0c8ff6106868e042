import { memo } from 'react';
import { formatCLP } from '@/core/money/money';
import { canDispatchDelivery } from '@/domain/orders/couriers/canDispatchDelivery';
import { useFollowedDelivery } from '@/domain/orders/couriers/courierQueries';
import { DELIVERY_ROW_STATUS_LABEL } from '@/domain/orders/couriers/deliveryRowStatusLabel';
import { FAILED_DELIVERY_TEXT } from '@/domain/orders/couriers/failedDeliveryText';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { useMayFollowDeliveries } from '@/domain/orders/couriers/useMayFollowDeliveries';
import { isOnlineOriginChannel, orderLabel, orderStatusLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { useReviewLabel } from '@/domain/orders/useReviewLabel';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { ContactButtons } from '@/ui';
import { OrderCard } from './OrderCard';

type InboxSaleCardProps = {
  order: PosOrder;
  /** Of the online order that it was. It wins over the sale's own channel. */
  lentChannel?: string;
  code?: string;
  tableCode?: string;
  waiting: string;
  phone?: string;
  /** Takes the sale's id, so that all cards can share one function and stay as they are. */
  onOpen: (id: string) => void;
};

export const InboxSaleCard = memo(function InboxSaleCard({
  order,
  lentChannel,
  code,
  tableCode,
  waiting,
  phone,
  onOpen,
}: InboxSaleCardProps) {
  const { id, status, total } = order;
  const channel = lentChannel ?? order.channel ?? 'POS';
  const fromOnline = isOnlineOriginChannel(channel);
  const reviewLabel = useReviewLabel(order);
  const delivery = useDeliveryOf(order);
  const hasFailed = delivery?.status === 'FAILED';
  return (
    <OrderCard
      title={accountTitle(order)}
      amount={formatCLP(total)}
      // An open sale is about its money, unless the kitchen waits for somebody.
      status={status === 'PENDING' && !reviewLabel ? 'PAID' : status}
      statusLabel={reviewLabel ?? orderStatusLabel(status, { fromOnline }) ?? status}
      channel={channel}
      service={serviceOf(order)}
      context={[tableCode, code && `Pedido ${code}`].filter(Boolean).join(' · ')}
      waiting={waiting}
      trip={tripOf(delivery)}
      alarm={hasFailed ? FAILED_DELIVERY_TEXT : undefined}
      phone={phone}
      previewTarget={{ kind: 'sale', id }}
      onPress={() => onOpen(id)}
      footer={
        hasFailed && phone ? (
          <ContactButtons
            phone={phone}
            message={`Hola, te contactamos por el pedido ${code ?? orderLabel(order)}.`}
          />
        ) : null
      }
    />
  );
});

/** The order's status may stay the same until the customer has it, and longer. */
function useDeliveryOf({ id, status, diningMode }: PosOrder) {
  const mayFollow = useMayFollowDeliveries();
  const isWatched = mayFollow && canDispatchDelivery(status, diningMode);
  return useFollowedDelivery(isWatched ? id : null).data;
}

/** Which of the dishes that are ready still wait for a courier, and which have arrived. */
const tripOf = (delivery: DeliveryAssignment | null = null) =>
  delivery?.courierId && !['FAILED', 'CANCELLED'].includes(delivery.status)
    ? DELIVERY_ROW_STATUS_LABEL[delivery.status]
    : undefined;

function serviceOf({ tableId, diningMode }: PosOrder) {
  if (tableId) return 'Mesa';
  if (diningMode === 'DELIVERY') return 'Delivery';
  return diningMode === 'TAKEAWAY' ? 'Para llevar' : 'Mostrador';
}
