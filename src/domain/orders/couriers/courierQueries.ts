import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { cashMovementKeys, sessionKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import { courierKeys, deliveryAssignmentKeys } from './courierKeys';
import type {
  Courier,
  CourierSettlementPreview,
  CourierSettlementResult,
  DeliveryAssignment,
} from './types';

const POLL_MS = 20_000;

type Id = string | null | undefined;

const couriersQuery = queryOptions({
  queryKey: courierKeys.list(),
  queryFn: ({ signal }) => apiClient.get('couriers', { signal }).json<Courier[]>(),
});

/** The couriers of the active branch. */
export const useCouriers = (enabled = true) => useQuery({ ...couriersQuery, enabled });

const activeDeliveriesQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.active(),
  queryFn: ({ signal }) =>
    apiClient.get('delivery-assignments', { signal }).json<DeliveryAssignment[]>(),
  // No live event tells of them.
  refetchInterval: POLL_MS,
});

/** The deliveries of the active branch that are under way. */
export const useActiveDeliveries = (enabled = true) =>
  useQuery({ ...activeDeliveriesQuery, enabled });

const deliveryByOrderQuery = (posOrderId: Id) =>
  queryOptions({
    queryKey: deliveryAssignmentKeys.byOrder(posOrderId),
    queryFn: posOrderId
      ? async ({ signal }) => {
          const delivery = await apiClient
            .get('delivery-assignments/by-order', { searchParams: { posOrderId }, signal })
            .json<DeliveryAssignment | null | ''>();
          return delivery || null;
        }
      : skipToken,
  });

/** Null for an order that nobody delivers yet. */
export const useDeliveryByOrder = (posOrderId: Id) => useQuery(deliveryByOrderQuery(posOrderId));

const readDeliveriesAgain = readAgainIfUnanswered(deliveryAssignmentKeys.all, courierKeys.all);

const assignMutation = mutationOptions({
  mutationFn: (assignment: { posOrderId: string; courierId: string }) =>
    apiClient.post('delivery-assignments', { json: assignment }).json<unknown>(),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: readDeliveriesAgain,
});

export const useAssignDelivery = () => useMutation(assignMutation);

const publishMutation = mutationOptions({
  mutationFn: (order: { posOrderId: string }) =>
    apiClient.post('delivery-assignments/publish', { json: order }).json<unknown>(),
  onSuccess: (_answer, _order, _before, { client }) => refresh(client, deliveryAssignmentKeys.all),
  onError: readDeliveriesAgain,
});

/** Offers the order to all couriers; the first to take it has it. */
export const usePublishDelivery = () => useMutation(publishMutation);

const reassignMutation = mutationOptions({
  mutationFn: ({ id, courierId }: { id: string; courierId: string }) =>
    apiClient.patch(assignmentPath(id, 'reassign'), { json: { courierId } }).json<unknown>(),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: readDeliveriesAgain,
});

export const useReassignDelivery = () => useMutation(reassignMutation);

const cancelMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.patch(assignmentPath(id, 'cancel')).json<unknown>(),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: readDeliveriesAgain,
});

export const useCancelDelivery = () => useMutation(cancelMutation);

const settlementQuery = (courierId: Id) =>
  queryOptions({
    queryKey: deliveryAssignmentKeys.settlement(courierId),
    queryFn: courierId
      ? ({ signal }) =>
          apiClient
            .get(settlementPath(courierId, 'settlement-preview'), { signal })
            .json<CourierSettlementPreview>()
      : skipToken,
    staleTime: 0,
    // Nobody is paid by the figures of the last time: a sheet that opens again has none at first.
    gcTime: 0,
  });

export const useCourierSettlementPreview = (courierId: Id) => useQuery(settlementQuery(courierId));

type Settlement = {
  courierId: string;
  /** The till that pays the courier. */
  sessionId?: string;
  notes?: string;
};

const settleMutation = mutationOptions({
  mutationFn: ({ courierId, ...settlement }: Settlement) =>
    apiClient
      .post(settlementPath(courierId, 'settle'), { json: settlement })
      .json<CourierSettlementResult>(),
  onSuccess({ payout }, _settlement, _before, { client }) {
    refresh(client, deliveryAssignmentKeys.all);
    if (payout.recorded) refresh(client, sessionKeys.all, cashMovementKeys.all);
  },
  onError: readAgainIfUnanswered(deliveryAssignmentKeys.all, sessionKeys.all, cashMovementKeys.all),
});

/** Closes what is open between the business and a courier. */
export const useSettleCourier = () => useMutation(settleMutation);

const assignmentPath = (id: string, action: string) =>
  `delivery-assignments/${encodeURIComponent(id)}/${action}`;

const settlementPath = (courierId: string, action: string) =>
  `delivery-assignments/couriers/${encodeURIComponent(courierId)}/${action}`;

function refreshDeliveriesAndCouriers(
  _answer: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) {
  refresh(client, deliveryAssignmentKeys.all, courierKeys.all);
}
