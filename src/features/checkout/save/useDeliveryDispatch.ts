import { addToast } from '@/core/notices/addToast';
import { useAssignDelivery, usePublishDelivery } from '@/domain/orders/couriers/courierQueries';
import { type DispatchMode, dispatchFailureMessage } from './dispatchRules';

/** Finds a courier for an order that exists already: a failure is no reason to make it again. */
export function useDeliveryDispatch() {
  const { mutateAsync: assign } = useAssignDelivery();
  const { mutateAsync: publish } = usePublishDelivery();
  return async (posOrderId: string, mode: DispatchMode, courierId: string | null) => {
    if (mode === 'later') return;
    try {
      if (mode === 'courier' && courierId) await assign({ posOrderId, courierId });
      else await publish({ posOrderId });
      const title = mode === 'courier' ? 'Repartidor asignado' : 'Publicado a la bolsa';
      addToast({ title, color: 'success' });
    } catch {
      addToast({ title: dispatchFailureMessage(mode), color: 'warning' });
    }
  };
}
