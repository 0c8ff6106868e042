import { useCurrentUser } from '@/core/session/currentUserStore';
import type { PosSession } from '@/domain/open-till/types';
import { useUserLabels } from '@/domain/people/useUserLabels';

type Id = string | null | undefined;

/** `people` holds the names of the colleagues that the user may see. */
export function sessionOwnerLabel(
  ownerId: Id,
  meId: Id,
  people: ReadonlyMap<string, string>,
): string {
  if (!ownerId) return 'Caja';
  if (ownerId === meId) return 'Tu caja';
  const name = people.get(ownerId);
  return name ? `Caja de ${name}` : 'Caja de otro cajero';
}

/** Names a till that is somebody else's, for whoever is about to change it. */
export function useColleaguesTill({ userId, openedBy }: Pick<PosSession, 'userId' | 'openedBy'>) {
  const ownerId = userId ?? openedBy;
  const isOwn = useCurrentUser()?.id === ownerId;
  const ownerLabel = useSessionOwners(!isOwn);
  return isOwn || !ownerId ? undefined : ownerLabel(ownerId);
}

/** Names a till by the id of its owner. */
export function useSessionOwners(enabled = true) {
  const meId = useCurrentUser()?.id;
  const people = useUserLabels(enabled);
  return (ownerId: Id) => sessionOwnerLabel(ownerId, meId, people);
}
