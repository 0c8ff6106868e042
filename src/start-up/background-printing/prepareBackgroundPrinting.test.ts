/*
 * Runs background printing against a demo server: `order` adds print jobs there, `wake` feeds a
 * message to the handler that `prepareBackgroundPrinting` registered, and `statusOf` reads the
 * outcome from the server's state. A transport made of mocks takes the printer's place. The first
 * test stores the session and the printer and registers the handler; the later ones live on that,
 * so they can't run without it.
 */
import { env } from '@/core/config/env';
import '@/core/device/writeBehindStorage';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import { type Demo, startDemo } from '#demo/startDemo';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { leaveBusiness } from '@/core/session/signOut';
import { tokenStore } from '@/core/session/tokenStore';
import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';
import type { PushNotifications } from '@/platform/pushNotifications/types';
import { secureStore } from '@/platform/secureStore';
import {
  addThermalPrinter,
  removeThermalPrinter,
  updateThermalPrinter,
} from '@/printing/paired-printers/thermalPrinters';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import type { ThermalTransport } from '@/printing/transport/ThermalTransport';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { prepareBackgroundPrinting } from './prepareBackgroundPrinting';

// Starts empty because the server's address isn't known until `beforeAll`, which fills in this
// same object.
jest.mock('@/core/config/env', () => ({ env: {} }));
jest.mock('expo-router', () => ({ router: {} }));

/**
 * Jest lifts `jest.mock` above this line and lets its factory refer to outer variables only when
 * their names begin with `mock`.
 */
const mockPush = {
  onMessage: jest.fn<void, [string, (message: unknown) => Promise<void>]>(),
  createChannels: jest.fn(),
};
jest.mock('@/platform/pushNotifications', () => ({
  // A getter, so that `mockPush` is read at the time of use and not while the imports load, when
  // it has no value yet.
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

const till: ThermalPrinter = {
  deviceId: 'till',
  name: 'Caja',
  cols: 48,
  hasAutoCutter: true,
  printerId: printerId('Caja'),
};

const write = jest.fn(async () => {});
const disconnectAll = jest.fn(async () => {});
// Leaves out `mockPush.onMessage`: `wake` finds the handler in its first recorded call, made once
// in the first test.
beforeEach(() => {
  write.mockClear();
  disconnectAll.mockClear();
});

/** Holds the next ticket on its way to the paper. */
function holdTicket() {
  // Stays a no-op until `write` is called, which is when the promise to resolve comes into being.
  // The returned `finish` therefore looks the variable up at each call.
  let finish = () => {};
  const isSent = new Promise<void>((send) => {
    write.mockImplementationOnce(() => {
      send();
      return new Promise((resolve) => {
        finish = resolve;
      });
    });
  });
  return { isSent, finish: () => finish() };
}

let orderNumber = 0;

const order = () =>
  addPrintJob(demo, RESTAURANT, {
    printerId: printerId('Caja'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { orderNumber: ++orderNumber, lines: [{ name: 'Barros Luco', quantity: 1 }] },
  }).id;

const statusOf = (id: string) => demo.state.printJobs.get(id)?.status;

/**
 * Gives back the handler's promise, so awaiting `wake` waits for the printing too.
 */
const wake = (message: unknown = { type: 'NEW_ONLINE_ORDER' }) =>
  mockPush.onMessage.mock.calls[0]?.[1]({ data: message });

it('prints for a message that woke the closed app, in which nobody has restored the session', async () => {
  const body = JSON.stringify({ email: 'caja@boldo.test', password: SAMPLE_PASSWORD });
  const answer = await fetch(`${demo.apiUrl}/auth/login`, { method: 'POST', body });
  const { accessToken } = (await answer.json()) as { accessToken: string };
  // Goes to the storage only, not through `tokenStore`, as if an earlier run of the app had left
  // it there.
  await secureStore.setItem('kova.accessToken', accessToken);
  await keyValueStore.multiSet([
    ['kova.stationMode.v1', '{"enabled":true}'],
    ['kova.thermalPrinters.v1', JSON.stringify({ printers: [till] })],
  ]);
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.center);
  const transport: Partial<ThermalTransport> = {
    connect: async () => {},
    disconnect: async () => {},
    disconnectAll,
    write,
  };
  setThermalTransportFactory(async () => transport as ThermalTransport);
  const id = order();

  prepareBackgroundPrinting();
  // No token in memory yet: the message itself has to bring about the restoring.
  expect(tokenStore.getAccessToken()).toBeNull();
  await wake({ type: 'PROMO' });
  expect(write).not.toHaveBeenCalled();
  // The type also counts when it arrives as JSON text within `body`.
  await wake({ body: '{"type":"NEW_ONLINE_ORDER"}' });
  expect(write).toHaveBeenCalledTimes(1);
  expect(statusOf(id)).toBe('PRINTED');
});

it('stays awake for an order that comes in while another one prints', async () => {
  const ticket = holdTicket();
  order();
  const first = wake();
  await ticket.isSent;
  const late = order();
  const second = wake();
  ticket.finish();
  // Awaits the second message alone, since its own promise must cover the late order. The system
  // may put the process to sleep once a handler has ended.
  await second;
  expect(statusOf(late)).toBe('PRINTED');
  await first;
});

it.each([
  ['lets go of the printers for other devices when nobody looks at the app', false, 1],
  ['leaves the printers to whoever prints beside it', true, 0],
])('%s', async (_what, isActive, times) => {
  const isLookedAt = jest.spyOn(appState, 'isActive').mockReturnValue(isActive);
  const id = order();
  await wake();
  expect(statusOf(id)).toBe('PRINTED');
  expect(disconnectAll).toHaveBeenCalledTimes(times);
  isLookedAt.mockRestore();
});

it.each([
  ['the printer is taken off', async () => removeThermalPrinter('till')],
  [
    'the printer is moved to the kitchen',
    async () => updateThermalPrinter('till', { printerId: printerId('Cocina') }),
  ],
  ['somebody signs out', leaveBusiness],
])('ends with the ticket under way when %s', async (_case, leave) => {
  // Added again for each case, as the one before may have taken the printer off or moved it.
  addThermalPrinter(till);
  const ticket = holdTicket();
  const [current, next] = [order(), order()];
  const drain = wake();
  await ticket.isSent;
  // Not awaited yet: leaving may wait for the ticket under way, which is held until `finish` runs.
  const hasLeft = leave();
  ticket.finish();
  await Promise.all([hasLeft, drain]);
  expect([current, next].map(statusOf)).toEqual(['PRINTED', 'PENDING']);
  // The second job is still pending, and a later case would print it along with its own.
  demo.state.printJobs.clear();
});
