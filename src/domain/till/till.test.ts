import { getPersistStorage } from '@/core/session/persistStorage';
import { cashVarianceStatus } from './cashVariance';
import { useSessionStore } from './sessionStore';
import type { PosSession } from './types';

it.each([
  [null, 'balanced', 'success', 'La caja cuadra'],
  ['', 'balanced', 'success', 'La caja cuadra'],
  ['999.5', 'minor', 'warning', 'Sobrante de $1.000'],
  ['1000.00', 'over', 'warning', 'Sobrante de $1.000'],
  [-999, 'minor', 'warning', 'Faltante de $999'],
  [-1000, 'short', 'danger', 'Faltante de $1.000'],
])('a difference of %p is %s', (difference, tone, color, title) => {
  expect(cashVarianceStatus(difference)).toMatchObject({ tone, color, title });
});

it('keeps the till that was just opened when the device answers later', async () => {
  const till = (id: string) => ({ id, locationId: 'centro' }) as PosSession;
  const stored = { state: { activeSession: till('yesterday') }, version: 0 };
  await getPersistStorage('session').setItem('kova-active-session', JSON.stringify(stored));
  const reading = useSessionStore.persist.rehydrate();
  useSessionStore.getState().setActiveSession(till('today'));
  await reading;
  expect(useSessionStore.getState().activeSession?.id).toBe('today');
});
