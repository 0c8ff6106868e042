/*
 * Drives the kitchen board and pickup display hooks against a demo service that `startTestShift`
 * runs, and compares what the hooks show with what the service holds. All tests share one shift,
 * so an order changed in one test is still changed in the next. The toasts and recorded calls
 * start empty each time, which lets a test assert that nothing was shown or sent. Switches make
 * the demo lose an answer or deliver a request late.
 */
import { setClockAhead } from '#tests/setClockAhead';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { stationId } from '#demo/seed/stations';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { apiClient, setEnvConfig } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { LOCALE, TIMEZONE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { lateLook } from '@/core/writes/changeFields';
import { finishLook } from '@/core/writes/lookLater';
import { loadBranchSettings } from '@/domain/branches/branchQueries';
import { ALREADY_SERVED } from '@/domain/orders/alreadyServed';
import { groupByOrder } from './groupByOrder';
import { kdsBoardQuery, useKdsBoard, useMarkKdsItemReady } from './kdsBoardQueries';
import {
  useKdsDisplayLink,
  useKdsPublicCustomerBoard,
  useRotateKdsDisplayLink,
} from './kdsDisplayQueries';
import { ticketsInTurn, useLaterDishes } from './laterDishes';
import type { KdsItem } from './types';

const BAR = stationId('Barra');
const KITCHEN = stationId('Cocina');

expectFailures();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const toasts: AddToastOptions[] = [];

beforeAll(async () => {
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
});
afterAll(() => shift.end());
beforeEach(() => {
  toasts.length = 0;
  shift.takeCalls();
});

it('the lines of one order make one ticket, where its first line stood', () => {
  const line = (id: string, orderId: string) => ({ id, orderId }) as KdsItem;
  const board = [line('1', 'b'), line('2', 'a'), line('3', 'b')];
  const tickets = groupByOrder(board).map(({ orderId, items }) => [
    orderId,
    ...items.map(({ id }) => id),
  ]);
  expect(tickets).toEqual([
    ['b', '1', '3'],
    ['a', '2'],
  ]);
  expect(groupByOrder([])).toEqual([]);
});

it('an order that waited for the network counts since its guests ordered, unless its ticket was out then or it is served', () => {
  const arrivedAt = '2027-01-02T23:46:10.000Z';
  const sold = `Vendido sin conexión: ${formatTime('2027-01-02T23:06:00.000Z', LOCALE, TIMEZONE)}`;
  // None of these lines has an `orderId`, so all fall under the key undefined and make one ticket,
  // whose time is returned.
  const since = (...dishes: string[]) =>
    groupByOrder(dishes.map((notes) => ({ notes, orderCreatedAt: arrivedAt }) as KdsItem))[0]
      ?.orderCreatedAt;
  expect(since(`${sold} · Sin sal`)).toBe('2027-01-02T23:06:00.000Z');
  expect(since(`${sold}, ya salió en papel`)).toBe(arrivedAt);
  expect(since(`${sold} · ${ALREADY_SERVED} · Sin sal`)).toBe(arrivedAt);
  // The first line is served, so the ticket starts at 23:46:10. When the second comes, all items
  // so far are served, and its own 23:06 replaces that time.
  expect(since(`${sold} · ${ALREADY_SERVED}`, `${sold} · Sin sal`)).toBe(
    '2027-01-02T23:06:00.000Z',
  );
  expect(since('Sin sal')).toBe(arrivedAt);
});

it('an order that somebody has reviewed counts since its guests ordered', async () => {
  shift.setBranch({ requiresReviewBeforeFulfillment: true });
  // `isReviewedHere` looks only at settings that are known already, so they must be loaded before
  // the board is read.
  await loadBranchSettings(queryClient, BRANCHES.center);
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PENDING');
  if (!order) throw new Error('The lunch has no order that waits.');
  // Fifteen minutes is well past the one-minute tolerance of `noteLaterDishes`, so without the
  // review setting the line would count from its second reading and the ticket would show that
  // time.
  const orderedAt = new Date(Date.now() - 15 * 60_000).toISOString();
  Object.assign(order, { createdAt: orderedAt, awaitsReview: true });
  const readBoard = () => queryClient.fetchQuery(kdsBoardQuery(KITCHEN));
  // This reading gives the next one something to compare with. Without it `noteLaterDishes` notes
  // nothing, and the test would pass whatever the review setting does.
  await readBoard();
  order.awaitsReview = false;
  const lines = (await readBoard()).filter(({ orderId }) => orderId === order.id);
  const { result } = renderHook(useLaterDishes);
  const [ticket] = ticketsInTurn(groupByOrder(lines), result.current);
  expect(ticket?.orderCreatedAt).toBe(orderedAt);
  shift.setBranch({ requiresReviewBeforeFulfillment: false });
});

describe('the status of a line', () => {
  // Polling is off, so once loaded the board changes only through the mutation and the reading
  // that follows it. Both `useKdsBoard` calls share one cache entry; the second shows it as
  // tickets.
  const openBoard = async (station = BAR) => {
    const { result } = renderHook(
      () => ({
        board: useKdsBoard(station, false),
        tickets: useKdsBoard(station, false, groupByOrder).data,
        change: useMarkKdsItemReady(station),
      }),
      { wrapper: shift.wrapper },
    );
    await waitFor(() => expect(result.current.board.data).toBeDefined());
    const line = result.current.board.data?.find(({ kdsStatus }) => kdsStatus === 'PENDING');
    if (!line) throw new Error('Nothing waits to be made.');
    return { result, line };
  };
  const orderStatus = (line: KdsItem) => shift.demo.state.orders.get(line.orderId)?.status;

  it('shows as soon as the server has taken it, also when its answer is lost', async () => {
    const { result, line } = await openBoard();
    const others = () => result.current.tickets?.filter(({ orderId }) => orderId !== line.orderId);
    const before = others();
    // The demo carries the PATCH out but its answer never arrives. `setStatus` then reads the
    // board, finds the line at IN_PROGRESS and takes the step as done, so no error toast appears.
    shift.demo.switches.add({ method: 'PATCH', path: 'kds-screens/**', lose: 'answer' });
    await act(() => result.current.change.mutateAsync({ itemId: line.id, status: 'IN_PROGRESS' }));
    expect(toasts).toEqual([]);
    expect(orderStatus(line)).toBe('PREPARING');
    const shown = result.current.board.data?.find(({ id }) => id === line.id);
    expect(shown?.kdsStatus).toBe('IN_PROGRESS');
    // The same records, so that their cards are not drawn again.
    expect(before).not.toHaveLength(0);
    // `groupByOrder` builds new objects on every run. `toBe` holds because TanStack Query puts the
    // previous object back wherever a selected result is equal in content.
    others()?.forEach((ticket, index) => {
      expect(ticket).toBe(before?.[index]);
    });
  });

  it('stays ready when a board that missed it starts the line', async () => {
    const { result, line } = await openBoard(KITCHEN);
    const path = `kds-screens/${KITCHEN}/items/${line.id}/status`;
    await apiClient.patch(path, { json: { status: 'READY' } });
    // Makes the cached reading, which still has the line as PENDING, look older than
    // `OUTDATED_MS`. A fresher one is taken at its word, and the start would be sent.
    const clock = setClockAhead(60_000);
    await act(() => result.current.change.mutateAsync({ itemId: line.id, status: 'IN_PROGRESS' }));
    clock.mockRestore();
    const shown = result.current.board.data?.find(({ id }) => id === line.id);
    expect(shown?.kdsStatus).toBe('READY');
    // The one PATCH is the direct one above. `isFinishedMeanwhile` found READY, so the mutation
    // returned that without sending its own.
    expect(shift.takeCalls().filter((call) => call.startsWith('PATCH'))).toHaveLength(1);
  });

  it('is ready again soon after an earlier step has arrived late', async () => {
    const { result, line } = await openBoard(KITCHEN);
    const path = `kds-screens/${KITCHEN}/items/${line.id}/status`;
    let arrive = () => {};
    const arrives = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    // Holds the IN_PROGRESS step back until `arrive` is called, while the READY step after it gets
    // through.
    shift.demo.switches.add({ method: 'PATCH', path, arrives });
    const statusThere = async () => {
      const lines = await apiClient.get(`kds-screens/${KITCHEN}/board`).json<KdsItem[]>();
      return lines.find(({ id }) => id === line.id)?.kdsStatus;
    };
    for (const status of ['IN_PROGRESS', 'READY'] as const) {
      await act(() => result.current.change.mutateAsync({ itemId: line.id, status }));
    }
    expect(await statusThere()).toBe('READY');
    arrive();
    await waitFor(async () => expect(await statusThere()).toBe('IN_PROGRESS'));
    // The later look that would put the line right is finished now instead of waited for. It is
    // found by its path, which must be the same string that `setStatus` builds.
    await act(() => finishLook(lateLook(path)));
    expect(await statusThere()).toBe('READY');
    const title = `“${line.productNameSnapshot}” había vuelto a lo de antes`;
    expect(toasts).toMatchObject([{ title }]);
  });

  it('is refused with a notice, and the board is read again', async () => {
    const { result, line } = await openBoard();
    shift.demo.state.orders.delete(line.orderId);
    result.current.change.mutate({ itemId: line.id, status: 'READY' });
    await waitFor(() => expect(toasts).toMatchObject([{ color: 'danger' }]));
    await waitFor(() =>
      expect(result.current.board.data?.some(({ id }) => id === line.id)).toBe(false),
    );
  });
});

describe('the link of a pickup display', () => {
  const ORIGIN = 'https://pedidos.example/';
  const openLinks = () =>
    renderHook(
      () => ({ link: useKdsDisplayLink(), rotate: useRotateKdsDisplayLink(BRANCHES.center) }),
      {
        wrapper: shift.wrapper,
      },
    ).result;

  it('opens the board of that station until it is renewed', async () => {
    setEnvConfig({ apiBaseUrl: shift.demo.apiUrl, appOrigin: ORIGIN });
    const links = openLinks();
    const { token, url } = await act(() => links.current.link.mutateAsync(BAR));
    expect(url).toBe(`https://pedidos.example/kds-display/${BAR}?t=${encodeURIComponent(token)}`);

    const display = renderHook(() => useKdsPublicCustomerBoard(BAR, token), {
      wrapper: shift.wrapper,
    }).result;
    // While `data` is undefined the matcher throws, also with `not`, so `waitFor` goes on until a
    // board with ready orders is there.
    await waitFor(() => expect(display.current.data?.ready).not.toHaveLength(0));
    const call = shift.demo.switches.received.find(({ path }) => path.startsWith('kds-public'));
    expect(call?.headers).not.toHaveProperty('authorization');

    await act(() => links.current.rotate.mutateAsync(BAR));
    // `refetch` resolves with the error in its result instead of rejecting, so it can be read off
    // here.
    const { error } = await act(() => display.current.refetch());
    expect(httpStatusOf(error)).toBe(401);
  });

  it('is renewed also when the answer is lost: the old one is dead by then', async () => {
    setEnvConfig({ apiBaseUrl: shift.demo.apiUrl, appOrigin: ORIGIN });
    const links = openLinks();
    shift.demo.switches.add({ method: 'POST', path: 'kds-screens/**', lose: 'answer' });
    const { token } = await act(() => links.current.rotate.mutateAsync(BAR));
    // The renewal is sent again once its answer is lost, which replaces the first new token too.
    // The one returned must be the one that the service holds last.
    expect(token).toBe(shift.demo.state.kdsScreens.get(BAR)?.displayToken);
  });

  it('is not renewed where no link could be built: that would only close the displays', async () => {
    setEnvConfig({ apiBaseUrl: shift.demo.apiUrl, appOrigin: '' });
    const links = openLinks();
    await act(() =>
      expect(links.current.rotate.mutateAsync(BAR)).rejects.toThrow(
        'No se pudo armar el link del display (origen web no configurado).',
      ),
    );
    // `linkWith` checks the origin before it calls `getToken`, so not even the renewal has been
    // sent.
    expect(shift.takeCalls()).toEqual([]);
  });
});
