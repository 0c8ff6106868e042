import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { userKeys } from '@/core/cache/queryKeys';
import type { User } from '@/core/session/types';

type UserFilters = { limit?: number; search?: string; page?: number };

export const userPath = (id: string, action?: string) =>
  `users/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

const usersQuery = (filters: UserFilters) =>
  queryOptions({
    queryKey: userKeys.list(filters),
    queryFn: ({ signal }) =>
      apiClient.get('users', { searchParams: listParams(filters), signal }).json<PagedList<User>>(),
  });

export const useUsers = (filters: UserFilters = {}, enabled = true) =>
  useQuery({ ...usersQuery(filters), enabled });

const userQuery = (id: string) =>
  queryOptions({
    queryKey: userKeys.detail(id),
    queryFn: id ? ({ signal }) => apiClient.get(userPath(id), { signal }).json<User>() : skipToken,
  });

export const useUser = (id: string) => useQuery(userQuery(id));

const createMutation = mutationOptions({
  mutationFn: (input: Partial<User>) => apiClient.post('users', { json: input }).json<User>(),
  onSuccess: (_user, _input, _before, { client }) => refreshLists(client),
});

export const useCreateUser = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<User> }) =>
    apiClient.patch(userPath(id), { json: input }).json<User>(),
  onSuccess(_user, { id }, _before, { client }) {
    void refreshUser(client, id);
  },
});

export const useUpdateUser = () => useMutation(updateMutation);

const blockMutation = mutationOptions({
  mutationFn: ({ id, blocked }: { id: string; blocked: boolean }) =>
    apiClient.patch(userPath(id, blocked ? 'block' : 'unblock')),
  onSuccess: (_answer, { id }, _before, { client }) => refreshUser(client, id),
});

/** A blocked person can neither sign in nor clock in. */
export const useSetUserBlocked = () => useMutation(blockMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.delete(userPath(id)),
  onSuccess: (_response, _id, _before, { client }) => refreshLists(client),
});

export const useDeleteUser = () => useMutation(deleteMutation);

const revokeMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.post(userPath(id, 'revoke-sessions')),
});

/** Signs a person out everywhere. */
export const useRevokeUserSessions = () => useMutation(revokeMutation);

const refreshLists = (client: QueryClient) =>
  client.invalidateQueries({ queryKey: userKeys.lists() });

/** Roles and exceptions lie under the person's key, so they are read again too. */
export const refreshUser = (client: QueryClient, id: string) =>
  Promise.all([refreshLists(client), client.invalidateQueries({ queryKey: userKeys.detail(id) })]);
