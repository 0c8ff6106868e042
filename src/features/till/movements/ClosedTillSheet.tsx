/*
 * Read-only sheet with the movements of one till that has been closed. It loads them by session id
 * and shows a loading state, an error with a retry, an empty message or the rows.
 */
import { useCashMovements } from '@/domain/till/cashMovementQueries';
import { FormSheet, StateView } from '@/ui';
import { MovementRow } from './components/MovementRow';

/**
 * closedAt goes into the description just as it is, so the caller has to pass text that is ready
 * to be read.
 */
type ClosedTillSheetProps = { sessionId: string; closedAt: string; onClose: () => void };

/** What was put into a till and taken out of it, for whoever looks into its closing later. */
export function ClosedTillSheet({ sessionId, closedAt, onClose }: ClosedTillSheetProps) {
  const { data, isPending, isLoadingError, refetch } = useCashMovements(sessionId);
  // The list is also empty while loading and after a failure, so emptiness alone doesn't prove
  // that there were no movements; StateView gets the loading and error flags as well.
  const movements = data?.items ?? [];
  return (
    <FormSheet
      title="Entradas y salidas"
      description={`Caja cerrada ${closedAt}`}
      onClose={onClose}
    >
      <StateView
        loading={isPending}
        error={isLoadingError}
        errorLabel="No se pudieron leer los movimientos de esta caja."
        onRetry={() => void refetch()}
        empty={movements.length === 0}
        emptyLabel="Nadie puso ni sacó efectivo de esta caja."
      >
        {movements.map((movement) => (
          <MovementRow key={movement.id} movement={movement} />
        ))}
      </StateView>
    </FormSheet>
  );
}
