/*
 * Checks what a till shows its cashier, and that a late read from the device's storage can't
 * replace a till opened meanwhile. The first three tables each call one function per row. The last
 * test works on the shared session store, where the order of the calls makes the race.
 */
import { getPersistStorage } from '@/core/device/persistStorage';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession, SessionExpectedCash } from '@/domain/open-till/types';
import { cashVarianceStatus } from './cashVariance';
import { expectedCashOf } from './expectedCash';
import { sessionOwnerLabel } from './sessionOwnerLabel';

// Tone and title treat fractions differently: 999.5 is titled $1.000 but stays minor, while 1000
// itself is over. A missing difference and -0.3 both count as balanced.
it.each([
  [null, 'balanced', 'success', 'La caja cuadra'],
  ['', 'balanced', 'success', 'La caja cuadra'],
  [-0.3, 'balanced', 'success', 'La caja cuadra'],
  ['999.5', 'minor', 'warning', 'Sobrante de $1.000'],
  ['1000.00', 'over', 'warning', 'Sobrante de $1.000'],
  [-999, 'minor', 'warning', 'Faltante de $999'],
  [-1000, 'short', 'danger', 'Faltante de $1.000'],
])('a difference of %p is %s', (difference, tone, color, title) => {
  expect(cashVarianceStatus(difference)).toMatchObject({ tone, color, title });
});

// A null record falls through to the float of 500, while a blank one means that the sum is hidden
// and gives null.
it.each([
  ['the live figure', '900', { expectedCash: '1200', blind: false }, '1200'],
  ['the record while the figures are missing', '900', undefined, '900'],
  ['the float when nothing else is known', null, { expectedCash: '', blind: false }, '500'],
  ['nothing on a blind till', '900', { expectedCash: '1200', blind: true }, null],
  ['nothing when the record hides it', '', undefined, null],
])('expects %s', (_case, expectedCash, figures, expected) => {
  const till = { expectedCash, openingFloat: '500' } as PosSession;
  expect(expectedCashOf(till, figures as SessionExpectedCash | undefined)).toBe(expected);
});

it.each([
  [null, 'Caja'],
  ['me', 'Tu caja'],
  ['ana', 'Caja de Ana Pérez'],
  ['nobody', 'Caja de otro cajero'],
])('the till of %s is called "%s"', (owner, label) => {
  expect(sessionOwnerLabel(owner, 'me', new Map([['ana', 'Ana Pérez']]))).toBe(label);
});

it('keeps the till that was just opened when the device answers later', async () => {
  const till = (id: string) => ({ id, locationId: 'centro' }) as PosSession;
  const stored = { state: { activeSession: till('yesterday') }, version: 0 };
  await getPersistStorage('session').setItem('kova-active-session', JSON.stringify(stored));
  // Not awaited yet, so that today's till is set while yesterday's is still being read.
  const reading = useSessionStore.persist.rehydrate();
  useSessionStore.getState().setActiveSession(till('today'));
  await reading;
  expect(useSessionStore.getState().activeSession?.id).toBe('today');
});
