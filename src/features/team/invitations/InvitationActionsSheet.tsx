/*
 * Offers what can be done with one invitation: share its code, send it again or revoke it. The
 * last two go through finish, which runs the write, tells the outcome in a toast and closes the
 * sheet. Sharing takes another path: it leaves the sheet open and is offered whatever the status.
 */
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import {
  useResendTeamInvitation,
  useRevokeTeamInvitation,
} from '@/domain/people/invitations/invitationQueries';
import { Button, confirmDestructive, PosBottomSheet, Text } from '@/ui';
import { font } from '@/ui/tokens';
import { shareInvitation } from './shareInvitation';

type InvitationActionsSheetProps = {
  invitation: TeamInvitation;
  /**
   * Worked out by the caller. When false, neither resending nor revoking is offered, whatever the
   * permissions say.
   */
  isPending: boolean;
  canRevoke: boolean;
  canResend: boolean;
  onClose: () => void;
};

export function InvitationActionsSheet({
  invitation,
  isPending,
  canRevoke,
  canResend,
  onClose,
}: InvitationActionsSheetProps) {
  const { id, email, shortCode } = invitation;
  const resending = useResendTeamInvitation();
  const revoking = useRevokeTeamInvitation();
  // Both writes share this one runner: while either is under way both buttons are disabled, and
  // only the one that was pressed shows as loading.
  const { run, isRunning } = useOneAtATime();
  // The sheet can be closed while a write is under way. Without this check, onClose would then run
  // again and could close another sheet that the caller has opened since.
  const isMounted = useIsMounted();

  // Takes a function and not a promise, so that the request starts only when run lets it.
  const finish = (write: () => Promise<unknown>, doneText: string) =>
    run(async () => {
      // A refusal ends in a toast here and is not thrown further, which is why the buttons can
      // drop the promise with void.
      try {
        await write();
        addToast({ title: doneText, color: 'success' });
      } catch (error) {
        showErrorToast(error);
      }
      // Also after a refusal: the invitation is no longer what the sheet shows.
      if (isMounted()) onClose();
    });

  // mutateAsync gives a promise that rejects on failure. mutate would return at once, and the
  // success toast would come before the answer.
  const resend = () => finish(() => resending.mutateAsync(id), 'Invitación reenviada');
  const revoke = () => finish(() => revoking.mutateAsync(id), 'Invitación revocada');

  const askToRevoke = () =>
    confirmDestructive({
      title: 'Revocar invitación',
      message: `El código ${shortCode} deja de servir al instante. Si ${email} todavía no entró, vas a tener que invitarla de nuevo.`,
      confirmLabel: 'Revocar',
      // The write starts only here, so isRunning stays false while the question is on screen.
      onConfirm: () => void revoke(),
    });

  return (
    <PosBottomSheet visible title="Invitación" onClose={onClose}>
      <View>
        <Text numberOfLines={1} style={styles.email}>
          {email}
        </Text>
        <Text tone="muted">{`Código ${shortCode}`}</Text>
      </View>
      <Button title="Compartir código" onPress={() => void shareInvitation(invitation)} />
      {isPending && canResend ? (
        <Button
          title="Reenviar invitación"
          variant="ghost"
          loading={resending.isPending}
          disabled={isRunning}
          onPress={() => void resend()}
        />
      ) : null}
      {isPending && canRevoke ? (
        <Button
          title="Revocar"
          variant="danger"
          loading={revoking.isPending}
          disabled={isRunning}
          onPress={askToRevoke}
        />
      ) : null}
      <Button title="Cerrar" variant="ghost" onPress={onClose} />
    </PosBottomSheet>
  );
}

const styles = StyleSheet.create({ email: { fontWeight: font.weight.bold } });
