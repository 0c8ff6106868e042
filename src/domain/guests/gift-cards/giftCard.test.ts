/*
 * Pins down the limits of three gift card rules: which typed balances are refused and with what
 * message, when a preset expiry falls, and until when a card pays. Where a rule depends on the
 * time, the test hands it in, so the day of the run doesn't matter.
 */
import { addDays } from '@/core/dates/calendarDate';
import { canPayWith, expiryFromPreset, type GiftCard, validateInitialBalance } from './giftCard';

test.each([
  ['', 'Ingresá un saldo mayor a 0.'],
  ['  ', 'Ingresá un saldo mayor a 0.'],
  ['0', 'Ingresá un saldo mayor a 0.'],
  ['1', null],
  ['1500.5', 'El saldo va en pesos enteros.'],
  ['10000000', null],
  ['10000001', 'El máximo por tarjeta es $10.000.000.'],
])('a card with "%s" pesos: %s', (text, message) => {
  expect(validateInitialBalance(text)).toBe(message);
});

// The 30th of November plus three months gives February 30, which a Date turns into March 2;
// stepping back to day 0 of March yields the 28th.
test.each([
  ['3m', '2026-11-30T10:00', '2027-02-28'],
  ['3m', '2028-01-31T10:00', '2028-04-30'],
  ['12m', '2028-02-29T10:00', '2029-02-28'],
  ['6m', '2027-03-15T23:59', '2027-09-15'],
  // On a device in Chile this day is an hour longer.
  ['3m', '2027-01-03T10:00', '2027-04-03'],
] as const)('a card for %s issued on %s lasts until the end of %s', (preset, now, lastDay) => {
  // One millisecond before the next local midnight, so no length of the day is assumed.
  const nextDay = Date.parse(`${addDays(lastDay, 1)}T00:00`);
  expect(expiryFromPreset(preset, new Date(now))).toBe(new Date(nextDay - 1).toISOString());
});

test('an active card does not pay after its last day', () => {
  const now = Date.parse('2026-05-01T12:00:00Z');
  const card = (changes: Partial<GiftCard>) => ({ status: 'ACTIVE', ...changes }) as GiftCard;
  expect(canPayWith(card({ expiresAt: null }), now)).toBe(true);
  expect(canPayWith(card({ expiresAt: '2026-05-01T12:00:00Z' }), now)).toBe(true);
  expect(canPayWith(card({ expiresAt: '2026-05-01T11:59:59Z' }), now)).toBe(false);
  expect(canPayWith(card({ expiresAt: null, status: 'DEPLETED' }), now)).toBe(false);
});
