import { useQueryClient } from '@tanstack/react-query';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { kdsBoardQuery, useMarkKdsItemReady } from '@/domain/kitchen/screens/kdsBoardQueries';
import { type BulkChange, isDue } from './orderBulkActions';

/** Changes the lines of one ticket one after the other, and stops at the first that is refused. */
export function useOrderBulkStatus(screenId: string) {
  const client = useQueryClient();
  const { mutateAsync } = useMarkKdsItemReady(screenId);
  const { run, isRunning } = useOneAtATime();

  /**
   * A run takes a while, as does the question before it. Meanwhile, colleagues work on the same lines, and waiters
   * add another one of a dish to its line: nobody has cooked that.
   */
  function isStillDue({ id, status, quantity }: BulkChange) {
    const lines = client.getQueryData(kdsBoardQuery(screenId).queryKey);
    const line = lines?.find((known) => known.id === id);
    const hasGrown = status === 'READY' && line && line.quantity > quantity;
    return Boolean(line && !hasGrown && isDue(line.kdsStatus, status));
  }

  async function changeAll(changes: readonly BulkChange[]) {
    for (const change of changes) {
      if (isStillDue(change)) await mutateAsync({ itemId: change.id, status: change.status });
    }
  }

  return {
    // A change that fails says why itself.
    run: (changes: readonly BulkChange[]) =>
      void run(() => changeAll(changes).catch(() => undefined)),
    isRunning,
  };
}
