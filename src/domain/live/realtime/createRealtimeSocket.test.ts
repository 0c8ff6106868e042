/*
 * Runs the socket against a real Socket.IO server on this machine, so that lost links and refused
 * handshakes are genuine. The server notes the token of each handshake, and the client notes each
 * refusal. Both sides work with the shared `token`, which the tests change between attempts to see
 * that it is read anew.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server } from 'socket.io';
import { createRealtimeSocket } from './createRealtimeSocket';
import { computeSocketRetryDelayMs } from './retryDelay';

// The mock replaces the whole module, so the longest delay must be given too. With 20 ms and the
// random factor of 0.5 to 1.5, a retry comes after 10 to 30 ms.
jest.mock('./retryDelay', () => ({
  LONGEST_DELAY_MS: 30_000,
  computeSocketRetryDelayMs: jest.fn(() => 20),
}));

const http = createServer();
const server = new Server(http);
const realtime = server.of('/realtime');
const tokens: unknown[] = [];
const refusals: string[] = [];
let token = 'first';
let address = '';

const socketTo = () =>
  createRealtimeSocket({
    address,
    getAuth: () => ({ token }),
    onRefused: () => void refusals.push(token),
  });

/**
 * Resolves on the next such event only, so it must be called before whatever sets the event off.
 */
const next = (socket: ReturnType<typeof socketTo>, event: string) =>
  new Promise<unknown>((resolve) => {
    const once = (payload: unknown) => {
      socket.off(event, once);
      resolve(payload);
    };
    socket.on(event, once);
  });

beforeAll(async () => {
  realtime.use(({ handshake }, pass) => {
    tokens.push(handshake.auth.token);
    pass(handshake.auth.token === 'expired' ? new Error('jwt expired') : undefined);
  });
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await new Promise<void>((resolve) => void http.listen(0, '127.0.0.1', resolve));
  address = `http://127.0.0.1:${(http.address() as AddressInfo).port}/realtime`;
});

afterAll(() => server.close());

beforeEach(() => {
  tokens.length = 0;
  jest.mocked(computeSocketRetryDelayMs).mockClear();
});

it('comes back whoever ended the connection, each time with the latest token', async () => {
  const socket = socketTo();
  // A second call while it connects opens nothing more.
  socket.connect();
  socket.connect();
  await next(socket, 'connect');

  // The first ending disconnects the clients from the namespace, after which the library would not
  // reconnect by itself. The second closes the connection underneath.
  const endings = [
    () => realtime.disconnectSockets(),
    () => void [...realtime.sockets.values()].map(({ conn }) => conn.close(true)),
  ];
  for (const [round, end] of endings.entries()) {
    token = `renewed ${round}`;
    const back = next(socket, 'connect');
    end();
    await next(socket, 'disconnect');
    expect(socket.connected).toBe(false);
    await back;
  }
  expect(tokens).toEqual(['first', 'renewed 0', 'renewed 1']);
  // Connections that end at once are asked for less and less often.
  expect(jest.mocked(computeSocketRetryDelayMs).mock.calls).toEqual([[0], [1]]);

  const order = next(socket, 'order:created');
  realtime.emit('order:created', { id: '7' });
  expect(await order).toEqual({ id: '7' });

  // Whoever listened for a lost link has signed out.
  const disconnected = jest.fn();
  socket.on('disconnect', disconnected);
  socket.close();
  // `close` clears the handlers before it disconnects, so the listener hears nothing.
  expect([socket.connected, disconnected.mock.calls]).toEqual([false, []]);
});

it('reports a refused handshake, and goes on trying', async () => {
  token = 'expired';
  const socket = socketTo();
  const disconnected = jest.fn();
  socket.on('disconnect', disconnected);
  socket.connect();
  const connected = next(socket, 'connect');
  // A second refusal proves that the first one was followed by another attempt.
  while (refusals.length < 2) await new Promise((resolve) => setTimeout(resolve, 10));
  token = 'renewed';
  await connected;
  // A handshake that is refused never connected, so there is no lost link to tell of.
  expect(disconnected).not.toHaveBeenCalled();
  socket.close();
});

it('stays away once it is closed, even while it still connects', async () => {
  const socket = socketTo();
  socket.connect();
  socket.close();
  socket.connect();
  // Far longer than a retry takes, so a leftover timer or the late `connect` would have shown up
  // as a token.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect([socket.connected, tokens]).toEqual([false, []]);
});
