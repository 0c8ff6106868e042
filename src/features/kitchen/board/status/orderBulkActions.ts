import type { KdsItem, KdsItemStatus } from '@/domain/kitchen/screens/types';

export type BulkChange = {
  id: string;
  status: KdsItemStatus;
  /** How many of the dish the cook has read of. */
  quantity: number;
};

type Line = Pick<KdsItem, 'id' | 'kdsStatus' | 'quantity'>;

/** Whether a line still has to get there: a finished one is never started again. */
export const isDue = (from: KdsItemStatus, to: KdsItemStatus) =>
  to === 'READY' ? from !== 'READY' : from === 'PENDING' || from === 'RECALLED';

/** What one press can do to several lines. For a single one its own button is enough. */
export function resolveOrderBulkActions(lines: readonly Line[], canMarkReady: boolean) {
  const changesTo = (status: KdsItemStatus): BulkChange[] | null => {
    const due = lines.filter(({ kdsStatus }) => isDue(kdsStatus, status));
    return canMarkReady && due.length > 1
      ? due.map(({ id, quantity }) => ({ id, status, quantity }))
      : null;
  };
  return { start: changesTo('IN_PROGRESS'), finish: changesTo('READY') };
}
