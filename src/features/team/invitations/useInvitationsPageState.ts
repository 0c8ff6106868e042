import { useTeamInvitations } from '@/domain/people/invitations/invitationQueries';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';

export function useInvitationsPageState() {
  const query = useTeamInvitations(1, LIST_PAGE_LIMIT);
  const items = query.data?.items ?? [];
  return {
    query,
    items,
    summary: listSummary(items.length, query.data?.meta?.total, 'invitaciones'),
  };
}
