import type { BranchSettings } from '@/domain/branches/types';
import type { SalesChannel } from '../types';
import type { OnlineOrder } from './types';

/** Who looks first at what comes through a channel, and whether it goes to the kitchen unpaid. */
export function channelRules(channel: string, settings: BranchSettings) {
  switch (channel) {
    case 'QR':
      return {
        confirmMode: settings.qrConfirmMode ?? 'AUTO',
        flow: settings.qrOrderFlow ?? 'DIRECT',
      };
    case 'KIOSK':
      return {
        confirmMode: settings.kioskConfirmMode ?? 'AUTO',
        flow: settings.kioskOrderFlow ?? 'DIRECT',
      };
    default:
      return { confirmMode: settings.onlineOrderConfirmMode, flow: 'DIRECT' };
  }
}

/** Whether the branch accepts by itself what comes through a channel. */
export const entersUnseen = (channel: SalesChannel | null, settings: BranchSettings): boolean =>
  channel !== null && channel !== 'POS' && channelRules(channel, settings).confirmMode === 'AUTO';

type Waiting = Pick<OnlineOrder, 'status' | 'channel' | 'paymentStatus'>;

/** Whether the branch wants an order paid before its kitchen has it. */
export const isToBePaidFirst = (
  { status, channel, paymentStatus }: Waiting,
  settings: BranchSettings,
): boolean =>
  status === 'PENDING' &&
  paymentStatus !== 'PAID' &&
  channelRules(channel, settings).flow === 'PREPAY';
