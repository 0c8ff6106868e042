import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import type { OrderStatus, SalesChannel } from '@/domain/orders/types';

type Settings = BranchSettings | null | undefined;

/** How an order was sold at the till. */
export type SaleKind = 'cuenta' | 'encargo' | 'delivery';

const CHANNEL_SWITCHES = {
  POS: 'autoprintKitchenTicket',
  ONLINE: 'webAutoprintKitchenTicket',
  QR: 'qrAutoprintKitchenTicket',
  KIOSK: 'kioskAutoprintKitchenTicket',
} as const satisfies Record<SalesChannel, keyof BranchSettings>;

/** Whether a branch wants an order's kitchen ticket without being asked for it. */
export const printsByItself = (
  kind: SaleKind,
  channel: SalesChannel | null | undefined,
  settings: Settings,
): boolean =>
  (channel ?? 'POS') === 'POS'
    ? shouldPrintComandaOnCreate(kind, settings)
    : shouldAutoprintForChannel(settings, channel);

/** The same of what the till adds to an order, whoever has opened that. */
export const additionPrintsByItself = (
  status: OrderStatus | null | undefined,
  settings: Settings,
): boolean =>
  shouldPrintComandaOnCreate('cuenta', settings) ||
  (status === 'AWAITING_PICKUP' && shouldPrintComandaOnCreate('encargo', settings));

export const shouldPrintComandaOnCreate = (kind: SaleKind, settings: Settings): boolean =>
  isSwitchedOn(
    settings,
    kind === 'encargo' ? 'printKitchenTicketOnCreate' : 'autoprintKitchenTicket',
  );

export const shouldAutoprintForChannel = (
  settings: Settings,
  channel?: SalesChannel | null,
): boolean =>
  settings?.[CHANNEL_SWITCHES[channel ?? 'POS']] ??
  isSwitchedOn(settings, 'autoprintKitchenTicket');
