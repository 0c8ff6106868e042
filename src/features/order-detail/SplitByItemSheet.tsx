import type { PosOrder } from '@/domain/orders/types';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type SplitByItemSheetProps = {
  /** As the server has it now: pass on what is read again after `onChanged`. */
  order: PosOrder;
  onClose: () => void;
  /** The order was divided, is whole again, or one of its parts is paid. */
  onChanged: () => void;
  /** Closes this sheet and charges what is left of the order. */
  onGoToCharge?: () => void;
};

const code = lateCode(async () => (await import('./split-by-item/SplitByItem')).SplitByItem);

/** Divides an order by its lines and charges each part. Draw it while it is open. */
export const SplitByItemSheet = (props: SplitByItemSheetProps) => (
  <LateSheet code={code} {...props} />
);
