/*
 * Reads and changes what belongs to the signed-in courier: their profile, the deliveries they can
 * take or have, their figures and the ways to be paid. Each query and mutation is defined once at
 * module level and wrapped by a hook, so that hooks and cache writes share one key. Changes to the
 * profile put the service's answer straight into the cache, whereas claims and delivery steps
 * refresh the queries that they affect. The query hooks take `enabled`, with which a caller can
 * hold the request back.
 */
import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refresh } from '@/core/cache/refresh';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { courierKeys, deliveryAssignmentKeys } from './courierKeys';
import type { Courier, CourierSettlementPreview, DeliveryAssignment } from './types';

/* What the signed-in user does as a courier. The service offers it; no screen uses it yet. */

const POLL_MS = 20_000;
const PAYMENT_METHODS_FRESH_MS = 5 * 60_000;
const MAX_RETRIES = 2;

/**
 * `Answer` is what the caller expects; nothing here checks it. The signal lets the query cancel a
 * request that it no longer needs.
 */
const read = <Answer>(path: string, signal: AbortSignal) =>
  apiClient.get(path, { signal }).json<Answer>();

/** Whether the answer to a courier's request is that the user is none. */
export const isNotACourierError = (error: unknown) => httpStatusOf(error) === 404;

const profileQuery = queryOptions({
  queryKey: courierKeys.me(),
  queryFn: ({ signal }) => read<Courier>('couriers/me', signal),
  // The count starts at 0, so other errors are retried at 0 and 1, which makes three requests at
  // most. A 404 ends it after the first one.
  retry: (failureCount, error) => !isNotACourierError(error) && failureCount < MAX_RETRIES,
});

export const useMyCourierProfile = (enabled = true) => useQuery({ ...profileQuery, enabled });

/**
 * Builds the mutation for one part of the profile: 'status' becomes a PATCH to couriers/me/status,
 * with whatever `bodyOf` makes of the change. The answer has to be the whole courier, because it
 * replaces the cached profile.
 */
const profileMutation = <Change>(part: string, bodyOf: (change: Change) => object) =>
  mutationOptions({
    mutationFn: (change: Change) =>
      apiClient.patch(`couriers/me/${part}`, { json: bodyOf(change) }).json<Courier>(),
    onSuccess: (profile, _change, _before, { client }) =>
      void client.setQueryData(profileQuery.queryKey, profile),
  });

const statusMutation = profileMutation('status', (body: Pick<Courier, 'status'>) => body);

export const useSetCourierStatus = () => useMutation(statusMutation);

/**
 * Callers pass the bare text, and this wraps it into the object that is sent.
 */
const vehicleMutation = profileMutation('profile', (vehicleType: string) => ({ vehicleType }));

export const useSetCourierVehicle = () => useMutation(vehicleMutation);

const availabilityMutation = profileMutation(
  'availability',
  (body: { isAvailable: boolean }) => body,
);

export const useSetCourierAvailability = () => useMutation(availabilityMutation);

const availableQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.available(),
  queryFn: ({ signal }) => read<DeliveryAssignment[]>('delivery-assignments/available', signal),
  refetchInterval: POLL_MS,
});

/** The deliveries that wait for any courier. */
export const useAvailableDeliveries = (enabled = true) => useQuery({ ...availableQuery, enabled });

const mineQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.mine(),
  queryFn: ({ signal }) => read<DeliveryAssignment[]>('delivery-assignments/mine', signal),
  refetchInterval: POLL_MS,
});

export const useMyDeliveries = (enabled = true) => useQuery({ ...mineQuery, enabled });

const summaryQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.summary(),
  queryFn: ({ signal }) =>
    read<CourierSettlementPreview>('delivery-assignments/mine/summary', signal),
});

export const useMyDeliverySummary = (enabled = true) => useQuery({ ...summaryQuery, enabled });

type DeliveryPaymentMethod = { id: string; name: string; type: string };

const paymentMethodsQuery = queryOptions({
  queryKey: deliveryAssignmentKeys.paymentMethods(),
  queryFn: ({ signal }) =>
    read<DeliveryPaymentMethod[]>('delivery-assignments/payment-methods', signal),
  staleTime: PAYMENT_METHODS_FRESH_MS,
});

/** How a customer can pay at the door. */
export const useDeliveryPaymentMethods = (enabled = true) =>
  useQuery({ ...paymentMethodsQuery, enabled });

/**
 * A claim refreshes all delivery queries, since the delivery leaves the offered ones and joins the
 * courier's own, and the profile, whose status can turn from AVAILABLE to BUSY. Encoding keeps the
 * id within one segment of the path.
 */
const claimMutation = mutationOptions({
  mutationFn: (id: string) =>
    apiClient.patch(`delivery-assignments/${encodeURIComponent(id)}/claim`).json<unknown>(),
  onSuccess: (_answer, _id, _before, { client }) =>
    refresh(client, deliveryAssignmentKeys.all, courierKeys.me()),
});

export const useClaimDelivery = () => useMutation(claimMutation);

type DeliveryStep = {
  id: string;
  dto: { status: 'PICKED_UP' | 'EN_ROUTE' | 'DELIVERED' | 'FAILED'; paymentMethodId?: string };
};

/**
 * Moves a delivery that the courier already has, so the list of offered ones isn't refreshed. The
 * profile is, as its status may change with the step.
 */
const stepMutation = mutationOptions({
  mutationFn: ({ id, dto }: DeliveryStep) =>
    apiClient
      .patch(`delivery-assignments/mine/${encodeURIComponent(id)}/status`, { json: dto })
      .json<unknown>(),
  onSuccess: (_answer, _step, _before, { client }) =>
    refresh(client, deliveryAssignmentKeys.mine(), courierKeys.me()),
});

export const useUpdateDeliveryStatus = () => useMutation(stepMutation);
