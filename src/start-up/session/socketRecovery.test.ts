/*
 * Tests the renewal of refused tokens over a real connection to a demo service, with the
 * configuration and the router mocked. The order of the tests matters: a successful renewal starts
 * a pause of 30 seconds that outlasts them. The first test ends in a refused renewal, which starts
 * no pause, so the second can still renew.
 */
import { router } from 'expo-router';
import { env } from '@/core/config/env';
import '@/core/device/writeBehindStorage';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { type Demo, startDemo } from '#demo/startDemo';
import { establishSession } from '@/core/session/signIn';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import {
  connectSocket,
  disconnectSocket,
  getSocket,
  hasSocket,
} from '@/domain/live/realtime/socket';
import { connectApi } from './connectApi';
import { startSocketRecovery } from './socketRecovery';

jest.mock('@/core/config/env', () => ({ env: {} }));
jest.mock('expo-router', () => ({ router: { replace: jest.fn() } }));

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  // Has to come before connectApi, which reads the addresses at its call.
  Object.assign(env, { apiBaseUrl: demo.apiUrl, wsUrl: demo.url, storefrontOrigin: '' });
  connectApi();
  startSocketRecovery();
});

afterAll(async () => {
  disconnectSocket();
  // Ends the recovery that waits for its next attempt.
  startSocketRecovery();
  await demo.close();
});

async function signInWithExpiredToken() {
  // The token has expired by the time it is issued, so the service refuses the first connection.
  demo.settings.accessTokenSeconds = -1;
  const body = JSON.stringify({ email: 'caja@boldo.test', password: SAMPLE_PASSWORD });
  const answer = await fetch(`${demo.apiUrl}/auth/login`, { method: 'POST', body });
  await establishSession((await answer.json()) as BusinessSession);
  // Renewed tokens last 900 seconds and are accepted. The record of requests is emptied so that
  // only renewals after the sign-in count.
  demo.settings.accessTokenSeconds = 900;
  demo.switches.received.length = 0;
}

const renewals = () => demo.switches.received.filter(({ path }) => path === 'auth/refresh').length;

async function until(isTrue: () => boolean) {
  while (!isTrue()) await new Promise((resolve) => setTimeout(resolve, 20));
}

it('ends a session that the service has closed', async () => {
  await signInWithExpiredToken();
  // The service forgets its sign-ins, so it refuses the renewal too, and recoverSocket ends the
  // session.
  demo.state.signIns.clear();
  connectSocket();
  await until(() => jest.mocked(router.replace).mock.calls.length > 0);
  expect([hasSocket(), tokenStore.getAccessToken(), renewals()]).toEqual([false, null, 1]);
});

it('renews a refused token, but not over and over when the new one is refused too', async () => {
  await signInWithExpiredToken();
  connectSocket();
  await until(() => getSocket().connected && renewals() === 1);

  disconnectSocket();
  // This token is refused within the pause after the renewal above, so recoverSocket answers
  // "transient" without asking for another.
  await tokenStore.persist('refused as well');
  connectSocket();
  const refused = jest.fn();
  getSocket().on('auth_error', refused);
  await until(() => refused.mock.calls.length > 0);
  // Gives a second renewal the time to show up, if there were one.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(renewals()).toBe(1);
});
