/*
 * Checks that clocking in sends a sale the server had refused for want of an open shift. The sale
 * is queued and refused first, then the hook clocks in, and the queue must empty by itself.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { tokenStore } from '@/core/session/tokenStore';
import { flushOffline, startOfflineQueue } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { createRandom } from '../../../../scripts/crash/random';
import { BOLDO, queueSale, sampleSale } from '../../../../scripts/crash/sampleSales';
import { useManageShifts } from './useManageShifts';

it('sends at once what has waited for whoever clocks in', async () => {
  const shift = await startTestShift();
  const json = { email: BOLDO.email, password: SAMPLE_PASSWORD };
  const session = await apiClient.post('auth/login', { json }).json<{ accessToken: string }>();
  // The queue needs a signed-in session, so the token is stored before it starts.
  await tokenStore.persist(session.accessToken);
  startOfflineQueue();
  shift.setBranch({ requireClockInForSession: true });
  // With no shift open and a branch that demands one, the sale is bound to be refused.
  shift.demo.state.staffShifts.clear();
  await queueSale(getSyncStore(), sampleSale('sale', BOLDO, createRandom(1)));
  await flushOffline();
  // It stays in the queue with its reason; were it gone already, the end of the test would prove
  // nothing.
  expect(await getSyncStore().all()).toMatchObject([
    { error: expect.stringMatching(/^Falta marcar la entrada/) },
  ]);
  const { result, unmount } = renderHook(useManageShifts, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.isKnown && !result.current.isPending).toBe(true));
  act(() => result.current.clockIn());
  // The test doesn't flush again, so what empties the queue is the retry that follows the
  // clock-in.
  await waitFor(async () => expect(await getSyncStore().all()).toEqual([]));
  unmount();
  await shift.end();
});
