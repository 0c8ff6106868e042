import type { QueryClient } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { transferTargetsQuery } from './tillQueries';

/** A colleague may have booked something into any of them. Who may not read the others knows their own. */
export const openTillIds = (client: QueryClient, ownId: string | undefined): Promise<string[]> =>
  readNow(client, transferTargetsQuery)
    .then((tills) => tills.map(({ id }) => id))
    .catch(() => (ownId ? [ownId] : []));
