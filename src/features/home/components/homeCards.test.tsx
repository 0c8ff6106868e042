/*
 * Renders the home's cards with fixed data and checks the Spanish texts people read, and when a
 * card or row takes no room at all. The sales, branch, closures and online orders cards are each
 * fed through props alone, so no server takes part. Where time matters, it is set by fake timers,
 * by a fixed instant with a time zone, or by ages counted back from now.
 */
import '@/core/device/writeBehindStorage';
import { act, render, screen } from '@testing-library/react-native';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { SalesToday } from '@/domain/reports/homeSummaryQuery';
import { BranchRow } from './BranchRow';
import { OnlinePendingCard } from './OnlinePendingCard';
import { RecentClosuresCard } from './RecentClosuresCard';
import { SalesCard } from './SalesCard';

const nothing = () => undefined;

const sales: SalesToday = {
  total: '512345.00',
  direction: 'down',
  deltaVsYesterdayPct: -3.5,
  deltaVsLastWeekPct: 0,
  sparkline: [1],
  orderCount: 12,
  avgTicket: '42695.00',
};

// The text and the bar round and clamp apart from each other. 512345 of 500000 is 102%, but the
// bar stops at 100%. 2000 of 500000 is 0.4%, read as 0%, while the bar keeps a visible 3%. 600000
// of 50000 would be 1200% and is read as 999%.
test.each([
  ['512345.00', 500_000, 'Meta del día · ¡lograda! 102%', '100%'],
  ['2000.00', 500_000, 'Meta del día · 0%', '3%'],
  ['600000.00', 50_000, 'Meta del día · ¡lograda! 999%', '100%'],
  ['600000.00', null, 'Fijá tu meta del día', null],
])('of a day with %s and the goal %s people read "%s"', (total, goal, text, width) => {
  render(<SalesCard sales={{ ...sales, total }} goal={goal} onSetGoal={nothing} />);
  expect(screen.getByText(text)).toBeVisible();
  expect(screen.getByText('-3,5%')).toBeVisible();
  // A difference of 0 to last week is not worth a line.
  expect(screen.queryByText(/semana pasada/)).toBeNull();
  if (width) expect(JSON.stringify(screen.toJSON())).toContain(`"width":"${width}"`);
});

// Only a branch known to be the single one gives up its row, and only while it has nothing to
// tell. A count of 0 means not known yet, so the row stays.
test.each([
  ['an only branch', false, 1, 'no_schedule'],
  ['an only branch that was closed by hand', true, 1, 'manual_closed'],
  ['one of several branches', true, 2, 'no_schedule'],
  ['a branch that may have others', true, 0, 'no_schedule'],
] as const)(
  'without opening hours, %s takes room above the day: %s',
  (_which, hasRoom, count, reason) => {
    const openStatus = { open: reason === 'no_schedule', reason };
    const branch = {
      isLoading: false,
      name: 'Centro',
      count,
      openStatus,
      timeZone: 'America/Santiago',
    };
    render(<BranchRow branch={branch} isDayShown onChange={nothing} />);
    // A component that returns null renders to a null tree.
    expect(screen.toJSON() !== null).toBe(hasRoom);
  },
);

// The answer is the same in both cases and only its delay differs: after 100 ms the row may still
// go, after 1000 ms it has to stay, or the day below would jump.
test.each([
  ['before anybody reads the day', 100, false],
  ['while people press in it', 1000, true],
])('an only branch without opening hours that answers %s', (_when, afterMs, keepsRoom) => {
  jest.useFakeTimers();
  const known = { name: 'Centro', count: 1, timeZone: 'America/Santiago' };
  const awaited = { ...known, isLoading: true, openStatus: null };
  render(<BranchRow branch={awaited} isDayShown onChange={nothing} />);
  act(() => jest.advanceTimersByTime(afterMs));
  const openStatus = { open: true, reason: 'no_schedule' as const };
  const answered = { ...known, isLoading: false, openStatus };
  // The same mounted row has to get the answer, since a new one would have forgotten how long it
  // waited.
  screen.rerender(<BranchRow branch={answered} isDayShown onChange={nothing} />);
  expect(screen.toJSON() !== null).toBe(keepsRoom);
  jest.useRealTimers();
});

test('the latest closings tell what was missing', () => {
  // Still Friday evening there.
  const closedAt = '2026-05-09T03:30:00.000Z';
  const timeZone = 'Pacific/Easter';
  const differences = ['-2500.00', null, '1200.00', '0.00'];
  // The ids are the positions "0" to "3", so the balanced closing is "3".
  const closures = differences.map((difference, id) => ({ id: String(id), closedAt, difference }));
  render(
    <RecentClosuresCard
      timeZone={timeZone}
      closures={[{ id: 'open', closedAt: null }, ...closures]}
    />,
  );
  for (const text of ['Faltó $2.500', 'Cerrada', 'Sobró $1.200']) {
    expect(screen.getByText(text)).toBeVisible();
  }
  // Easter Island is six hours behind UTC in May, so 03:30 on the 9th is 21:30 on the 8th. Of five
  // closures the open one is skipped and three are shown, which leaves out the balanced one.
  expect(screen.getAllByText(/^08/)).toHaveLength(3);
  expect(screen.queryByText('Cuadró')).toBeNull();
  const balanced = closures.slice(3);
  screen.rerender(<RecentClosuresCard timeZone={timeZone} closures={balanced} />);
  expect(screen.getByText('Cuadró')).toBeVisible();
  // A difference of "0.00" does not count as balanced while its closure is listed as unchecked.
  screen.rerender(
    <RecentClosuresCard timeZone={timeZone} closures={balanced} uncheckedIds={['3']} />,
  );
  expect(screen.getByText('Sin comprobar')).toBeVisible();
});

test('the first orders stand for all that wait, each with its age', () => {
  const order = (minutes: number, fields: object) =>
    ({
      id: String(minutes),
      createdAt: new Date(Date.now() - minutes * 60_000).toISOString(),
      total: '7900.00',
      ...fields,
    }) as OnlineOrder;
  // Each order is named by what it has: customer, short code or channel. 90 minutes round up to 2
  // hours, and an order dated a minute ahead reads as 0 rather than a negative age.
  const orders = [
    order(59, { customerName: 'Ana' }),
    order(90, { shortCode: 'K7' }),
    order(-1, { channel: 'KIOSK' }),
  ];
  render(<OnlinePendingCard orders={orders} count={12} onPress={nothing} />);
  expect(screen.getByLabelText('12 pedidos online por aceptar')).toBeVisible();
  const texts = ['Ana', 'hace 59 min', '#K7', 'hace 2 h', 'Kiosco', 'hace 0 min'];
  for (const text of texts) expect(screen.getByText(text)).toBeVisible();
});
