import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages } from '@/core/cache/pagedList';
import { reservationKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type {
  Reservation,
  ReservationAvailability,
  ReservationSettings,
  ReservationStatus,
} from './types';

// Other people reserve meanwhile, and no live event tells of it.
const LIST_FRESH_MS = 10_000;
const RANGE_FRESH_MS = 2_000;
const AVAILABILITY_FRESH_MS = 5_000;
// A device at the door shows them all evening, and nobody touches it.
const POLL_MS = 30_000;

type ReservationFilters = {
  status?: ReservationStatus;
  dateFrom?: string;
  dateTo?: string;
  tableId?: string;
};

const reservationsQuery = (filters: ReservationFilters) =>
  queryOptions({
    queryKey: reservationKeys.list(filters),
    queryFn: ({ signal }) =>
      fetchAllPages<Reservation>('reservations', listParams(filters), signal, {
        hasNoLimit: true,
      }),
    staleTime: LIST_FRESH_MS,
  });

/** All of them: screens count guests and group them by day. A page that others cover passes `isInView`. */
export const useReservations = (
  filters: ReservationFilters = {},
  { enabled = true, isInView = true } = {},
) => useQuery({ ...reservationsQuery(filters), refetchInterval: isInView && POLL_MS, enabled });

type ReservationRange = { dateFrom: string; dateTo: string; status?: ReservationStatus };

export const fetchReservationsInRange = (
  { dateFrom, dateTo, status }: ReservationRange,
  signal?: AbortSignal,
) =>
  apiClient
    .get('reservations/calendar', {
      searchParams: listParams({ dateFrom, dateTo, status }),
      signal,
    })
    .json<Reservation[]>();

export const reservationsInRangeQuery = ({ dateFrom, dateTo, status }: ReservationRange) =>
  queryOptions({
    queryKey: reservationKeys.range({ dateFrom, dateTo, status }),
    queryFn:
      dateFrom && dateTo
        ? ({ signal }) => fetchReservationsInRange({ dateFrom, dateTo, status }, signal)
        : skipToken,
    staleTime: RANGE_FRESH_MS,
  });

/** All that start between two instants. Waits while one of them is empty. */
export const useReservationsInRange = (range: ReservationRange, isInView = true) =>
  useQuery({ ...reservationsInRangeQuery(range), refetchInterval: isInView && POLL_MS });

export const fetchReservation = (id: string, signal?: AbortSignal) =>
  apiClient.get(reservationPath(id), { signal }).json<Reservation>();

const reservationQuery = (id: string) =>
  queryOptions({
    queryKey: reservationKeys.detail(id),
    queryFn: id ? ({ signal }) => fetchReservation(id, signal) : skipToken,
    // As fresh as the lists: an older copy would offer steps that a colleague has already taken.
    staleTime: RANGE_FRESH_MS,
  });

export const useReservation = (id: string) =>
  useQuery({ ...reservationQuery(id), refetchInterval: POLL_MS });

type AvailabilityQuestion = {
  /** "YYYY-MM-DD", on the branch's calendar. */
  date: string;
  partySize: number;
  locationId?: string;
};

const availabilityQuery = ({ date, partySize, locationId }: AvailabilityQuestion) =>
  queryOptions({
    queryKey: reservationKeys.availability({ date, partySize, locationId }),
    queryFn:
      date && partySize > 0
        ? ({ signal }) =>
            apiClient
              .get('reservations/availability', {
                searchParams: listParams({ date, partySize, locationId }),
                signal,
              })
              .json<ReservationAvailability>()
        : skipToken,
    staleTime: AVAILABILITY_FRESH_MS,
  });

export const useAvailability = ({
  enabled = true,
  ...question
}: AvailabilityQuestion & { enabled?: boolean }) =>
  useQuery({ ...availabilityQuery(question), enabled });

export const reservationSettingsQuery = (branchId: string | null) =>
  queryOptions({
    // One branch must never work, or save, with the rules of another.
    queryKey: [...reservationKeys.settings(), branchId],
    queryFn: ({ signal }) =>
      apiClient.get('reservations/settings', { signal }).json<ReservationSettings>(),
    // A branch may have none, and its forms do without.
    retry: false,
  });

export const useReservationSettings = (enabled = true) =>
  useQuery({ ...reservationSettingsQuery(useCurrentBranchId()), enabled });

/** Ids must stay one part of the path. */
export const reservationPath = (id: string, action?: string) =>
  `reservations/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;
