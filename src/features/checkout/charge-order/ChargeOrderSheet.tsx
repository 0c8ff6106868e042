import type { ComponentProps } from 'react';
import { sheetOnDemand } from '@/ui';

const Steps = sheetOnDemand(async () => (await import('./ChargeOrderSteps')).ChargeOrderSteps);

/** Charges an order that the server already has. Draw it while it is open. */
export const ChargeOrderSheet = (props: ComponentProps<typeof Steps>) => (
  // What one order was charged with must never count for the next.
  <Steps key={`${props.order.id} ${props.splitId}`} {...props} />
);
