/*
 * Pins the line that printedBy writes for a branch: its own parts joined by commas and a last "y",
 * or "Lo de acá" when it has none.
 */
import type { BranchSettings } from '@/domain/branches/types';
import { printedBy } from './printedBy';

/**
 * The logo counts as the branch's own only with both values set. The rows below also try each
 * alone: the switch without an address names no logo, and the address without the switch ends in
 * "sin logo".
 */
const logo = { ticketShowLogo: true, menuLogoUrl: 'https://boldo.test/logo.png' };

test.each<[BranchSettings, string]>([
  [{}, 'Lo de acá · sin logo'],
  [{ ticketShowLogo: true, ticketHeaderText: ' ' }, 'Lo de acá'],
  [{ ticketHeaderText: 'Boldo', menuLogoUrl: logo.menuLogoUrl }, 'Su propio encabezado · sin logo'],
  [{ ...logo, ticketFooterText: 'Gracias' }, 'Su propio pie y logo'],
  [
    { ...logo, ticketHeaderText: 'Boldo', ticketFooterText: 'Gracias' },
    'Su propio encabezado, pie y logo',
  ],
])('%j prints: %s', (settings, text) => {
  expect(printedBy(settings)).toBe(text);
});
