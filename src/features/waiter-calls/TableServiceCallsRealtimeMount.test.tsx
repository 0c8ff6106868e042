/*
 * Drives the realtime mount with a fake socket and watches the store of incoming calls from
 * outside. The first test follows calls through filtering, repetition, pick-up and the unmounting
 * of two listeners; the second follows the listener itself as the active branch changes. User,
 * grants and branch are set before each test, since the mount subscribes according to them.
 */
import '@/core/device/writeBehindStorage';
import { EventEmitter } from 'node:events';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, render, renderHook } from '@testing-library/react-native';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useIncomingCalls } from '@/domain/room/service-calls/incomingCallsStore';
import { TableServiceCallsRealtimeMount } from './TableServiceCallsRealtimeMount';

const EVENT = 'table_service_call';

/**
 * A real emitter, so the tests can both send events and count listeners. Jest lifts jest.mock
 * above the other code and lets its factory refer to outer variables only if their names start
 * with "mock".
 */
const mockSocket = Object.assign(new EventEmitter(), { connected: true });
jest.mock('@/domain/live/realtime/socket', () => ({
  // Reads mockSocket when called, not when the factory runs, by which time the constant has its
  // value.
  getSocket: () => mockSocket,
  connectSocket: () => {},
  joinTenantRoom: () => {},
}));

/**
 * Valid for one branch only, which is what lets the second test take the right away by switching
 * branches.
 */
const attendant: GrantMap = {
  TABLE_SERVICE_ATTEND: { scope: 'BRANCH_SCOPED', branchIds: ['centre'] },
};

const openScreen = () =>
  render(<TableServiceCallsRealtimeMount />, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
    ),
  });

const announce = (callId: string, fields: object = {}) =>
  act(() => {
    // By default a call that rings here for the current user. Each test overrides just the field
    // it is about.
    const call = { callId, branchId: 'centre', status: 'RINGING', assignedUserId: 'me' };
    mockSocket.emit(EVENT, { ...call, ...fields });
  });

beforeEach(() => {
  setPermissionEnforcement(true);
  useCurrentUserStore.getState().setUser({ id: 'me', tenantId: 'boldo' } as User, attendant);
  useCurrentUserStore.getState().setActiveBranch('centre');
});
afterEach(() => queryClient.clear());

it('keeps the calls that ring here until somebody takes them', () => {
  // Rendered apart from both screens, so it can still be read after they are unmounted.
  const calls = renderHook(useIncomingCalls).result;
  const ids = () => calls.current.map(({ callId }) => callId).join(' ');
  // Two mounts at once, to show that an event heard twice still adds its call once.
  const first = openScreen();
  const second = openScreen();

  // Neither a call of another branch nor one without a branch may enter the list.
  announce('elsewhere', { branchId: 'beach' });
  announce('nowhere', { branchId: undefined });
  announce('a');
  announce('b');
  // An update of a known call keeps its place: the result is "a b", not "b a" or "a b a".
  announce('a', { note: 'Sin apuro' });
  expect(ids()).toBe('a b');
  announce('a', { status: 'ACKNOWLEDGED', assignedUserId: 'colleague' });
  expect(ids()).toBe('b');

  // The remaining mount must keep both the listener and the calls collected so far. Only when the
  // last one goes is the list emptied.
  first.unmount();
  announce('c');
  expect(ids()).toBe('b c');
  second.unmount();
  expect(ids()).toBe('');
  expect(mockSocket.listenerCount(EVENT)).toBe(0);
});

it('doesn’t listen for people who don’t attend tables', () => {
  openScreen();
  // Checked first, so that the zero below proves a removal and not that nobody ever listened.
  expect(mockSocket.listenerCount(EVENT)).toBe(1);
  act(() => useCurrentUserStore.getState().setActiveBranch('beach'));
  expect(mockSocket.listenerCount(EVENT)).toBe(0);
});
