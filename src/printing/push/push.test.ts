/*
 * Checks how a push message is recognized as a new online order, and how a device's registration
 * is made, renewed and ended. The platform's push service is a mock, while requests go to the demo
 * server of a test shift, whose switches lose or refuse them. What the registration code remembers
 * lies in its store and in the key-value store, so the set-up has to clear both before a test
 * begins.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { keyValueStore } from '@/platform/keyValueStore';
import { network } from '@/platform/network';
import type { NetworkState } from '@/platform/network/types';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { isNewOnlineOrderPush } from './pushWakeType';

// Without a project id, asking for the token throws, and registering would end in an error before
// it reached the mock.
jest.mock('@/core/config/env', () => ({ env: { pushProjectId: 'kova' } }));

expectFailures();

const mockPush = {
  service: 'EXPO',
  getToken: jest.fn<Promise<string | null>, []>(),
  endToken: jest.fn<Promise<void>, []>(),
  deviceInfo: () => ({ os: 'android', osVersion: '34', model: 'Tab' }),
} satisfies Partial<PushNotifications>;
jest.mock('@/platform/pushNotifications', () => ({
  // Jest lifts this mock above the constant that it uses. The getter puts off reading mockPush
  // until the code needs it, when it has its value.
  get pushNotifications() {
    return mockPush;
  },
}));

/** Neither less often nor once more. */
async function untilEnded(times: number) {
  await waitFor(() => expect(mockPush.endToken).toHaveBeenCalledTimes(times));
  // The calls come from work that nobody awaits, so one too many could arrive just after the count
  // was right. This gives it time to show.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(mockPush.endToken).toHaveBeenCalledTimes(times);
}

const order = { type: 'NEW_ONLINE_ORDER' };
const circle: Record<string, unknown> = { type: 7 };
// Its type is no text, so the search goes on into its data, meets the same object again and has to
// give up instead of running forever.
circle.data = circle;

// The search goes by layers: a number as type is passed over, but 'PROMO' on the surface settles
// the matter, whatever its data says.
it.each([
  ['the message itself', order, true],
  ['text in its data', { data: JSON.stringify(order) }, true],
  ['the depths', { notification: { request: { content: { data: order } } } }, true],
  ['its data, behind a number', { type: 7, data: order }, true],
  ['its data, behind another type', { type: 'PROMO', data: order }, false],
  ['a circle', circle, false],
  ['broken text', '{', false],
  ['nothing', undefined, false],
])('finds what a message is about in %s', (_case, message, isOrder) => {
  expect(isNewOnlineOrderPush(message)).toBe(isOrder);
});

describe('registering this device', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  let push: typeof import('./pushRegistration');

  beforeEach(async () => {
    mockPush.getToken.mockResolvedValue('token');
    // The reset also drops the counted calls, so that untilEnded counts from zero in each test.
    mockPush.endToken.mockReset().mockResolvedValue();
    await keyValueStore.removeItem('kova.pushRegistration.v1');
    shift = await startTestShift();
    push = await import('./pushRegistration');
    // With nothing stored this sends no request, but puts the status back to idle. A 'denied' or
    // 'unavailable' left by an earlier test would turn down registering.
    await push.revokePushToken();
    shift.takeCalls();
  });
  afterEach(() => shift.end());

  const register = (branchId = 'center', userId = 'ana') =>
    push.ensureDeviceRegisteredForPush({ userId, branchId });

  it('tells the server only what is new, and takes it back on signing out', async () => {
    // Three calls make two requests: the second matches what is stored, the third has another
    // branch.
    for (const branchId of ['center', 'center', 'beach']) {
      expect(await register(branchId)).toBe(true);
    }
    expect(shift.takeCalls()).toEqual(Array(2).fill('POST push-notifications/register'));
    expect([...shift.demo.state.pushDevices.values()]).toMatchObject([
      { id: 'token', deviceInfo: { osVersion: '34', branchId: 'beach' } },
    ]);
    await push.revokePushToken();
    expect(shift.demo.state.pushDevices.size).toBe(0);
  });

  it('gives the token up itself, once there is a network, when the sign-out could not tell the server', async () => {
    let reportNetwork = (_state: NetworkState) => {};
    jest.spyOn(network, 'subscribe').mockImplementation((listener) => {
      reportNetwork = listener;
      return () => {};
    });
    push.endLeftTokenOnline();
    await register();
    // Nobody has signed out yet, so this report must not end the token. If it did, the count below
    // would be 2 instead of 1.
    reportNetwork({ isConnected: true, isInternetReachable: true });
    shift.demo.switches.add({ path: 'push-notifications/revoke', lose: 'request' });
    mockPush.endToken.mockRejectedValueOnce(new Error('No network'));
    await push.revokePushToken();
    await untilEnded(1);

    // Offline nothing happens. The first report of a network ends the token and clears the
    // storage, so the second finds nothing left: one call more, 2 in all.
    for (const isConnected of [false, true, true]) {
      reportNetwork({ isConnected, isInternetReachable: isConnected });
    }
    await untilEnded(2);

    // Whoever signs in again before that keeps theirs.
    await register();
    shift.demo.switches.add({ path: 'push-notifications/revoke', lose: 'request' });
    mockPush.endToken.mockRejectedValueOnce(new Error('No network'));
    await push.revokePushToken();
    // The failed sign-out has already queued its try to end the token, the third call. This waits
    // its turn behind it and then stores a registration that isn't over, which the next report
    // leaves alone.
    await register();
    reportNetwork({ isConnected: true, isInternetReachable: true });
    await untilEnded(3);
    // Unlike a report of the network, this ends a registration that is still in force: the fourth
    // call.
    await push.leavePushToken();
    expect(mockPush.endToken).toHaveBeenCalledTimes(4);
    expect(await keyValueStore.getItem('kova.pushRegistration.v1')).toBeNull();
  });

  it.each([
    ['a refused permission holds', null, undefined, false],
    ['a server without the service holds', 'token', 501, false],
    ['a failure is tried again', 'token', 503, true],
  ])('%s', async (_case, token, status, isRetried) => {
    // For one call only. The second try would get 'token' again, so its false shows that the
    // refusal was remembered, not repeated.
    mockPush.getToken.mockResolvedValueOnce(token);
    if (status) shift.demo.switches.add({ path: 'push-notifications/*', answer: { status } });
    expect(await register()).toBe(false);
    expect(await register()).toBe(isRetried);
    // Signing out sets the status back to idle, which lifts even an answer that holds.
    await push.revokePushToken();
    expect(await register()).toBe(true);
  });
});
