/*
 * Draws one invitation as a row, with a status worked out from the invitation and the moment
 * passed in. The status picks one colour for both icon and badge, and its label is also part of
 * the spoken text.
 */
import Mail from 'lucide-react-native/icons/mail';
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import {
  invitationExpiry,
  invitationStatus,
  invitationStatusDisplay,
} from '@/domain/people/invitations/invitationStatus';
import { Badge, IconRow, Text } from '@/ui';
import { colors, font } from '@/ui/tokens';

type InvitationRowProps = { invitation: TeamInvitation; now: number; onPress: () => void };

export function InvitationRow({ invitation, now, onPress }: InvitationRowProps) {
  const { email, shortCode, expiresAt } = invitation;
  const status = invitationStatus(invitation, now);
  const { label, tone } = invitationStatusDisplay(status);
  // Only a pending invitation tells how long it has left; for the others the subtitle is the code
  // alone.
  const expiry = status === 'PENDING' ? invitationExpiry(expiresAt, now) : null;
  // The spoken label uses this text as it is. On screen a no-break space keeps the word and the
  // code on one line, and the i flag makes that work for "código" and "Código" alike.
  const subtitle = expiry ? `${expiry.label} · código ${shortCode}` : `Código ${shortCode}`;
  return (
    <IconRow
      icon={Mail}
      tone={TONES[tone]}
      title={email}
      subtitle={
        // The code is what people look for here: it is never cut.
        <Text variant="caption" tone="muted" style={expiry?.urgent && URGENT}>
          {subtitle.replace(/(código) /i, '$1\u00a0')}
        </Text>
      }
      trailing={<Badge label={label} color={TONES[tone]} />}
      accessibilityLabel={`Invitación a ${email}, ${label}, ${subtitle}`}
      accessibilityHint="Ver acciones: reenviar, revocar o compartir el código"
      onPress={onPress}
    />
  );
}

/**
 * Needs an entry for each tone that invitationStatusDisplay can give.
 */
const TONES = {
  success: colors.success,
  danger: colors.danger,
  neutral: colors.textFaint,
  warning: colors.warning,
};

const URGENT = { color: colors.warning, fontWeight: font.weight.medium };
