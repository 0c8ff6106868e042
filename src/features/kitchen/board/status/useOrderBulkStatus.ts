import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { kdsBoardQuery, useMarkKdsItemReady } from '@/domain/kds/kdsBoardQueries';
import { type BulkChange, isDue } from './orderBulkActions';

/** Changes the lines of one ticket one after the other, and stops at the first that is refused. */
export function useOrderBulkStatus(screenId: string) {
  const client = useQueryClient();
  const { mutateAsync } = useMarkKdsItemReady(screenId);
  const isTaken = useRef(false);
  const [isRunning, setRunning] = useState(false);

  /** A run takes a while, in which colleagues work on the same lines. */
  function isStillDue({ id, status }: BulkChange) {
    const lines = client.getQueryData(kdsBoardQuery(screenId).queryKey);
    const line = lines?.find((known) => known.id === id);
    return Boolean(line && isDue(line.kdsStatus, status));
  }

  async function changeAll(changes: readonly BulkChange[]) {
    for (const change of changes) {
      if (isStillDue(change)) await mutateAsync({ itemId: change.id, status: change.status });
    }
  }

  function run(changes: readonly BulkChange[]) {
    // Known at once: a second tap may come before the button is drawn as busy.
    if (isTaken.current || changes.length === 0) return;
    isTaken.current = true;
    setRunning(true);
    changeAll(changes)
      // The change itself has said why.
      .catch(() => undefined)
      .finally(() => {
        isTaken.current = false;
        setRunning(false);
      });
  }

  return { run, isRunning };
}
