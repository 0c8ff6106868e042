/*
 * Looks up the channel's own switch in the branch settings; a null or missing one falls back to
 * the POS switch, while a stored false stands.
 */
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import type { SalesChannel } from '@/domain/orders/types';

/**
 * The satisfies clause makes a sales channel without a switch a compile error.
 */
const CHANNEL_SWITCHES = {
  POS: 'autoprintKitchenTicket',
  ONLINE: 'webAutoprintKitchenTicket',
  QR: 'qrAutoprintKitchenTicket',
  KIOSK: 'kioskAutoprintKitchenTicket',
} as const satisfies Record<SalesChannel, keyof BranchSettings>;

/** Whether the kitchen tickets of a channel's orders print by themselves. */
export const shouldAutoprintForChannel = (
  settings: BranchSettings | null | undefined,
  channel?: SalesChannel | null,
): boolean =>
  settings?.[CHANNEL_SWITCHES[channel ?? 'POS']] ??
  isSwitchedOn(settings, 'autoprintKitchenTicket');
