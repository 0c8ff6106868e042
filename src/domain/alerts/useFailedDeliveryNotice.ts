import { router } from 'expo-router';
import { useEffect, useRef } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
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
  /** Whoever signs in next is told anew. */
  const told = useRef(NOTHING_TOLD);
  useEffect(() => {
    if (!deliveries) return;
    const failed = deliveries.filter(({ status }) => status === 'FAILED');
    told.current = tellOf(failed, told.current);
  }, [deliveries]);
}

type Told = {
  /** Of all that failed, also when their notice has gone. */
  ids: readonly string[];
  notice: string;
  /** By `steadyNow`. */
  until: number;
};

const NOTHING_TOLD: Told = { ids: [], notice: '', until: 0 };

/** All in one notice: several would cover what people charge with. */
function tellOf(failed: readonly DeliveryAssignment[], before: Told): Told {
  if (failed.length === 0) {
    dismissNotice(before.notice);
    return NOTHING_TOLD;
  }
  const ids = failed.map(({ id }) => id);
  const isNews = ids.some((id) => !before.ids.includes(id));
  if (!isNews && ids.length === before.ids.length) return before;
  // Somebody has sent an order again, or closed it. That is no reason to tell of the others once more.
  if (!isNews && !isNoticeShown(before.notice)) return { ...before, ids };
  const now = steadyNow();
  const until = isNews ? now + NOTICE_MS : before.until;
  const notice = addToast({
    ...textsOf(failed),
    color: 'danger',
    // Without any time left, it would stay for good.
    timeout: Math.max(1, until - now),
    dedupeKey: 'failed deliveries',
    // In full, it would cover the ways to pay.
    isRoutine: failed.length > 1,
    action: { label: 'Ver pedidos', onPress: () => router.navigate('/orders') },
  });
  return { ids, notice, until };
}

function textsOf(failed: readonly DeliveryAssignment[]) {
  const numbers = failed.flatMap(({ orderNumber }) => (orderNumber ? `#${orderNumber}` : []));
  const [only, another] = failed;
  if (only && !another) {
    return {
      title: [...numbers, FAILED_DELIVERY_TEXT].join(' · '),
      description: [only.courierName, only.deliveryAddress].filter(Boolean).join(' · '),
    };
  }
  return {
    title: `${failed.length} pedidos no se pudieron entregar: llamá a los clientes`,
    description: numbers.join(', '),
  };
}
