/*
 * Reads demand forecasts and demand alerts, and sends the two writes that change them:
 * acknowledging one alert and running the calculation again. The reads are stored under
 * forecastKeys, and both writes end by refreshing forecastKeys.all. Acknowledging also takes the
 * alert out of the loaded pages first, so it is gone before the refresh has come back.
 */
import {
  type InfiniteData,
  infiniteQueryOptions,
  mutationOptions,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { forecastKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showChange } from '@/core/cache/showChange';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import type { DemandAlert, DemandForecastRow } from './types';

/**
 * An empty itemId puts skipToken in place of the function, so nothing is sent and the query stays
 * pending. The signal lets a read that nobody waits for any more be cancelled.
 */
const itemForecastQuery = (itemId: string, locationId?: string) =>
  queryOptions({
    queryKey: forecastKeys.item(itemId, locationId),
    queryFn: itemId
      ? ({ signal }) =>
          apiClient
            .get(`demand-forecast/items/${encodeURIComponent(itemId)}`, {
              searchParams: listParams({ locationId }),
              signal,
            })
            .json<DemandForecastRow[]>()
      : skipToken,
  });

/** Of one branch, or of the whole business. */
export const useDemandForecast = (itemId: string, locationId?: string) =>
  useQuery(itemForecastQuery(itemId, locationId));

type AlertFilters = { locationId?: string };

/**
 * The filters are part of the key, so each branch keeps its own pages. The page number goes into
 * the request alone.
 */
const alertsQuery = (filters: AlertFilters) =>
  infiniteQueryOptions({
    queryKey: forecastKeys.alerts(filters),
    ...loadsOn((page, signal) =>
      apiClient
        .get('demand-forecast/alerts', { searchParams: listParams({ ...filters, page }), signal })
        .json<PagedList<DemandAlert>>(),
    ),
  });

export const useDemandAlerts = (filters: AlertFilters = {}) =>
  useInfiniteQuery(alertsQuery(filters));

/**
 * Pages aren't filled up again after an alert is taken out: with [a, b] and [c] loaded,
 * acknowledging b leaves [a] and [c] until the refresh.
 */
const acknowledgeMutation = mutationOptions({
  // A function is handed over, not a request already under way, so that the post can be made anew
  // for another try.
  mutationFn: (id: string) =>
    sendAgainIfInDoubt(() =>
      apiClient.post(`demand-forecast/alerts/${encodeURIComponent(id)}/acknowledge`),
    ),
  /** With all of them loaded, the list takes seconds to be read again. */
  onSuccess: (_answer, id, _before, { client }) =>
    showChange(
      client,
      { queryKey: forecastKeys.alerts() },
      ({ pages, ...list }: InfiniteData<PagedList<DemandAlert>>) => ({
        ...list,
        pages: pages.map((page) => ({
          ...page,
          items: page.items.filter((alert) => alert.id !== id),
        })),
      }),
    ),
  // Also after a failure: a colleague may have been quicker.
  onSettled: (_answer, _error, _id, _before, { client }) => refresh(client, forecastKeys.all),
});

export const useAcknowledgeAlert = () => useMutation(acknowledgeMutation);

const runMutation = mutationOptions({
  // Unlike the acknowledgement, this post isn't handed to sendAgainIfInDoubt.
  mutationFn: (locationId: string | undefined) =>
    apiClient.post('demand-forecast/run', { searchParams: listParams({ locationId }) }),
  // A long calculation may end after its line: the old alerts are gone all the same.
  onSettled: (_answer, _error, _locationId, _before, { client }) =>
    refresh(client, forecastKeys.all),
});

/** Has the server compute everything anew. */
export const useRunForecast = () => useMutation(runMutation);
