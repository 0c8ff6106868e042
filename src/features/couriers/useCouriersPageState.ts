/*
 * Joins the two lists of the couriers page, a summary of both and the cancelling of a delivery
 * into one state. Each list keeps its own rows, failure and retry, while loading, failure and
 * refetching of the page as a whole come from both together. The page counts as failed only when
 * neither list has data and nothing is being fetched.
 */
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { useMinute } from '@/domain/live/clock/useMinute';
import {
  useActiveDeliveries,
  useCancelDelivery,
  useCouriers,
} from '@/domain/orders/couriers/courierQueries';
import { isDeliveryAssignmentActive, resumenReparto } from '@/domain/orders/couriers/deliveryRules';
import { showDeliveryEnd } from '@/domain/orders/couriers/showDeliveryEnd';
import { showDeliveryFailure } from '@/domain/orders/couriers/showDeliveryFailure';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { readTogether, usePull, useReadAtReturn } from '@/shell/pages/pageQuery';
import { confirmDestructive } from '@/ui';
import { cancelQuestion } from './deliveryTexts';

/** The couriers of the branch and what they have under way: two lists that fail one by one. */
export function useCouriersPageState() {
  const now = useMinute();
  const couriers = useCouriers();
  const isInView = useIsFocused();
  const deliveries = useActiveDeliveries(isInView);
  const lists = [couriers, deliveries];
  // True only while neither list has data; one list that was read is enough to show the page.
  const isUnread = lists.every(({ data }) => data === undefined);
  const reading = readTogether(couriers, deliveries);
  const { isFetching, refetch } = reading;
  useReadAtReturn(reading);

  // Only the summary takes this filtered list. The rows returned below are the deliveries as they
  // were read.
  const underWay = (deliveries.data ?? []).filter(({ status }) =>
    isDeliveryAssignmentActive(status),
  );
  return {
    couriers: listOf(couriers),
    deliveries: listOf(deliveries),
    resumen: resumenReparto(couriers.data ?? [], underWay, now),
    now,
    // Who reads one list again after a failure keeps the other.
    isLoading: isUnread
      ? isFetching
      : lists.some(({ isPending, errorUpdateCount }) => isPending && errorUpdateCount === 0),
    isError: isUnread && !isFetching,
    refetch,
    pulling: usePull(reading),
    ...useCancelling(),
  };
}

/**
 * Names just the parts of a query that `listOf` uses, so that queries with different rows fit.
 */
type List<Row> = Pick<
  ReturnType<typeof useCouriers>,
  'isError' | 'isPending' | 'isFetching' | 'errorUpdateCount'
> & { data: Row[] | undefined; refetch: () => Promise<unknown> };

/**
 * A new fetch without data puts a query back to pending and clears its error. `errorUpdateCount`
 * keeps counting, so after one failure the section goes on showing the error during the retry, and
 * `isLoading` above stays false for that list.
 */
const listOf = <Row>({ data = [], ...query }: List<Row>) => ({
  rows: data,
  /** For `SectionBody`. */
  section: {
    isEmpty: data.length === 0,
    // Also while it is read again after a failure.
    isError: query.isError || (query.isPending && query.errorUpdateCount > 0),
    isRetrying: query.isFetching,
    onRetry: () => void query.refetch(),
  },
});

/**
 * Holds the ids of all cancellations under way, since a second may start before the first has
 * ended.
 */
function useCancelling() {
  const [cancelling, setCancelling] = useState<readonly string[]>([]);
  const { mutateAsync } = useCancelDelivery();

  async function cancel({ id, courierId }: DeliveryAssignment) {
    // The updater form matters here and in `finally`: with `cancelling` from the closure,
    // overlapping calls would overwrite each other's ids.
    setCancelling((ids) => [...ids, id]);
    try {
      showDeliveryEnd(await mutateAsync({ id, courierId }), 'Asignación cancelada');
    } catch (error) {
      showDeliveryFailure(error, 'No se pudo cancelar la entrega');
    } finally {
      setCancelling((ids) => ids.filter((other) => other !== id));
    }
  }

  return {
    isCancelling: (id: string) => cancelling.includes(id),
    askToCancel: (delivery: DeliveryAssignment) =>
      confirmDestructive({
        ...cancelQuestion(delivery),
        confirmLabel: 'Cancelar entrega',
        // Nothing waits for this promise; `cancel` reports a failed request itself.
        onConfirm: () => void cancel(delivery),
      }),
  };
}
