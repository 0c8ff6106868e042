/*
 * Lets people go through the jobs that wait in the branch, page by page, before this device starts
 * to print. The queue says whether the sheet is open and supplies one page of jobs, and the
 * settled ones are filtered out on the way to the sheet.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Callout, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { PrintFailuresSheet } from '../health/PrintFailuresSheet';
import { useSettledJobs } from '../health/useSettledJobs';
import type { KitchenSetupQueue } from './useKitchenSetupQueue';

/** What this device would print first, to sort out beforehand. */
export function KitchenSetupQueueReview({ queue }: { queue: KitchenSetupQueue }) {
  // Stands before the early return because hooks have to run on every render, also while the sheet
  // is closed.
  const { noteSettled, unsettled } = useSettledJobs();
  if (!queue.isOpen) return null;
  // A failed read counts as still reading, so its jobs aren't presented as the full page.
  return (
    <PrintFailuresSheet
      jobs={unsettled(queue.jobs)}
      isReading={queue.isLoading || queue.isError}
      onAck={noteSettled}
      onClose={() => queue.setOpen(false)}
      footerExtra={<Pages queue={queue} />}
    />
  );
}

function Pages({ queue }: { queue: KitchenSetupQueue }) {
  // Pages count from 1. Going on stops with >=, so page 3 of a queue that shrank to 2 pages leads
  // only back.
  const { page, pages, setPage, isFetching } = queue;
  return (
    <>
      {queue.isError && !isFetching ? (
        <Callout
          variant="warning"
          title="No pudimos cargar esta página"
          description="No des por revisados los pendientes hasta consultar de nuevo."
          action={{ label: 'Reintentar consulta', onPress: queue.reload }}
        />
      ) : null}
      <Text variant="caption" tone="muted" aria-live="polite">
        {isFetching
          ? 'Actualizando pendientes…'
          : `Pendientes de la sucursal · Página ${page} de ${pages}. Las acciones afectan solo a los trabajos de esta página.`}
      </Text>
      <View style={styles.buttons}>
        <Button
          title="Anterior"
          variant="secondary"
          size="md"
          disabled={page === 1 || isFetching}
          style={styles.button}
          onPress={() => setPage(page - 1)}
        />
        <Button
          title="Siguiente"
          variant="secondary"
          size="md"
          disabled={page >= pages || isFetching}
          style={styles.button}
          onPress={() => setPage(page + 1)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm },
  button: { flex: 1 },
});
