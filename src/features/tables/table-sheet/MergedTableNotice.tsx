import type { DiningTable } from '@/domain/room/tables/types';
import { Callout } from '@/ui';

type MergedTableNoticeProps = { table: DiningTable; mergeTargets: readonly DiningTable[] };

/** A colleague joined it to another while the sheet was open: an order here would be out of sight. */
export function MergedTableNotice({ table, mergeTargets }: MergedTableNoticeProps) {
  const principal = mergeTargets.find(({ id }) => id === table.mergedIntoTableId);
  return (
    <Callout
      title={principal ? `Unida a la mesa ${principal.code}` : 'Unida a otra mesa'}
      description="Los pedidos se toman en esa mesa."
    />
  );
}
