/*
 * Loads the whole team under one query key and turns it into a map from id to label, for screens
 * that hold only ids.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { fetchAllPages } from '@/core/cache/pagedList';
import { userKeys } from '@/core/cache/queryKeys';
import { useCan } from '@/core/permissions/grants';
import type { User } from '@/core/session/types';
import { userLabel } from './userNames';

/**
 * The key lies under the user lists, so whatever invalidates those reads this one again too.
 */
const everybodyQuery = queryOptions({
  queryKey: [...userKeys.lists(), 'all'],
  queryFn: ({ signal }) => fetchAllPages<User>('users', {}, signal, { hasNoLimit: true }),
});

/** What to call people by their ids. Empty for who may not see the team. */
export function useUserLabels(enabled = true): ReadonlyMap<string, string> {
  const maySeeTeam = useCan('USERS_VIEW');
  const { data } = useQuery({ ...everybodyQuery, enabled: enabled && maySeeTeam });
  // A disabled query still hands out what is cached, so the permission is asked here as well.
  const people = maySeeTeam ? data?.items : undefined;
  return new Map(people?.map((person) => [person.id, userLabel(person)]));
}
