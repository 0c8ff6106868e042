import type { OnlineOrder } from '@/domain/orders/online/types';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type CollectPrepayProps = {
  order: OnlineOrder;
  onClose: () => void;
  /** It is paid and in the kitchen. The sheet stays until the cashier has seen so. */
  onCollected?: () => void;
};

type CollectPrepaySheetProps = Omit<CollectPrepayProps, 'order'> & { order: OnlineOrder | null };

const code = lateCode(async () => (await import('./CollectPrepaySteps')).CollectPrepaySteps);

/** Charges an order from a table's code or a kiosk. Nothing shows without one. */
export const CollectPrepaySheet = ({ order, ...sheet }: CollectPrepaySheetProps) =>
  order && <LateSheet key={order.id} code={code} order={order} {...sheet} />;
