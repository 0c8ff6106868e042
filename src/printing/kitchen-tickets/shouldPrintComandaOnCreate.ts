import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';

/** Whether the kitchen hears by itself of an order that is saved unpaid. */
export const shouldPrintComandaOnCreate = (
  kind: 'cuenta' | 'encargo' | 'delivery',
  settings: BranchSettings | null | undefined,
): boolean =>
  isSwitchedOn(
    settings,
    kind === 'encargo' ? 'printKitchenTicketOnCreate' : 'autoprintKitchenTicket',
  );
