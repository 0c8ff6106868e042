import { formatTime } from '@/core/dates/dates';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import type { PosSession } from '@/domain/till/types';

/** Whose till it is and since when, for the screen's header. */
export function useSessionOwnerLabel({ userId, openedBy, openedAt }: PosSession) {
  const ownerLabel = useSessionOwners();
  const time = formatTime(openedAt);
  return {
    title: ownerLabel(userId ?? openedBy),
    description: time ? `Abierta ${time}` : 'Sesión abierta',
  };
}
