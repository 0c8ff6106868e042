import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { Hono } from 'hono';
import { callerOf } from './engine/access';
import { createApi } from './engine/api';
import { createClock } from './engine/clock';
import { controlRoutes } from './engine/control';
import { createRealtime } from './engine/realtime';
import type { Env, Service, SignInMode } from './engine/service';
import { createSwitches, type Switches } from './engine/switches';
import { readToken } from './engine/tokens';
import { serveWebApp } from './engine/webApp';
import { SITUATIONS, type Situation } from './seed/situations';
import { emptyState } from './state';

export type DemoOptions = {
  /** 0 takes any free port. A port in use is answered with the next free one. */
  port?: number;
  host?: string;
  situation?: Situation;
  /** The folder of the exported web app. */
  webRoot?: string;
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
  reset: (situation?: Situation) => void;
  close: () => Promise<void>;
};

const PORTS_TO_TRY = 50;

export async function startDemo(options: DemoOptions = {}): Promise<Demo> {
  const { host = '127.0.0.1', situation = 'open-till' } = options;
  const clock = createClock(options.startAt);
  const realtime = createRealtime();
  const switches = createSwitches();
  const service: Service = {
    state: emptyState(),
    clock,
    realtime,
    settings: {
      signInMode: options.signInMode ?? 'account',
      accessTokenSeconds: options.accessTokenSeconds ?? 900,
      conflictsNameTheRecord: false,
      release: { minSupported: null, latest: null, downloadUrl: null },
    },
  };
  const reset = (next: Situation = situation) => {
    switches.clear();
    service.state = emptyState();
    SITUATIONS[next](service);
  };
  reset();

  const app = new Hono<Env>();
  app.route('/', createApi(service, switches));
  app.route('/demo', controlRoutes(service, switches, reset));
  if (options.webRoot) app.get('*', serveWebApp(options.webRoot));

  const server = createAdaptorServer({
    fetch: app.fetch,
    overrideGlobalObjects: false,
  }) as Server;
  realtime.attach(
    server,
    (token) => {
      const claims = readToken(token, clock.now());
      if (typeof claims === 'string') return claims;
      const signIn = service.state.signIns.get(claims.sid);
      return signIn?.kind === 'business' ? callerOf(service, signIn, null) : 'invalid';
    },
    () => !switches.isOffline(),
  );
  const port = await listen(server, options.port ?? 0, host);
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

async function listen(server: Server, wanted: number, host: string): Promise<number> {
  for (let port = wanted; port < wanted + PORTS_TO_TRY; port += 1) {
    if (await tryToListen(server, port, host)) return (server.address() as AddressInfo).port;
  }
  throw new Error(`No free port from ${wanted} to ${wanted + PORTS_TO_TRY - 1}.`);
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
