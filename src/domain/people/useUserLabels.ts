import { useCan } from '@/core/permissions/grants';
import { userLabel } from './userNames';
import { useUsers } from './userQueries';

/** What to call people by their ids. Empty for who may not see the team. */
export function useUserLabels(enabled = true): ReadonlyMap<string, string> {
  const maySeeTeam = useCan('USERS_VIEW');
  const { data } = useUsers({ limit: 100 }, enabled && maySeeTeam);
  const people = maySeeTeam ? data?.items : undefined;
  return new Map(people?.map((person) => [person.id, userLabel(person)]));
}
