import '@/core/device/writeBehindStorage';
import { startTestShift } from '#tests/startTestShift';
import { keyValueStore } from '@/platform/keyValueStore';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { isNewOnlineOrderPush } from './pushWakeType';

jest.mock('@/core/config/env', () => ({ env: { pushProjectId: 'kova' } }));

const mockPush = {
  service: 'EXPO',
  getToken: jest.fn<Promise<string | null>, []>(),
  deviceInfo: () => ({ os: 'android', osVersion: '34', model: 'Tab' }),
} satisfies Partial<PushNotifications>;
jest.mock('@/platform/pushNotifications', () => ({
  get pushNotifications() {
    return mockPush;
  },
}));

const order = { type: 'NEW_ONLINE_ORDER' };
const circle: Record<string, unknown> = { type: 7 };
circle.data = circle;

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
    await keyValueStore.removeItem('kova.pushRegistration.v1');
    shift = await startTestShift();
    push = await import('./pushRegistration');
    await push.revokePushToken();
    shift.takeCalls();
  });
  afterEach(() => shift.end());

  const register = (branchId = 'center', userId = 'ana') =>
    push.ensureDeviceRegisteredForPush({ userId, branchId });

  it('tells the server only what is new, and takes it back on signing out', async () => {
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

  it.each([
    ['a refused permission holds', null, undefined, false],
    ['a server without the service holds', 'token', 501, false],
    ['a failure is tried again', 'token', 503, true],
  ])('%s', async (_case, token, status, isRetried) => {
    mockPush.getToken.mockResolvedValueOnce(token);
    if (status) shift.demo.switches.add({ path: 'push-notifications/*', answer: { status } });
    expect(await register()).toBe(false);
    expect(await register()).toBe(isRetried);
    await push.revokePushToken();
    expect(await register()).toBe(true);
  });
});
