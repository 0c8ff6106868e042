import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import { kdsBoardQuery } from '@/domain/kitchen/screens/kdsBoardQueries';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { tellTakenOff } from './leftTickets';

/** For lines that a station has no more: somebody may have changed what it makes, and another one has them now. */
export async function tellUnlessMoved(ticket: KdsOrder, stationIds: readonly string[]) {
  const boards = await Promise.all(stationIds.map((id) => lookNow(queryClient, kdsBoardQuery(id))));
  const elsewhere = new Set(boards.flatMap((lines) => lines ?? []).map(({ id }) => id));
  const items = ticket.items.filter(({ id }) => !elsewhere.has(id));
  if (items.length > 0) tellTakenOff({ ...ticket, items });
}
