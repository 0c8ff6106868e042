/*
 * Checks how the account mode is found out, remembered and shared between callers. The answer is
 * held in the module, so the steps build on each other and can't be reordered.
 */
import { type Demo, startDemo } from '#demo/startDemo';
import { peekAccountMode, resolveAccountMode } from './accountMode';
import { setEnvConfig } from './apiClient';

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
});

afterAll(() => demo.close());

it('asks again until the service has said which mode it runs in, and then never more', async () => {
  demo.switches.add({ path: 'account/me', answer: { status: 503 } });
  demo.switches.add({ path: 'account/me', lose: 'request' });
  // Two callers at once share one request.
  const askTwice = () => Promise.all([resolveAccountMode(), resolveAccountMode()]);

  expect(await askTwice()).toEqual(['legacy', 'legacy']);
  expect(await askTwice()).toEqual(['legacy', 'legacy']);
  // Neither a 503 nor a lost request settles the mode, so "legacy" was not remembered.
  expect(peekAccountMode()).toBeNull();
  expect(await askTwice()).toEqual(['account', 'account']);
  expect(await askTwice()).toEqual(['account', 'account']);
  // The first three rounds took one request each, and the fourth took none.
  expect(demo.switches.received).toHaveLength(3);
  expect(demo.switches.received[0]?.headers).not.toHaveProperty('authorization');
});
