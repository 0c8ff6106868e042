import type { BranchSettings } from '@/domain/branches/types';
import { channelRules } from './channelRules';
import { isFutureScheduledOrder } from './scheduledOrder';
import type { OnlineOrder } from './types';

type Acceptable = Pick<OnlineOrder, 'channel' | 'paymentStatus' | 'scheduledAt'>;

/** Whether the branch accepts such an order by itself, as long as a till is open. */
export function wouldAutoAccept(order: Acceptable, settings: BranchSettings, now: number): boolean {
  const isPaid = order.paymentStatus === 'PAID';
  if (!isPaid && order.paymentStatus !== 'UNPAID') return false;
  if (isFutureScheduledOrder(order, now)) return false;
  const { confirmMode, flow } = channelRules(order.channel, settings);
  return confirmMode === 'AUTO' && (flow === 'DIRECT' || isPaid);
}
