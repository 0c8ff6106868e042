import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { useSessionStore } from '@/domain/till/sessionStore';
import { activeSessionQuery, useActiveSession } from '@/domain/till/tillQueries';
import type { PosSession } from '@/domain/till/types';
import { useCloseSession } from './useCloseSession';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
});
afterEach(() => shift.end());

const store = () => useSessionStore.getState();
const setTill = (id: string) => {
  const activeSession = { id, locationId: BRANCHES.center } as PosSession;
  useSessionStore.setState({ activeSession, lastClosedSession: null });
};
const close = (countedCash = 50_000) => {
  const { result } = renderHook(useCloseSession, shift);
  return result.current.mutateAsync({ sessionId: SAMPLE_TILL, dto: { countedCash } });
};

it.each([undefined, 'answer'] as const)(
  'forgets the device’s own till and keeps what it closed with (lost: %s)',
  async (lose) => {
    const { switches } = shift.demo;
    const active = activeSessionQuery(BRANCHES.center);
    const body = await queryClient.fetchQuery(active);
    setTill(SAMPLE_TILL);
    // Asked while the till was open, and answered when it no longer is.
    const answer = { status: 200, body };
    switches.add({ path: 'pos-sessions/active', delayMs: 300, answer });
    const reading = queryClient.refetchQueries(active);
    if (lose) switches.add({ path: 'pos-sessions/*/close', lose });

    const closing = close();
    // The live link is faster than the answer.
    useSessionStore.setState({ activeSession: null });
    await Promise.all([closing, reading]);
    expect(store().activeSession).toBeNull();
    expect(store().lastClosedSession).toMatchObject({ id: SAMPLE_TILL, countedCash: '50000.00' });
    expect(queryClient.getQueryData(active.queryKey)).toBeNull();
  },
);

it('leaves this device’s till alone when it closes another one', async () => {
  setTill('mine');
  await close();
  expect(store()).toMatchObject({ activeSession: { id: 'mine' }, lastClosedSession: null });
});

it('takes no colleague’s count for its own, and learns that the till is closed', async () => {
  const { result } = renderHook(() => useActiveSession(BRANCHES.center), shift);
  await waitFor(() => expect(result.current.data?.id).toBe(SAMPLE_TILL));
  const till = shift.demo.state.tills.get(SAMPLE_TILL);
  Object.assign(till ?? {}, { status: 'CLOSED', countedCash: '49500.00' });
  await expect(close()).rejects.toMatchObject({ errorCode: 'POS_SESSION_NOT_OPEN' });
  await waitFor(() => expect(result.current.data).toBeNull());
  // A browser repeats what it sent when the line breaks, and the second one comes too late.
  await expect(close(49_500)).resolves.toMatchObject({ status: 'CLOSED' });
});
