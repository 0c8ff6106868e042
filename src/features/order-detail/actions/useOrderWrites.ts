/*
 * Carries out the writes on an order that are started straight from a button: taking a step,
 * publishing its delivery and withdrawing it. They share `report`, which shows a failure and calls
 * `onChanged` only after a success. Failures end there, so a caller may drop the returned promise.
 */
import { useQueryClient } from '@tanstack/react-query';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useCancelDelivery, usePublishDelivery } from '@/domain/orders/couriers/courierQueries';
import { maySendCourier } from '@/domain/orders/couriers/maySendCourier';
import { showDeliveryEnd } from '@/domain/orders/couriers/showDeliveryEnd';
import { showDeliveryFailure } from '@/domain/orders/couriers/showDeliveryFailure';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { useTransitionOrder } from '@/domain/orders/orderQueries';

/** What is done to an order without a sheet of its own. */
export function useOrderWrites(
  orderId: string,
  delivery: DeliveryAssignment | null,
  onChanged: () => void,
  onPartsLeft: () => void,
) {
  const transition = useTransitionOrder();
  const client = useQueryClient();
  const { mutateAsync: offer } = usePublishDelivery();
  // Used instead of the mutation's own pending flag because it also covers the check that comes
  // before the offer.
  const publishing = useOneAtATime();
  const withdrawal = useCancelDelivery();

  // Takes a write that has already started. The error is shown and not thrown again, and the early
  // return keeps `onChanged` from running for a write that failed.
  async function report(
    write: Promise<unknown>,
    done?: string,
    showFailure: (error: unknown) => void = showErrorToast,
  ) {
    try {
      await write;
    } catch (error) {
      showFailure(error);
      return;
    }
    if (done) addToast({ title: done, color: 'success' });
    onChanged();
  }

  return {
    isPublishing: publishing.isRunning,
    isWithdrawing: withdrawal.isPending,
    takeStep: (action: string) =>
      report(transition.mutateAsync({ id: orderId, action }), undefined, (error) => {
        // The order has its money, and nobody may take it for a part once more: which parts it was for
        // is confirmed there.
        if (extractErrorCode(error) === 'SPLIT_NOT_FULLY_PAID') onPartsLeft();
        else showErrorToast(error);
      }),
    publish: () =>
      publishing.run(async () => {
        // A no ends the attempt quietly: no offer, no toast from here, no `onChanged`.
        if (!(await maySendCourier(client, orderId))) return;
        await report(offer({ posOrderId: orderId }), 'Entrega publicada a la bolsa', (error) =>
          showDeliveryFailure(error, 'No se pudo publicar'),
        );
      }),
    async withdraw() {
      if (!delivery) return;
      // The closing message depends on how the delivery ended, so it is shown inside the chain and
      // `report` gets no `done` text. Chained this way, it also comes before `onChanged`.
      const withdrawn = withdrawal
        .mutateAsync({ id: delivery.id, courierId: null, posOrderId: orderId })
        .then((end) => showDeliveryEnd(end, 'Entrega retirada de la bolsa'));
      await report(withdrawn, undefined, (error) =>
        showDeliveryFailure(error, 'No se pudo retirar de la bolsa'),
      );
    },
  };
}
