import { router } from 'expo-router';
import { useEffect, useRef } from 'react';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useDeliveriesInBackground } from '@/domain/orders/couriers/courierQueries';
import { FAILED_DELIVERY_TEXT } from '@/domain/orders/couriers/failedDeliveryText';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { useMayFollowDeliveries } from '@/domain/orders/couriers/useMayFollowDeliveries';

/** Long enough to be read between two customers. After that, the lists go on telling of it. */
const NOTICE_MS = 30_000;

/** A courier came back with the order, or stands at a closed door. */
export function useFailedDeliveryNotice() {
  const mayFollow = useMayFollowDeliveries();
  const hasBranch = useCurrentBranchId() !== null;
  const { data: deliveries } = useDeliveriesInBackground(mayFollow && hasBranch);
  /** By the delivery's id. Whoever signs in next is told anew. */
  const told = useRef(new Map<string, string>());
  useEffect(() => {
    if (!deliveries) return;
    const notices = told.current;
    const failed = deliveries.filter(({ status }) => status === 'FAILED');
    for (const delivery of failed) {
      if (!notices.has(delivery.id)) notices.set(delivery.id, tellOf(delivery));
    }
    // Somebody has sent the order again, or closed it.
    for (const [id, notice] of notices) {
      if (failed.some((delivery) => delivery.id === id)) continue;
      notices.delete(id);
      dismissNotice(notice);
    }
  }, [deliveries]);
}

const tellOf = ({ id, orderNumber, courierName, deliveryAddress }: DeliveryAssignment) =>
  addToast({
    title: [orderNumber && `#${orderNumber}`, FAILED_DELIVERY_TEXT].filter(Boolean).join(' · '),
    description: [courierName, deliveryAddress].filter(Boolean).join(' · '),
    color: 'danger',
    timeout: NOTICE_MS,
    dedupeKey: `failed delivery ${id}`,
    action: { label: 'Ver pedidos', onPress: () => router.navigate('/orders') },
  });
