/*
 * Shows the invitations as a list and keeps at most one sheet open over it. A single state value
 * says which: the form, the code of a new invitation, or the actions for a row. A finished form
 * gives way to the code by setting that value again, and closing sets it to null. Permissions
 * decide whether creating is offered and what the actions sheet may show.
 */
import MailPlus from 'lucide-react-native/icons/mail-plus';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import { invitationStatus } from '@/domain/people/invitations/invitationStatus';
import { ListPage } from '@/shell/pages/ListPage';
import { CreateInvitationSheet } from './CreateInvitationSheet';
import { InvitationRow } from './components/InvitationRow';
import { InvitationActionsSheet } from './InvitationActionsSheet';
import { ShortCodeSheet } from './ShortCodeSheet';
import { useInvitationsPageState } from './useInvitationsPageState';

/**
 * Only "new" comes without an invitation, so the types rule out opening either of the others
 * without one.
 */
type OpenSheet = { kind: 'new' } | { kind: 'code' | 'actions'; invitation: TeamInvitation };

export function InvitationsListPage() {
  const { query, items, summary } = useInvitationsPageState();
  // Also decides about resending: it is passed on as canResend.
  const canCreate = useCan(PERMISSIONS.INVITATIONS_CREATE);
  const canRevoke = useCan(PERMISSIONS.INVITATIONS_REVOKE);
  // The rows and the open sheet judge the status by the same moment. When it moves on, an
  // invitation can stop being pending while its sheet is open, and the buttons for resending and
  // revoking then go.
  const now = useMinute();
  // An open sheet holds the invitation as it was at the press; a later reading of the list does
  // not replace it.
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const close = () => setSheet(null);
  return (
    <ListPage
      title="Invitaciones"
      summary={summary}
      create={
        canCreate && {
          label: 'Nueva invitación',
          emptyLabel: 'Invitar persona',
          onPress: () => setSheet({ kind: 'new' }),
        }
      }
      query={query}
      rows={items}
      renderRow={(invitation) => (
        <InvitationRow
          invitation={invitation}
          now={now}
          onPress={() => setSheet({ kind: 'actions', invitation })}
        />
      )}
      errorLabel="No se pudieron cargar las invitaciones."
      emptyLabel="Todavía no hay invitaciones enviadas."
      emptyIcon={MailPlus}
    >
      {sheet?.kind === 'new' ? (
        <CreateInvitationSheet
          onCreated={(invitation) => setSheet({ kind: 'code', invitation })}
          onClose={close}
        />
      ) : null}
      {sheet?.kind === 'code' ? (
        <ShortCodeSheet invitation={sheet.invitation} onClose={close} />
      ) : null}
      {sheet?.kind === 'actions' ? (
        <InvitationActionsSheet
          invitation={sheet.invitation}
          isPending={invitationStatus(sheet.invitation, now) === 'PENDING'}
          canRevoke={canRevoke}
          canResend={canCreate}
          onClose={close}
        />
      ) : null}
    </ListPage>
  );
}
