/*
 * Shows one audit event in full, in a sheet opened from the log. The fields go through the same
 * formatters as the rest of the audit code, and the raw metadata is printed below them as indented
 * JSON.
 */
import { StyleSheet, View } from 'react-native';
import { CodeBox, DetailCard, DetailRow, FormSheet, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { auditActionLabel } from './auditActionLabel';
import {
  type AuditLogEntry,
  fmtDate,
  formatEntityDetail,
  formatUser,
  severityLabel,
} from './auditLog';
import { maskSecrets } from './maskSecrets';

type AuditDetailSheetProps = { row: AuditLogEntry; onClose: () => void };

export function AuditDetailSheet({ row, onClose }: AuditDetailSheetProps) {
  // The address and the request id get a row only when present. Metadata is left out for null and
  // undefined alike, but an empty object is still shown. It must pass through maskSecrets before
  // it becomes text, or passwords and keys would be readable on screen.
  const { action, severity, createdAt, ipAddress, requestId, metadata } = row;
  return (
    <FormSheet title={auditActionLabel(action)} onClose={onClose}>
      <DetailCard>
        <DetailRow label="Usuario" value={formatUser(row)} />
        <DetailRow label="Entidad" value={formatEntityDetail(row)} />
        <DetailRow label="Severidad" value={severityLabel(severity)} />
        <DetailRow label="Fecha" value={fmtDate(createdAt)} />
        {ipAddress ? <DetailRow label="IP" value={ipAddress} /> : null}
        {requestId ? <DetailRow label="Id para soporte" value={requestId} /> : null}
      </DetailCard>
      {metadata == null ? null : (
        <View style={styles.metadata}>
          <Text variant="label" tone="muted">
            Metadata
          </Text>
          <CodeBox text={JSON.stringify(maskSecrets(metadata), null, 2)} />
        </View>
      )}
    </FormSheet>
  );
}

const styles = StyleSheet.create({ metadata: { gap: space.sm } });
