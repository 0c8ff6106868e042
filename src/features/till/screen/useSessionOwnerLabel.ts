import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import type { PosSession } from '@/domain/till/types';

const HOUR = new Intl.DateTimeFormat('es-CL', { hour: '2-digit', minute: '2-digit' });

/** Whose till it is and since when, for the screen's header. */
export function useSessionOwnerLabel({ userId, openedBy, openedAt }: PosSession) {
  const ownerLabel = useSessionOwners();
  const time = new Date(openedAt);
  return {
    title: ownerLabel(userId ?? openedBy),
    description: Number.isNaN(time.getTime()) ? 'Sesión abierta' : `Abierta ${HOUR.format(time)}`,
  };
}
