/*
 * Draws one unconfirmed print job with its title, what went wrong and since when, and the buttons
 * that a person may use on it. It keeps no state and asks for no confirmation: presses go straight
 * to the callbacks, and the parent tells through isBlocked and running what is under way. A retry
 * depends on the job's status and tries, the two answers on maySettle alone, so a job without
 * tries left can still be closed.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Card, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { jobDetail, jobTitle } from '../jobTexts';
import type { UnprintedJob } from '../UnprintedJob';
import type { JobAction } from '../useJobActions';

type FailedJobCardProps = {
  job: UnprintedJob;
  maySettle: boolean;
  /**
   * Not enough by itself: the retry button also needs a failed job with a try left.
   */
  mayRetry: boolean;
  /** An action of the sheet is under way, for this job or for another one. */
  isBlocked: boolean;
  /** The one that is under way for this job. */
  running: JobAction | null;
  onRetry: () => void;
  onPrinted: () => void;
  onDiscard: () => void;
};

export function FailedJobCard({
  job,
  maySettle,
  mayRetry,
  isBlocked,
  running,
  onRetry,
  onPrinted,
  onDiscard,
}: FailedJobCardProps) {
  // With any other status, neither the retry button nor the text about used-up tries appears.
  const hasFailed = job.status === 'FAILED';
  // With maxAttempts 3, two attempts leave a try and three leave none. Tickets of this device come
  // from jobOfTicket with 0 of 1, so they never run out here.
  const hasTriesLeft = job.attempts < job.maxAttempts;
  return (
    <Card style={styles.card}>
      <View style={styles.texts}>
        <Text style={styles.title}>{jobTitle(job)}</Text>
        <Text variant="caption" tone="faint">
          {jobDetail(job)}
        </Text>
        {hasFailed && !hasTriesLeft ? (
          <Text variant="caption" tone="muted">
            Se agotaron los reintentos. Revisa la impresora antes de pedir otra copia.
          </Text>
        ) : null}
      </View>
      {mayRetry && hasFailed && hasTriesLeft ? (
        <Button
          title={job.isOfDevice ? 'Imprimir de nuevo' : 'Reintentar en la cola'}
          variant="secondary"
          size="md"
          disabled={isBlocked}
          loading={running === 'retry'}
          onPress={onRetry}
        />
      ) : null}
      {maySettle ? (
        <View style={styles.answers}>
          <Button
            title="Ya salió en papel"
            variant="ghost"
            size="md"
            disabled={isBlocked}
            loading={running === 'printed'}
            style={styles.answer}
            onPress={onPrinted}
          />
          <Button
            title="Descartar sin imprimir"
            variant="ghost"
            size="md"
            disabled={isBlocked}
            loading={running === 'discard'}
            style={styles.answer}
            onPress={onDiscard}
          />
        </View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  texts: { gap: space.xs },
  title: { fontWeight: font.weight.bold },
  answers: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.md },
  answer: { flexGrow: 1, paddingHorizontal: space.xs },
});
