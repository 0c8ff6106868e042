/*
 * Changes the status of a single dish, either one step forward or back to be made again.
 */
import { useMarkKdsItemReady } from '@/domain/kitchen/screens/kdsBoardQueries';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import { noteBegun } from '../cancelled/leftTickets';
import { nextKdsStatus } from './itemStatus';

export function useMarkReady(screenId: string) {
  const { mutate, isPending } = useMarkKdsItemReady(screenId);
  return {
    advance({ id, kdsStatus }: KdsItem) {
      // Noted before the change is sent, without waiting for the answer.
      noteBegun([{ id }]);
      const status = nextKdsStatus(kdsStatus);
      // READY has no next step, so nothing is sent for it.
      if (status) mutate({ itemId: id, status });
    },
    recall: ({ id }: KdsItem) => mutate({ itemId: id, status: 'RECALLED' }),
    isPending,
  };
}
