import type { BranchSettings } from '@/domain/branches/types';

export const ticketFields = (settings: BranchSettings = {}) => ({
  ticketHeaderText: settings.ticketHeaderText ?? '',
  ticketFooterText: settings.ticketFooterText ?? '',
  kitchenTicketFontSize: settings.kitchenTicketFontSize ?? 'NORMAL',
});

type TicketFields = ReturnType<typeof ticketFields>;

/** Blanks around a text change nothing on paper. */
export const isTicketChanged = (changes: Partial<TicketFields>, stored: BranchSettings) =>
  Object.entries(changes).some(
    ([key, value]) => value.trim() !== ticketFields(stored)[key as keyof TicketFields].trim(),
  );

const SWITCHES = [
  'ticketShowLogo',
  'autoprintReceiptOnPayment',
  'autoprintKitchenTicket',
  'printKitchenTicketOnCreate',
] as const;

/** All that the tab shows: what was changed in it, and the rest as it is by now. */
export function ticketPatch(changes: Partial<TicketFields>, latest: BranchSettings) {
  const ticket = { ...ticketFields(latest), ...changes };
  return {
    // One that was never set stays so: it can be on or off, but not null.
    ...Object.fromEntries(SWITCHES.map((key) => [key, latest[key] ?? undefined])),
    ...ticket,
    ticketHeaderText: ticket.ticketHeaderText.trim() || null,
    ticketFooterText: ticket.ticketFooterText.trim() || null,
  } satisfies BranchSettings;
}
