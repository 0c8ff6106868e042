import {
  hashKey,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useMutationState,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { roleKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { mayBeDone } from '@/core/errors/failedWrite';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { keepBranchFor } from '@/core/session/changeBranch';
import { changeFields } from '@/core/writes/changeFields';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import type { Permission } from '../permissions/permissionCatalog';
import type { Role, RoleInput } from './role';

const ROLES_FRESH_MS = 10 * 60_000;
const ASSIGNABLE_FRESH_MS = 5 * 60_000;

const fetchRoles = ({ page, limit }: { page: number; limit: number }, signal: AbortSignal) =>
  apiClient
    .get('roles', { searchParams: { limit, page: page > 1 ? page : undefined }, signal })
    .json<PagedList<Role>>();

const rolesQuery = queryOptions({
  queryKey: roleKeys.list(),
  queryFn: ({ signal }) => collectPages((page, limit) => fetchRoles({ page, limit }, signal)),
  staleTime: ROLES_FRESH_MS,
});

export const useRoles = (enabled = true) => useQuery({ ...rolesQuery, enabled });

const assignableRolesQuery = (branchId?: string | null) =>
  queryOptions({
    queryKey: roleKeys.assignable(branchId),
    queryFn: ({ signal }) =>
      apiClient
        .get('roles/assignable', { searchParams: { branchId: branchId || undefined }, signal })
        .json<Role[]>(),
    staleTime: ASSIGNABLE_FRESH_MS,
  });

/** What the signed-in user may give, in that branch if one is named. */
export const useAssignableRoles = (branchId?: string | null, enabled = true) =>
  useQuery({ ...assignableRolesQuery(branchId), enabled });

export const roleWrites = recordWrites<Role, RoleInput>({
  path: 'roles',
  list: rolesQuery,
  knownBy: ['name'],
  families: [],
  // Whoever closes a sheet after it sees the new list.
  followUp: ({ client }) => client.invalidateQueries({ queryKey: roleKeys.lists() }),
});

const permissionsPath = (roleId: string) => `roles/${encodeURIComponent(roleId)}/permissions`;

/** Exactly what was granted to the role, without the reads that it includes. */
export const fetchRolePermissions = (roleId: string, signal?: AbortSignal) =>
  apiClient.get(permissionsPath(roleId), { signal }).json<Permission[]>();

const rolePermissionsQuery = (roleId: string) =>
  queryOptions({
    queryKey: roleKeys.permissions(roleId),
    queryFn: roleId ? ({ signal }) => fetchRolePermissions(roleId, signal) : skipToken,
  });

export const useRolePermissions = (roleId: string) => useQuery(rolePermissionsQuery(roleId));

/**
 * One change of a role's permissions at a time, and each lasts until the role shows it: the next one is
 * made from what the last one has left.
 */
const permissionChange = (roleId: string) => ({
  mutationKey: roleKeys.permissions(roleId),
  scope: { id: hashKey(roleKeys.permissions(roleId)) },
  onSuccess: (_answer: unknown, _input: unknown, _before: unknown, context: Context) =>
    context.client.invalidateQueries({ queryKey: roleKeys.permissions(roleId) }),
  onError(error: unknown, _input: unknown, _before: unknown, { client }: Context) {
    if (mayBeDone(error)) refresh(client, roleKeys.permissions(roleId));
  },
});

type Context = { client: QueryClient };

/** Permissions by their id: true for those that the role holds. */
const oneByOne = (client: QueryClient, roleId: string) => {
  const path = permissionsPath(roleId);
  const read = async () => heldBy(await readNow(client, rolePermissionsQuery(roleId)));
  const give = (permissionId: string) =>
    takeStep({
      send: () => apiClient.post(path, { json: { permissionId } }),
      read,
      isDone: (held) => permissionId in held,
    });
  const take = (permissionId: string) =>
    unlessMissing(apiClient.delete(`${path}/${encodeURIComponent(permissionId)}`));
  return {
    read,
    async send(fields: Record<string, unknown>) {
      for (const [id, isHeld] of Object.entries(fields)) await (isHeld ? give(id) : take(id));
    },
  };
};

const heldBy = (permissions: readonly Permission[]) =>
  Object.fromEntries(permissions.map(({ id }) => [id, true]));

export const useAssignRolePermission = (roleId: string) =>
  useMutation({
    ...permissionChange(roleId),
    mutationFn: (permissionId: string, { client }) =>
      changeFields(permissionsPath(roleId), { [permissionId]: true }, oneByOne(client, roleId)),
  });

export const useRemoveRolePermission = (roleId: string) =>
  useMutation({
    ...permissionChange(roleId),
    mutationFn: (permissionId: string, { client }) =>
      changeFields(permissionsPath(roleId), { [permissionId]: null }, oneByOne(client, roleId)),
  });

/** By their ids, whether the role holds them. */
export type HeldPermissions = Readonly<Record<string, boolean>>;

/**
 * Gives and takes many at once. The server is sent all that the role shall hold, so this begins with what
 * it holds at that moment: a colleague may have taken something away since the list was read. Answers what
 * takes the change back.
 */
export const useSetRolePermissions = (roleId: string) =>
  useMutation({
    ...permissionChange(roleId),
    mutationFn: (changes: HeldPermissions, { client }) =>
      keepBranchFor(setPermissions(client, roleId, changes)),
  });

async function setPermissions(
  client: QueryClient,
  roleId: string,
  changes: HeldPermissions,
): Promise<HeldPermissions> {
  const { read, send } = oneByOne(client, roleId);
  const before = await read();
  const wanted: Record<string, boolean | null> = { ...before };
  for (const [id, on] of Object.entries(changes)) wanted[id] = on || null;
  const json = { permissionIds: Object.keys(wanted).filter((id) => wanted[id]) };
  await changeFields(permissionsPath(roleId), wanted, {
    read,
    send: () => apiClient.put(permissionsPath(roleId), { json }),
    sendSome: send,
  });
  const changed = Object.keys(changes).filter((id) => id in before !== changes[id]);
  return Object.fromEntries(changed.map((id) => [id, id in before]));
}

/** The permissions whose change is still under way. */
export function useChangingPermissions(roleId: string): ReadonlySet<string> {
  const changes = useMutationState({
    filters: { mutationKey: roleKeys.permissions(roleId), status: 'pending' },
    select: ({ state }) => state.variables as string | HeldPermissions,
  });
  return new Set(changes.flatMap((one) => (typeof one === 'string' ? one : Object.keys(one))));
}
