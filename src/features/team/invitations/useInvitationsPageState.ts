/*
 * Reads the invitations and sums up their number against the total; before any data, items is an
 * empty list.
 */
import { useTeamInvitations } from '@/domain/people/invitations/invitationQueries';
import { listSummary } from '@/ui';

export function useInvitationsPageState() {
  const query = useTeamInvitations();
  const items = query.data?.items ?? [];
  return {
    query,
    items,
    summary: listSummary(items.length, query.data?.meta.total, 'invitaciones'),
  };
}
