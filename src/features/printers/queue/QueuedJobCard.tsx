/*
 * Draws one print job: its type, a coloured status badge, the tries with any error, and a retry
 * button where the status allows one. It keeps no state: the parent runs the retry and says
 * through `isRetrying` whether it is under way. Label, tone and the right to retry come from
 * jobStatus.
 */
import { StyleSheet, View } from 'react-native';
import { jobTypeLabel } from '@/printing/print-jobs/jobTypes';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';
import { Badge, Button, Card, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { isPrintJobRetryable, type JobTone, printJobStatusLabel } from './jobStatus';

/**
 * Typed by JobTone, so a new tone does not compile until it has a colour here.
 */
const TONE_COLORS: Record<JobTone, string> = {
  muted: colors.textFaint,
  warning: colors.warning,
  success: colors.success,
  danger: colors.danger,
};

type QueuedJobCardProps = { job: PrintJob; isRetrying: boolean; onRetry: () => void };

export function QueuedJobCard({ job, isRetrying, onRetry }: QueuedJobCardProps) {
  const { label, tone } = printJobStatusLabel(job.status);
  // Two tries of three with an error read "2/3 intentos · Sin papel"; without an error the tries
  // stand alone.
  const tries = `${job.attempts}/${job.maxAttempts} intentos`;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text style={styles.type}>{jobTypeLabel(job.type)}</Text>
        <Badge label={label} color={TONE_COLORS[tone]} />
      </View>
      <Text variant="caption" tone="muted">
        {job.errorMessage ? `${tries} · ${job.errorMessage}` : tries}
      </Text>
      {isPrintJobRetryable(job.status) ? (
        <Button
          title="Reintentar"
          variant="secondary"
          size="md"
          loading={isRetrying}
          onPress={onRetry}
        />
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  type: { flex: 1, fontWeight: font.weight.bold },
});
