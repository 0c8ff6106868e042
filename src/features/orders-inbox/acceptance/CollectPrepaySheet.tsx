import type { ComponentProps } from 'react';
import { sheetOnDemand } from '@/ui';

const Steps = sheetOnDemand(async () => (await import('./CollectPrepaySteps')).CollectPrepaySteps);

type StepsProps = ComponentProps<typeof Steps>;
type CollectPrepaySheetProps = Omit<StepsProps, 'order'> & { order: StepsProps['order'] | null };

/** Charges an order from a table's code or a kiosk. Nothing shows without one. */
export const CollectPrepaySheet = ({ order, ...sheet }: CollectPrepaySheetProps) =>
  order && <Steps key={order.id} order={order} {...sheet} />;
