import { useCan } from '@/core/permissions/grants';
import { useBranches } from '@/domain/branches/branchQueries';
import type { PosSession } from '@/domain/open-till/types';
import { useUserLabels } from '@/domain/people/useUserLabels';
import { useAllOpenSessions } from '@/domain/till/tillQueries';

/** The open tills that the user may see, with the names of their cashiers and branches. */
export function useAllSessionsPageState() {
  const query = useAllOpenSessions();
  const people = useUserLabels();
  const { data: branches } = useBranches({}, useCan('BRANCH_VIEW'));
  const branchNames = new Map(branches?.items.map(({ id, name }) => [id, name]));
  return {
    query,
    tills: query.data?.map((session) => ({
      id: session.id,
      session,
      cashier: cashierOf(session, people),
      branch: branchNames.get(session.locationId) ?? 'Sucursal',
    })),
  };
}

const cashierOf = ({ id, userId, openedBy }: PosSession, people: ReadonlyMap<string, string>) =>
  people.get(userId ?? '') ?? people.get(openedBy) ?? `Caja #${id.slice(0, 4)}`;
