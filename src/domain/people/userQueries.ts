import {
  infiniteQueryOptions,
  mutationOptions,
  type QueryClient,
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
import { userKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import type { User } from '@/core/session/types';
import { changeFields } from '@/core/writes/changeFields';
import { recordWrites } from '@/core/writes/recordWrites';
import { LIST_PAGE_LIMIT } from '@/ui';
import { ssKeys } from './shifts/shiftQueries';

/** What people write of a colleague. */
type UserInput = Pick<User, 'email' | 'firstName' | 'lastName'> & Partial<User>;

export const userPath = (id: string, action?: string) =>
  `users/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

const fetchUsers = (
  filters: { search: string; page?: number; limit?: number },
  signal: AbortSignal,
) => apiClient.get('users', { searchParams: listParams(filters), signal }).json<PagedList<User>>();

const usersQuery = (search: string) =>
  infiniteQueryOptions({
    queryKey: userKeys.list({ search }),
    ...loadsOn(
      (page, signal, limit) => fetchUsers({ search, page, limit }, signal),
      LIST_PAGE_LIMIT,
    ),
  });

/** By name or e-mail; all of them without a text. */
export const useUsers = (search: string) => useInfiniteQuery(usersQuery(search));

const userQuery = (id: string) =>
  queryOptions({
    queryKey: userKeys.detail(id),
    queryFn: id ? ({ signal }) => apiClient.get(userPath(id), { signal }).json<User>() : skipToken,
  });

export const useUser = (id: string) => useQuery(userQuery(id));

const blockMutation = mutationOptions({
  mutationFn: ({ id, blocked }: { id: string; blocked: boolean }) =>
    changeFields(
      userPath(id, 'block'),
      { isActive: !blocked },
      {
        read: () => apiClient.get(userPath(id)).json(),
        send: ({ isActive }) => apiClient.patch(userPath(id, isActive ? 'unblock' : 'block')),
      },
    ),
  onSuccess(_answer, { id }, _before, { client }) {
    refresh(client, ssKeys.all);
    return refreshUser(client, id);
  },
});

/** A blocked person can neither sign in nor clock in, and works no more. */
export const useSetUserBlocked = () => useMutation(blockMutation);

/** Roles and exceptions lie under the person's key, so they are read again too. */
export const refreshUser = (client: QueryClient, id: string) =>
  Promise.all([
    client.invalidateQueries({ queryKey: userKeys.lists() }),
    client.invalidateQueries({ queryKey: userKeys.detail(id) }),
  ]);

/* The rest of what the service offers here. No screen uses it yet. */

export const userWrites = recordWrites<User, UserInput>({
  path: 'users',
  list: ({ email }) =>
    queryOptions({
      queryKey: [...userKeys.lists(), 'of', email],
      queryFn: ({ signal }) => fetchUsers({ search: email }, signal),
    }),
  knownBy: ['email'],
  families: [userKeys.all],
});

const revokeMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.post(userPath(id, 'revoke-sessions')),
});

/** Signs a person out everywhere. */
export const useRevokeUserSessions = () => useMutation(revokeMutation);
