import type { BranchSettings } from '@/domain/branches/types';

export const ticketFields = (settings: BranchSettings = {}) => ({
  ticketHeaderText: settings.ticketHeaderText ?? '',
  ticketFooterText: settings.ticketFooterText ?? '',
  kitchenTicketFontSize: settings.kitchenTicketFontSize ?? 'NORMAL',
});

type TicketFields = ReturnType<typeof ticketFields>;

/** Blanks around a text change nothing on paper. */
export const isTicketChanged = (changes: Partial<TicketFields>, stored?: BranchSettings) =>
  Object.entries(changes).some(
    ([key, value]) => value.trim() !== ticketFields(stored)[key as keyof TicketFields].trim(),
  );

/** Only what was changed: whatever the branch never decided stays open. */
export const ticketPatch = (changes: Partial<TicketFields>): BranchSettings =>
  Object.fromEntries(Object.entries(changes).map(([key, value]) => [key, value.trim() || null]));
