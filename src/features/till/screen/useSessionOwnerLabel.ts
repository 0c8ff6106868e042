/*
 * Builds the title and description that OpenTill spreads into its page, with the opening time in
 * the zone of the till's branch.
 */
import { formatTime } from '@/core/dates/dates';
import { useBranchZone } from '@/domain/branches/branchZone';
import type { PosSession } from '@/domain/open-till/types';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';

/** Whose till it is and since when, for the screen's header. */
export function useSessionOwnerLabel({ userId, openedBy, openedAt, locationId }: PosSession) {
  const ownerLabel = useSessionOwners();
  const zone = useBranchZone(locationId);
  // An empty time falls back to a description without one.
  const time = formatTime(openedAt, undefined, zone);
  return {
    title: ownerLabel(userId ?? openedBy),
    description: time ? `Abierta ${time}` : 'Sesión abierta',
  };
}
