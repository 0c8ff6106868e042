import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { Hono } from 'hono';
import { identify } from './engine/access';
import { createApi } from './engine/api';
import { createClock } from './engine/clock';
import { controlRoutes } from './engine/control';
import { type Habits, rulesBy } from './engine/habits';
import { createRealtime } from './engine/realtime';
import type { Env, Service, Settings, SignInMode } from './engine/service';
import { createSwitches, type Switches } from './engine/switches';
import { serveWebApp } from './engine/webApp';
import { displayRoomOf } from './flows/kdsPublic';
import { SITUATIONS, type Situation } from './seed/situations';
import { emptyState } from './state';

type DemoOptions = {
  /** 0 takes any free port. For a port in use the next free one is taken. */
  port?: number;
  /** Fails instead when the port is in use. */
  exactPort?: boolean;
  host?: string;
  situation?: Situation;
  /** The folder of the exported web app. */
  webRoot?: string;
  /** What the service does where services differ. */
  habits?: Habits;
  signInMode?: SignInMode;
  accessTokenSeconds?: number;
  /** The instant from which the service's clock goes on. */
  startAt?: Date;
};

export type Demo = Service & {
  url: string;
  /** What the app is given as its API base URL. */
  apiUrl: string;
  port: number;
  switches: Switches;
  /** Starts anew, at the present time unless another is given. */
  reset: (situation?: Situation, at?: Date) => void;
  close: () => Promise<void>;
};

const PORTS_TO_TRY = 50;

export async function startDemo(options: DemoOptions = {}): Promise<Demo> {
  const { host = '127.0.0.1', situation = 'open-till' } = options;
  const clock = createClock();
  const startSettings = (): Settings => ({
    ...rulesBy(options.habits ?? 'usual'),
    signInMode: options.signInMode ?? 'account',
    accessTokenSeconds: options.accessTokenSeconds ?? 900,
    release: { minSupported: null, latest: null, downloadUrl: null },
  });
  const settings = startSettings();
  const realtime = createRealtime(settings);
  const switches = createSwitches(() => realtime.dropLinks('network'));
  const service: Service = { state: emptyState(), clock, realtime, settings };
  const reset = (next: Situation = situation, at = options.startAt ?? new Date()) => {
    switches.clear();
    clock.set(at);
    Object.assign(service.settings, startSettings());
    service.state = emptyState();
    SITUATIONS[next](service);
  };
  reset();

  const app = new Hono<Env>();
  app.use(async (c, next) => {
    await next();
    c.header('Date', clock.now().toUTCString());
  });
  app.route('/', createApi(service, switches));
  app.route('/demo', controlRoutes(service, switches, reset));
  if (options.webRoot) app.get('*', serveWebApp(options.webRoot));

  const server = createAdaptorServer({
    fetch: app.fetch,
    overrideGlobalObjects: false,
  }) as Server;
  // A request that is sent just as its idle connection closes would look like an outage that nobody caused.
  server.keepAliveTimeout = 0;
  const port = await listen(server, host, options.port ?? 0, options.exactPort ? 1 : PORTS_TO_TRY);
  realtime.attach(server, {
    identify: (token) => identify(service, token),
    roomOfDisplay: (token) => displayRoomOf(service.state, token),
    accepts: () => !switches.isOffline(),
  });
  const url = `http://${host}:${port}`;

  return Object.assign(service, {
    url,
    apiUrl: `${url}/api`,
    port,
    switches,
    reset,
    close: async () => {
      server.closeAllConnections();
      await realtime.close();
    },
  });
}

async function listen(
  server: Server,
  host: string,
  wanted: number,
  tries: number,
): Promise<number> {
  for (let port = wanted; port < wanted + tries; port += 1) {
    if (await tryToListen(server, port, host)) return (server.address() as AddressInfo).port;
  }
  throw new Error(
    tries === 1
      ? `Port ${wanted} is in use by another program.`
      : `No free port from ${wanted} to ${wanted + tries - 1}.`,
  );
}

const tryToListen = (server: Server, port: number, host: string) =>
  new Promise<boolean>((resolve, reject) => {
    const onError = (error: NodeJS.ErrnoException) => {
      server.off('listening', onListening);
      if (error.code === 'EADDRINUSE') resolve(false);
      else reject(error);
    };
    const onListening = () => {
      server.off('error', onError);
      resolve(true);
    };
    server.once('error', onError);
    server.once('listening', onListening);
    server.listen(port, host);
  });
