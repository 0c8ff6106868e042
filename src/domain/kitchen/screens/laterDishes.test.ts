/*
 * Feeds made-up readings of a board to `noteLaterDishes` and checks which tickets come first and
 * how many minutes each then shows. The ids already seen and the times noted outlive a single
 * test, so each order gets an id of its own. A `read` must come before `board`, which uses the
 * times noted so far.
 */
import '@/core/device/writeBehindStorage';
import { renderHook } from '@testing-library/react-native';
import { withOfflineMark } from '@/domain/orders/offlineMark';
import { groupByOrder } from './groupByOrder';
import { noteLaterDishes, ticketsInTurn, useLaterDishes } from './laterDishes';
import type { KdsItem, KdsItemStatus } from './types';

const MINUTE_MS = 60_000;
const minutesAgo = (minutes: number) => Date.now() - minutes * MINUTE_MS;

let count = 0;
/**
 * Returns a maker of lines for one order. The same dish gives the same id, so calling it again
 * with another status gives that same line at a later stage.
 */
const order = (name: string, minutes: number) => {
  count++;
  const orderId = `${name} ${count}`;
  const orderCreatedAt = new Date(minutesAgo(minutes)).toISOString();
  return (dish: string, kdsStatus: KdsItemStatus = 'PENDING', notes: string | null = null) =>
    ({ id: `${dish} of ${orderId}`, orderId, orderCreatedAt, kdsStatus, notes }) as KdsItem;
};

/** Each ticket with the minutes that its clock shows. */
function board(lines: KdsItem[]) {
  const { result, unmount } = renderHook(useLaterDishes);
  unmount();
  return ticketsInTurn(groupByOrder(lines), result.current).map(
    ({ orderId, orderCreatedAt }) =>
      `${orderId.split(' ')[0]} ${Math.floor((Date.now() - Date.parse(orderCreatedAt)) / MINUTE_MS)}`,
  );
}

const read = (lines: KdsItem[], before?: KdsItem[], minutes = 0) =>
  noteLaterDishes(lines, before && { lines: before, at: minutesAgo(minutes) });

it('a dessert counts from when the screen has it, and lets mains go first that wait longer', () => {
  const eaten = order('Ana', 50);
  const waiting = order('Luis', 8);
  const before = [eaten('Cazuela'), waiting('Pastel')];
  read(before);
  const withDessert = [eaten('Cazuela'), eaten('Flan'), waiting('Pastel')];
  read(withDessert, before);
  // Its main is still to be made.
  expect(board(withDessert)).toEqual(['Ana 50', 'Luis 8']);
  // With the main ready, only the noted flan is open: Ana falls from 50 minutes to 0 and goes
  // behind Luis with 8.
  const served = [eaten('Cazuela', 'READY'), eaten('Flan'), waiting('Pastel')];
  read(served, withDessert);
  expect(board(served)).toEqual(['Luis 8', 'Ana 0']);
  expect(board([eaten('Cazuela', 'RECALLED'), eaten('Flan')])).toEqual(['Ana 50']);
  // Nothing is left to make of it.
  expect(board([eaten('Cazuela', 'READY'), eaten('Flan', 'READY')])).toEqual(['Ana 50']);
});

// The earlier reading decides. Taken just now, it lacked an order of 50 minutes, so that counts as
// later: 0. Taken 30 minutes ago, it couldn't have had an order of 20, which keeps its 20.
it.each<[string, minutes: number, beforeMinutes: number | undefined, clock: number]>([
  ['of an old order counts from now where its first dishes went to another station', 50, 0, 0],
  ['counts from its order on a screen that has just been opened', 50, undefined, 50],
  ['counts from its order where that came while nobody read the screen', 20, 30, 20],
])('a ticket that is new on a screen: %s', (_case, minutes, beforeMinutes, clock) => {
  const ticket = [order('Ana', minutes)('Pisco sour')];
  read(ticket, beforeMinutes === undefined ? undefined : [], beforeMinutes);
  expect(board(ticket)).toEqual([`Ana ${clock}`]);
});

it('one that was gone for a moment has waited all the same', () => {
  const ticket = [order('Ana', 15)('Cazuela')];
  read(ticket);
  read([], ticket);
  // Against an empty reading an order of 15 minutes would count as later; the remembered id
  // prevents that.
  read(ticket, []);
  expect(board(ticket)).toEqual(['Ana 15']);
});

it('a round that waited for the network counts since its guests ordered', () => {
  const dish = order('Ana', 50);
  const notes = (isOnPaper: boolean) =>
    withOfflineMark(null, { soldAt: new Date(minutesAgo(12)).toISOString(), isOnPaper });
  const before = [dish('Cazuela', 'READY')];
  const owed = [...before, dish('Flan', 'PENDING', notes(false))];
  read(owed, before);
  // The mark holds no seconds, so the sale may seem up to a minute earlier: 12 or 13.
  expect(['Ana 12', 'Ana 13']).toContain(board(owed)[0]);
  const onPaper = [...before, dish('Helado', 'PENDING', notes(true))];
  read(onPaper, before);
  expect(board(onPaper)).toEqual(['Ana 0']);
});
