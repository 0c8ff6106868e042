/*
 * Separates joined tables in parallel and reports the outcome in one toast. `separate` raises the
 * busy flag, waits until every request has ended, and then either names the tables that are still
 * joined or calls `onSeparated`. That callback runs only if no request failed, so a partial
 * failure leaves the caller where it was.
 */
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { addToast } from '@/core/notices/addToast';
import { useUnmergeTables } from '@/domain/room/tables/tableEditing';
import type { DiningTable } from '@/domain/room/tables/types';

/** Separates all at once. Those that fail stay joined, and the next press tries them again. */
export function useSeparateTables(tables: readonly DiningTable[], onSeparated: () => void) {
  const { mutateAsync: unmerge } = useUnmergeTables();
  const [isSeparating, setSeparating] = useState(false);

  async function separate() {
    setSeparating(true);
    // `Promise.all` would stop at the first rejection, while others were still running. This waits
    // for them, and keeps the results in the order of `tables`, on which the lookup by index below
    // relies.
    const results = await Promise.allSettled(tables.map(({ id }) => unmerge(id)));
    setSeparating(false);
    const joined = tables.filter((_table, index) => results[index]?.status === 'rejected');
    // One reason stands for all: if tables 3 and 4 fail, both codes are in the title, but the
    // description is that of 3.
    const failure = results.find((result) => result.status === 'rejected');
    if (failure) {
      addToast({ ...explain(joined, failure.reason), color: 'danger' });
      return;
    }
    addToast({ title: 'Mesas separadas', color: 'success' });
    onSeparated();
  }

  return { isSeparating, separate: () => void separate() };
}

function explain(joined: readonly DiningTable[], reason: unknown) {
  const codes = joined.map(({ code }) => code).join(', ');
  return {
    title:
      joined.length === 1 ? `La mesa ${codes} sigue unida` : `Las mesas ${codes} siguen unidas`,
    description: errorText(reason),
  };
}
