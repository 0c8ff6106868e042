import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import type { AuditLogEntry, AuditQuery } from './auditLog';

const LOG_FRESH_MS = 15_000;

export const alKeys = {
  all: ['audit-log'],
  lists: () => ['audit-log', 'list'],
  list: (query: AuditQuery) => ['audit-log', 'list', query],
  platform: (query: AuditQuery) => ['audit-log', 'platform', query],
  detail: (id: string | undefined) => ['audit-log', id],
} as const;

const logQuery = (path: string, queryKey: readonly unknown[], query: AuditQuery) =>
  queryOptions({
    queryKey,
    queryFn: ({ signal }) =>
      apiClient
        .get(path, { searchParams: listParams(query), signal })
        .json<PagedList<AuditLogEntry>>(),
    staleTime: LOG_FRESH_MS,
  });

/** One page. It stays while the next one of the same filters loads. */
export function useAuditLogs(query: AuditQuery) {
  const { page: _page, severity, ...filters } = query;
  return useQuery({
    ...logQuery('audit-logs', alKeys.list(query), query),
    // Named also when it is missing: the rows of one severity are not those of all.
    placeholderData: keepPreviousOf(alKeys.list({ ...filters, severity })),
  });
}

/** The log of all businesses, for those who run the platform. */
export const usePlatformAuditLogs = (query: AuditQuery) =>
  useQuery(logQuery('super-admin/audit-logs', alKeys.platform(query), query));

export const useAuditLog = (id: string | undefined) =>
  useQuery({
    queryKey: alKeys.detail(id),
    queryFn: id
      ? ({ signal }) =>
          apiClient.get(`audit-logs/${encodeURIComponent(id)}`, { signal }).json<AuditLogEntry>()
      : skipToken,
  });
