/*
 * Shows the code of an invitation in large type, with the address it is for, its last day and a
 * button to share it. Sharing leaves the sheet open, so the code can be passed on more than once.
 * The invitation comes complete from the caller, and nothing is read or changed here.
 */
import Share2 from 'lucide-react-native/icons/share-2';
import { StyleSheet } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import { Button, PosBottomSheet, Text } from '@/ui';
import { colors, font } from '@/ui/tokens';
import { shareInvitation } from './shareInvitation';

type ShortCodeSheetProps = { invitation: TeamInvitation; onClose: () => void };

/** Shown once the invitation is made. */
export function ShortCodeSheet({ invitation, onClose }: ShortCodeSheetProps) {
  const { email, shortCode, expiresAt } = invitation;
  // The code can be selected and stays on one line, in smaller type if it does not fit. For the
  // spoken label it is spread into its signs with a space between them: "AB12" becomes "A B 1 2"
  // and is not read as a word.
  return (
    <PosBottomSheet visible title="Código generado" onClose={onClose}>
      <Text tone="muted" style={styles.centered}>
        {`Compartí este código con ${email}. Puede crear su cuenta e ingresar desde la pantalla “Unirse con código”.`}
      </Text>
      <Text
        selectable
        numberOfLines={1}
        adjustsFontSizeToFit
        // Read out sign by sign.
        aria-label={`Código ${[...shortCode].join(' ')}`}
        style={[styles.centered, styles.code]}
      >
        {shortCode}
      </Text>
      <Text variant="caption" tone="muted" style={styles.centered}>
        {`Vence el ${formatDate(expiresAt)}`}
      </Text>
      <Button
        title="Compartir código"
        leading={<Share2 size={18} color={colors.onAccent} />}
        onPress={() => void shareInvitation(invitation)}
      />
      <Button title="Listo" variant="ghost" onPress={onClose} />
    </PosBottomSheet>
  );
}

const styles = StyleSheet.create({
  centered: { textAlign: 'center' },
  code: {
    fontSize: font.size.xxl,
    lineHeight: 44,
    fontWeight: font.weight.black,
    letterSpacing: 6,
  },
});
