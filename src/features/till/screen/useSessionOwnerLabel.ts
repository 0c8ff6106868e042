import { formatTime } from '@/core/dates/dates';
import type { PosSession } from '@/domain/open-till/types';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';

/** Whose till it is and since when, for the screen's header. */
export function useSessionOwnerLabel({ userId, openedBy, openedAt }: PosSession) {
  const ownerLabel = useSessionOwners();
  const time = formatTime(openedAt);
  return {
    title: ownerLabel(userId ?? openedBy),
    description: time ? `Abierta ${time}` : 'Sesión abierta',
  };
}
