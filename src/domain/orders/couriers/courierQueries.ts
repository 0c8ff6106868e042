import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { cashMovementKeys, sessionKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { untilRead } from '@/core/cache/untilRead';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { unseenFailure } from '@/core/errors/unseenFailure';
import { keepBranchFor } from '@/core/session/changeBranch';
import { changeFields } from '@/core/writes/changeFields';
import { readAgainIfInDoubt } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import { courierKeys, deliveryAssignmentKeys } from './courierKeys';
import { canCancelDeliveryAssignment, isDeliveryAssignmentActive } from './deliveryRules';
import { DeliveryTakenError } from './deliveryTakenError';
import type {
  Courier,
  CourierSettlementPreview,
  CourierSettlementResult,
  DeliveryAssignment,
} from './types';

const POLL_MS = 20_000;

type Id = string | null | undefined;

export const couriersQuery = queryOptions({
  queryKey: courierKeys.list(),
  queryFn: ({ signal }) => apiClient.get('couriers', { signal }).json<Courier[]>(),
  // Whoever was free a moment ago may be on the way by now.
  staleTime: 0,
});

/** The couriers of the active branch. */
export const useCouriers = (enabled = true) => useQuery({ ...couriersQuery, enabled });

const activeDeliveriesQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.active(),
  async queryFn({ client, signal }) {
    const before = client.getQueryData<DeliveryAssignment[]>(deliveryAssignmentKeys.active());
    const deliveries = await apiClient
      .get('delivery-assignments', { signal })
      .json<DeliveryAssignment[]>();
    // A courier is free again when their delivery ends.
    if (before && busyIn(before) !== busyIn(deliveries)) refresh(client, courierKeys.list());
    return deliveries;
  },
  // Whoever comes back to them looks for what was given to a courier meanwhile.
  staleTime: 0,
});

const busyIn = (deliveries: readonly DeliveryAssignment[]) =>
  deliveries
    .filter(({ status }) => isDeliveryAssignmentActive(status))
    .map(({ courierId }) => courierId)
    .sort()
    .join();

/**
 * The deliveries of the active branch that are under way, and those that failed and nobody has settled. No live event
 * tells of them.
 */
export const useActiveDeliveries = (isInView: boolean) =>
  useQuery({ ...activeDeliveriesQuery, refetchInterval: isInView && POLL_MS });

const QUIET_POLL_MS = 120_000;

/** The active deliveries, for the whole app: it asks less often while nobody is out. */
export const useDeliveriesInBackground = (enabled: boolean) =>
  useQuery({
    ...activeDeliveriesQuery,
    enabled,
    refetchInterval: ({ state }) =>
      !isRefused(state.error) && (state.data?.length ? POLL_MS : QUIET_POLL_MS),
  });

/** `branchId` is that of the order, where people may work in another one by now. */
export const deliveryByOrderQuery = (posOrderId: Id, branchId?: Id) =>
  queryOptions({
    queryKey: deliveryAssignmentKeys.byOrder(posOrderId),
    queryFn: posOrderId
      ? async ({ signal }) => {
          const reading = apiClient
            .get('delivery-assignments/by-order', {
              searchParams: { posOrderId },
              headers: branchId ? { [BRANCH_HEADER]: branchId } : undefined,
              signal,
            })
            .json<DeliveryAssignment | null | ''>();
          return (await unlessMissing(reading)) || null;
        }
      : skipToken,
  });

/** Null for an order that nobody delivers yet. Keeps itself up to date: no live event tells how far a courier is. */
export const useFollowedDelivery = (posOrderId: Id) =>
  useQuery({
    ...deliveryByOrderQuery(posOrderId),
    staleTime: 0,
    refetchInterval: ({ state }) => !isRefused(state.error) && POLL_MS,
  });

/** Asking again would not help: a right is missing. */
const isRefused = (error: unknown) => httpStatusOf(error) === 403;

type Assignment = { posOrderId: string; courierId: string };

const assignDelivery = (client: QueryClient, assignment: Assignment) =>
  takeStep({
    send: () => apiClient.post('delivery-assignments', { json: assignment }).json<unknown>(),
    read: () => readNow(client, deliveryByOrderQuery(assignment.posOrderId)),
    isDone: ({ courierId, status }) =>
      courierId === assignment.courierId && isDeliveryAssignmentActive(status),
  });

const assignMutation = mutationOptions({
  mutationFn: (assignment: Assignment, { client }) => assignDelivery(client, assignment),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: refreshDeliveriesAndCouriers,
});

export const useAssignDelivery = () => useMutation(assignMutation);

const publishMutation = mutationOptions({
  mutationFn: (order: { posOrderId: string }, { client }) =>
    takeStep({
      send: () => apiClient.post('delivery-assignments/publish', { json: order }).json<unknown>(),
      read: () => readNow(client, deliveryByOrderQuery(order.posOrderId)),
      isDone: ({ status }) => status === 'PENDING',
    }),
  onSuccess: (_answer, _order, _before, { client }) => refresh(client, deliveryAssignmentKeys.all),
  onError: readDeliveriesAgain,
});

/** Offers the order to all couriers; the first to take it has it. */
export const usePublishDelivery = () => useMutation(publishMutation);

const reassignMutation = mutationOptions({
  mutationFn: ({ id, courierId }: { id: string; courierId: string }, { client }) =>
    changeFields<unknown, DeliveryAssignment>(
      assignmentPath(id, 'reassign'),
      { courierId },
      {
        read: () => readActiveDelivery(client, id),
        nameOf: ({ orderNumber }) => `Entrega de #${orderNumber ?? '—'}`,
        isRefusedTwice: true,
      },
    ),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: refreshDeliveriesAndCouriers,
});

export const useReassignDelivery = () => useMutation(reassignMutation);

type Cancellation = {
  id: string;
  /** Who had it on the screen; null for what is offered to all. */
  courierId: string | null;
  /** Where it is known, the order is given back to a courier who got it during the cancellation itself. */
  posOrderId?: string;
};

/** "gone" for a delivery that is over, though nobody can tell whether this write ended it. */
export type DeliveryEnd = 'cancelled' | 'gone';

async function sendCancellation(client: QueryClient, id: string): Promise<DeliveryEnd> {
  const { end } = await takeStep<{ end: DeliveryEnd }>({
    async send() {
      await apiClient.patch(assignmentPath(id, 'cancel')).json();
      return { end: 'cancelled' };
    },
    read: async () => ((await readActiveDelivery(client, id)) ? null : { end: 'gone' }),
  });
  return end;
}

async function cancelDelivery(client: QueryClient, { id, courierId, posOrderId }: Cancellation) {
  // No live event tells that another courier has it, and from then on it is theirs.
  const current = await readActiveDelivery(client, id);
  if (current?.courierId && current.courierId !== courierId) {
    throw new DeliveryTakenError(current.courierName, !canCancelDeliveryAssignment(current.status));
  }
  const end = await sendCancellation(client, id);
  if (!posOrderId) return end;
  const ended = await readNow(client, deliveryByOrderQuery(posOrderId)).catch(() => null);
  if (ended?.id !== id || ended.status !== 'CANCELLED') return end;
  if (!ended.courierId || ended.courierId === courierId) return end;
  await assignDelivery(client, { posOrderId, courierId: ended.courierId });
  throw new DeliveryTakenError(ended.courierName);
}

const cancelMutation = mutationOptions({
  mutationFn: (cancellation: Cancellation, { client }) =>
    keepBranchFor(cancelDelivery(client, cancellation)),
  onSuccess: refreshDeliveriesAndCouriers,
  onError: refreshDeliveriesAndCouriers,
});

/** Takes a delivery back from the courier on the screen, or from the pool, but from nobody else. */
export const useCancelDelivery = () => useMutation(cancelMutation);

export const fetchCourierAccount = (courierId: string, signal?: AbortSignal) =>
  apiClient
    .get(settlementPath(courierId, 'settlement-preview'), { signal })
    .json<CourierSettlementPreview>();

const settlementQuery = (courierId: Id) =>
  queryOptions({
    queryKey: deliveryAssignmentKeys.settlement(courierId),
    queryFn: courierId ? ({ signal }) => fetchCourierAccount(courierId, signal) : skipToken,
    staleTime: 0,
    // Nobody is paid by the figures of the last time: a sheet that opens again has none at first.
    gcTime: 0,
  });

export const useCourierSettlementPreview = (courierId: Id) =>
  useQuery({ ...settlementQuery(courierId), ...untilRead });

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
      .json<CourierSettlementResult>()
      .catch((error) => {
        throw unseenFailure(error);
      }),
  onSuccess({ payout }, _settlement, _before, { client }) {
    refresh(client, deliveryAssignmentKeys.all);
    if (payout.recorded) refresh(client, sessionKeys.all, cashMovementKeys.all);
  },
  onError: readAgainIfInDoubt(deliveryAssignmentKeys.all, sessionKeys.all, cashMovementKeys.all),
});

/** Closes what is open between the business and a courier. */
export const useSettleCourier = () => useMutation(settleMutation);

const assignmentPath = (id: string, action: string) =>
  `delivery-assignments/${encodeURIComponent(id)}/${action}`;

const settlementPath = (courierId: string, action: string) =>
  `delivery-assignments/couriers/${encodeURIComponent(courierId)}/${action}`;

const readActiveDelivery = async (client: QueryClient, id: string) =>
  (await readNow(client, activeDeliveriesQuery)).find(
    (delivery) => delivery.id === id && isDeliveryAssignmentActive(delivery.status),
  );

/** Without an answer the write lasts until they are read, so that nobody repeats it before. */
async function readDeliveriesAgain(
  error: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) {
  const families = [deliveryAssignmentKeys.all, courierKeys.all];
  if (!mayBeDone(error)) refresh(client, ...families);
  else await readAgainIfInDoubt(...families)(error, _input, _before, { client });
}

function refreshDeliveriesAndCouriers(
  _answer: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) {
  refresh(client, deliveryAssignmentKeys.all, courierKeys.all);
}
