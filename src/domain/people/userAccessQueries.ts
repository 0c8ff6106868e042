/*
 * Reads and changes what a person may do: the roles held, the exceptions to them, and what both
 * add up to. All the queries have keys under the person's detail key, so invalidating that one
 * marks them all stale, and without a user id they send nothing. Role changes are checked against
 * the list of roles on the server, while exceptions are compared field by field, since their ids
 * can't tell a repeated one from a new one.
 */
import {
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { roleKeys, userKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { unlessMissing } from '@/core/errors/unlessMissing';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { changeFields } from '@/core/writes/changeFields';
import { createOnce } from '@/core/writes/createOnce';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { takeStep } from '@/core/writes/takeStep';
import type { PermissionOverride, UserRoleAssignment } from './types';
import { refreshUser, userPath } from './userQueries';

const rolesQuery = (userId: string) =>
  queryOptions({
    queryKey: [...userKeys.detail(userId), 'roles'],
    queryFn: userId
      ? ({ signal }) =>
          apiClient.get(userPath(userId, 'roles'), { signal }).json<UserRoleAssignment[]>()
      : skipToken,
  });

export const useUserRoles = (userId: string) => useQuery(rolesQuery(userId));

/** A role of scope "BRANCH" is held in one branch, and needs it. */
type RoleInput = { roleId: string; branchId?: string | null };

/**
 * Giving and taking are one change of a single field, isHeld: changeFields gets a way to read its
 * present value and a way to send the wanted one.
 */
function changeRole(
  client: QueryClient,
  userId: string,
  { roleId, branchId }: RoleInput,
  isHeld: boolean,
) {
  const path = userPath(userId, 'roles');
  const ownPath = `${path}/${encodeURIComponent(roleId)}`;
  // The branch is part of what is held: the same role in another branch is another assignment. A
  // missing and an empty branch both count as null, so they match each other.
  const isIt = (one: UserRoleAssignment) =>
    one.roleId === roleId && (one.branchId || null) === (branchId || null);
  // Shares its query with useUserRoles, so both work on the same cache entry.
  const readRoles = () => readNow(client, rolesQuery(userId));
  const give = () =>
    takeStep({
      // Spreading a missing branch adds nothing, so the body then holds the roleId alone.
      send: () => apiClient.post(path, { json: { roleId, ...(branchId && { branchId }) } }),
      read: readRoles,
      // Whether the role was given is judged by the list, not by the answer to the request.
      isDone: (roles) => roles.some(isIt),
    });
  // The path names only the role, so the branch has to go along as a parameter to tell which
  // assignment is meant.
  const take = () =>
    unlessMissing(apiClient.delete(ownPath, { searchParams: { branchId: branchId || undefined } }));
  // The branch belongs in this name too, or changes of one role in two branches would go by the
  // same name.
  return changeFields<unknown>(
    `${ownPath}/${branchId ?? ''}`,
    { isHeld },
    {
      read: async () => ({ isHeld: (await readRoles()).some(isIt) }),
      send: (fields) => (fields.isHeld ? give() : take()),
    },
  );
}

/** The list of roles says how many people hold each. Nobody waits for it. */
function refreshRoles(client: QueryClient, userId: string) {
  // The promise is dropped on purpose: returned from onSuccess, it would keep the mutation pending
  // until the lists were read.
  void refreshUser(client, userId);
  refresh(client, roleKeys.list());
}

export const useAssignUserRole = (userId: string) =>
  useMutation({
    mutationFn: (role: RoleInput, { client }) => changeRole(client, userId, role, true),
    onSuccess: (_response, _input, _before, { client }) => refreshRoles(client, userId),
  });

export const useUnassignUserRole = (userId: string) =>
  useMutation({
    mutationFn: (role: RoleInput, { client }) => changeRole(client, userId, role, false),
    onSuccess: (_response, _input, _before, { client }) => refreshRoles(client, userId),
  });

/**
 * One definition for showing, creating and deleting, so all three agree on the cache key.
 */
const overridesQuery = (userId: string) =>
  queryOptions({
    queryKey: [...userKeys.detail(userId), 'overrides'],
    queryFn: userId
      ? ({ signal }) =>
          apiClient
            .get(userPath(userId, 'permission-overrides'), { signal })
            .json<PermissionOverride[]>()
      : skipToken,
  });

type OverrideInput = Omit<PermissionOverride, 'id'>;

/**
 * Everything but the id. A field added to PermissionOverride has to be added here too, or
 * exceptions that differ only in it would count as twins.
 */
const OVERRIDE_FIELDS = ['permissionId', 'granted', 'branchId', 'reason', 'expiresAt'] as const;

/**
 * Systems repeat a request by themselves when its line breaks, and the server then holds an exception
 * twice. People gave one: they see one, and taking it back takes both.
 */
const isTwinOf = (one: PermissionOverride) => (other: PermissionOverride) =>
  OVERRIDE_FIELDS.every((name) => (one[name] ?? null) === (other[name] ?? null));

/**
 * Keeps the first of each set of twins, in the list's order. If the first and third of three are
 * twins, findIndex gives 0, 1, 0, and the third goes because its own index is 2.
 */
const withoutTwins = (overrides: PermissionOverride[]) =>
  overrides.filter((one, index) => overrides.findIndex(isTwinOf(one)) === index);

/**
 * The twins are left out of the hook's result only. The cache keeps them, and deleting needs it to
 * find their ids.
 */
export const useUserOverrides = (userId: string) =>
  useQuery({ ...overridesQuery(userId), select: withoutTwins });

export const useCreateUserOverride = (userId: string) =>
  useMutation({
    mutationFn: (input: OverrideInput, { client }) =>
      createOnce<PermissionOverride, OverrideInput>({
        client,
        list: overridesQuery(userId),
        input,
        knownBy: OVERRIDE_FIELDS,
        create: (patience) =>
          apiClient
            .post(userPath(userId, 'permission-overrides'), { json: input, ...patience })
            .json(),
        change: async (left) => left,
      }),
    // Returned, so the mutation stays pending until the exceptions on screen have been read again.
    onSuccess: (_response, _input, _before, { client }) =>
      client.invalidateQueries({ queryKey: userKeys.detail(userId) }),
    // Nobody waits for it: trying again finds what was made.
    onError: (_error, _input, _before, { client }) => refresh(client, userKeys.detail(userId)),
  });

export const useDeleteUserOverride = (userId: string) =>
  useMutation({
    mutationFn(override: PermissionOverride, { client }) {
      // Reads the unfiltered cache, twins included. If the list was never loaded, only the given
      // exception is deleted.
      const held = client.getQueryData(overridesQuery(userId).queryKey) ?? [override];
      // Succeeds only when every delete has; the first failure rejects the whole, though the other
      // requests still run on.
      return Promise.all(
        held
          .filter(isTwinOf(override))
          .map(({ id }) =>
            deleteRecord(userPath(userId, `permission-overrides/${encodeURIComponent(id)}`)),
          ),
      );
    },
    onSuccess: (_response, _override, _before, { client }) =>
      client.invalidateQueries({ queryKey: userKeys.detail(userId) }),
  });

/* The rest of what the service offers here. No screen uses it yet. */

const effectivePermissionsQuery = (userId: string, branchId?: string | null) =>
  queryOptions({
    queryKey: [...userKeys.detail(userId), 'effective-permissions', branchId || 'all'],
    queryFn: userId
      ? ({ signal }) =>
          apiClient
            .get(userPath(userId, 'effective-permissions'), {
              searchParams: { branchId: branchId || undefined },
              signal,
            })
            .json<GrantMap>()
      : skipToken,
  });

/** What roles and exceptions add up to. */
export const useEffectivePermissions = (userId: string, branchId?: string | null) =>
  useQuery(effectivePermissionsQuery(userId, branchId));
