import { io } from 'socket.io-client';
import { SAMPLE_PASSWORD } from './seed/people';
import { type Demo, type DemoOptions, startDemo } from './startDemo';

let demo: Demo;
const start = async (options: DemoOptions = {}) => {
  demo = await startDemo(options);
};
afterEach(() => demo.close());

type Answer = { status: number; headers: Headers; body: any };

async function call(method: string, path: string, token?: string, body?: unknown): Promise<Answer> {
  const response = await fetch(`${demo.apiUrl}/${path}`, {
    method,
    headers: { ...(token && { Authorization: `Bearer ${token}` }) },
    ...(body !== undefined && { body: JSON.stringify(body) }),
  });
  const text = await response.text();
  return { status: response.status, headers: response.headers, body: text && JSON.parse(text) };
}

const signIn = (email: string) =>
  call('POST', 'auth/login', undefined, { email, password: SAMPLE_PASSWORD });

test('x', async () => {
  await start({ accessTokenSeconds: 1 });
  const a = await signIn('duena@boldo.test');
  console.log(a.status, a.body.user, Object.keys(a.body.effectivePermissions).length);
  console.log((await call('GET', 'auth/me/permissions', a.body.accessToken)).status);
  const s = io(`${demo.url}/realtime`, { auth: { token: a.body.accessToken } });
  await new Promise<void>((r) => s.on('connect', r));
  s.emit('join_tenant', a.body.user.tenantId);
  await new Promise((r) => setTimeout(r, 100));
  demo.realtime.emit(a.body.user.tenantId, 'hi', 3);
  console.log(await new Promise((r) => s.on('hi', r)));
  await new Promise((r) => setTimeout(r, 1000));
  s.close();
  console.log((await call('GET', 'auth/me/permissions', a.body.accessToken)).body);
  const b = await call('POST', 'auth/refresh', undefined, { refreshToken: a.body.refreshToken });
  console.log(b.status, (await call('GET', 'auth/me/workspaces', b.body.accessToken)).body);
  console.log((await call('GET', 'nothing', b.body.accessToken)));
  demo.switches.add({ path: 'branches', lose: 'answer' });
  console.log(await call('GET', 'branches', b.body.accessToken).catch((e) => e.message + e.cause));
  demo.switches.add({ path: 'branches', answer: { status: 429, headers: { 'Retry-After': '3' } } });
  console.log(await call('GET', 'branches', b.body.accessToken));
  console.log((await call('GET', 'branches', b.body.accessToken)).body.meta);
  demo.switches.add({ path: 'branches', lose: 'silence' });
  void call('GET', 'branches', b.body.accessToken).catch((e) => console.log('closed', e.message));
  await new Promise((r) => setTimeout(r, 100));
  console.log(demo.switches.received.slice(-3));
});
