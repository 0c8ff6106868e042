import { env } from '@/core/config/env';
import '@/core/session/writeBehindStorage';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { keyValueStore } from '@/platform/keyValueStore';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { secureStore } from '@/platform/secureStore';
import type { ThermalTransport } from '@/printing/transport/ThermalTransport';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { addPrintJob } from '../../../demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '../../../demo/seed/businesses';
import { SAMPLE_PASSWORD } from '../../../demo/seed/people';
import { printerId } from '../../../demo/seed/printers';
import { type Demo, startDemo } from '../../../demo/startDemo';
import { prepareBackgroundPrinting } from './prepareBackgroundPrinting';

jest.mock('@/core/config/env', () => ({ env: {} }));
jest.mock('expo-router', () => ({ router: {} }));

const mockPush = {
  onMessage: jest.fn<void, [string, (message: unknown) => Promise<void>]>(),
  createChannels: jest.fn(),
};
jest.mock('@/platform/pushNotifications', () => ({
  get pushNotifications() {
    return mockPush satisfies Partial<PushNotifications>;
  },
}));

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  Object.assign(env, { apiBaseUrl: demo.apiUrl, wsUrl: demo.url, storefrontOrigin: '' });
});
afterAll(() => demo.close());

it('prints for a message that woke the closed app, in which nobody has restored the session', async () => {
  const body = JSON.stringify({ email: 'caja@boldo.test', password: SAMPLE_PASSWORD });
  const answer = await fetch(`${demo.apiUrl}/auth/login`, { method: 'POST', body });
  const { accessToken } = (await answer.json()) as { accessToken: string };
  const printers = [
    { deviceId: 'till', name: 'Caja', cols: 48, hasAutoCutter: true, printerId: printerId('Caja') },
  ];
  await secureStore.setItem('kova.accessToken', accessToken);
  await keyValueStore.multiSet([
    ['kova.stationMode.v1', '{"enabled":true}'],
    ['kova.thermalPrinters.v1', JSON.stringify({ printers })],
  ]);
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.center);
  const write = jest.fn(async () => {});
  const transport: Partial<ThermalTransport> = { connect: async () => {}, write };
  setThermalTransportFactory(async () => transport as ThermalTransport);
  const { id } = addPrintJob(demo, RESTAURANT, {
    printerId: printerId('Caja'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { lines: [{ name: 'Barros Luco', quantity: 1 }] },
  });

  prepareBackgroundPrinting();
  const [, handle] = mockPush.onMessage.mock.calls[0] ?? [];
  expect(tokenStore.getAccessToken()).toBeNull();
  await handle?.({ data: { type: 'PROMO' } });
  expect(write).not.toHaveBeenCalled();
  await handle?.({ data: { body: '{"type":"NEW_ONLINE_ORDER"}' } });
  expect(write).toHaveBeenCalledTimes(1);
  expect(demo.state.printJobs.get(id)?.status).toBe('PRINTED');
});
