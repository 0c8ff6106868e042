import { useCan } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranches } from '@/domain/branches/branchQueries';
import type { PosSession } from '@/domain/open-till/types';
import { useUserLabels } from '@/domain/people/useUserLabels';
import { useAllOpenSessions } from '@/domain/till/tillQueries';

/** The open tills that the user may see, with the names of their cashiers and branches. */
export function useAllSessionsPageState() {
  const query = useAllOpenSessions();
  const people = useUserLabels();
  const { data: branches } = useBranches({}, useCan('BRANCH_VIEW'));
  const zoneOfBusiness = useCurrentUserStore(({ timeZone }) => timeZone);
  return {
    query,
    tills: query.data?.map((session) => {
      const branch = branches?.items.find(({ id }) => id === session.locationId);
      return {
        id: session.id,
        session,
        cashier: cashierOf(session, people),
        branch: branch?.name ?? 'Sucursal',
        // One business may have a branch on an island, by whose clocks its till was opened.
        zone: branch?.timeZone || zoneOfBusiness,
      };
    }),
  };
}

const cashierOf = ({ id, userId, openedBy }: PosSession, people: ReadonlyMap<string, string>) =>
  people.get(userId ?? '') ?? people.get(openedBy) ?? `Caja #${id.slice(0, 4)}`;
