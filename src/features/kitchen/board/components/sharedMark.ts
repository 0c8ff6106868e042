import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { type OfflineMark, offlineMarkOf } from '@/domain/orders/offlineMark';

/** What is true of all dishes of a ticket is said once. */
export function sharedMark({ items }: Pick<KdsOrder, 'items'>): OfflineMark | null {
  const [first, ...others] = items.map(({ notes }) => offlineMarkOf(notes));
  const isShared = others.every(
    (mark) => mark?.soldAt === first?.soldAt && mark?.isOnPaper === first?.isOnPaper,
  );
  return (isShared && first) || null;
}
