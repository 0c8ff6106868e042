/*
 * Draws one entry of the audit log as a pressable row: the action in words, then who did it, to
 * which record and when. One tone, chosen by severity, colours both the icon and the badge.
 */
import ScrollText from 'lucide-react-native/icons/scroll-text';
import { Badge, IconRow, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { auditActionLabel } from '../auditActionLabel';
import {
  type AuditLogEntry,
  type AuditSeverity,
  fmtDate,
  formatEntityRef,
  formatUser,
  severityLabel,
} from '../auditLog';

const TONES: Readonly<Record<AuditSeverity, string>> = {
  info: colors.textMuted,
  warn: colors.warning,
  critical: colors.danger,
};

export function AuditRow({ row, onPress }: { row: AuditLogEntry; onPress: () => void }) {
  // A severity that TONES does not know, say "debug", is muted here, and severityLabel shows its
  // raw text.
  const tone = TONES[row.severity] ?? colors.textMuted;
  return (
    <IconRow
      icon={ScrollText}
      tone={tone}
      title={auditActionLabel(row.action)}
      titleLines={2}
      subtitle={
        // The time stands last, and is what people look for.
        <Text variant="caption" tone="muted">
          {`${formatUser(row)} · ${formatEntityRef(row)} · ${fmtDate(row.createdAt)}`}
        </Text>
      }
      trailing={<Badge label={severityLabel(row.severity)} color={tone} />}
      onPress={onPress}
    />
  );
}
