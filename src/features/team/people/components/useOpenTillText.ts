import type { User } from '@/core/session/types';
import { useAllOpenSessions } from '@/domain/till/tillQueries';

/** For whoever is about to shut a colleague out. `branches` are names by their ids. */
export function useOpenTillText(
  { id, isActive }: User,
  branches: ReadonlyMap<string, string>,
): string | undefined {
  const tills = useAllOpenSessions(isActive).data?.filter(
    ({ userId, openedBy }) => (userId ?? openedBy) === id,
  );
  if (!tills?.length) return undefined;
  const places = tills.flatMap(({ locationId }) => branches.get(locationId) ?? []);
  const where = places.length > 0 ? ` en ${places.join(' y ')}` : '';
  return `Tiene una caja abierta${where}: si no la cierra antes, la va a tener que contar otra persona.`;
}
