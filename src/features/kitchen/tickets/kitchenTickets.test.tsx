/*
 * Checks how tickets age: first the urgency rule by itself, then the clocks, cards and summary
 * that follow it over time. The board tests run on fake timers from a fixed moment, so ages are
 * exact and pass() is what moves them. The clock is shared between components, so each of these
 * tests takes down what it rendered.
 */
import '@/core/device/writeBehindStorage';
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { clockDebugState } from '@/domain/live/clock/sharedClock';
import { BoardSummary } from './BoardSummary';
import { TicketClock } from './TicketClock';
import { ticketUrgency } from './ticketUrgency';
import { useTicketUrgency } from './useTicketUrgency';

// The warning begins at 60 % of the alert: 360 of 600 seconds, or 36 of 60. Late begins exactly at
// the alert. Unusable values count as 10 minutes; the text '30' isn't converted, or else 360
// seconds would still be fresh, with the warning at 1080.
it.each([
  [5 * 60 + 59, 10, 'fresh'],
  [6 * 60, 10, 'warning'],
  [10 * 60 - 1, 10, 'warning'],
  [10 * 60, 10, 'late'],
  [36, 1, 'warning'],
  [6 * 60, undefined, 'warning'],
  [6 * 60, 0, 'warning'],
  [6 * 60, Number.NaN, 'warning'],
  [6 * 60, '30', 'warning'],
])('a ticket of %d seconds with an alert at %p minutes is %s', (seconds, alert, urgency) => {
  expect(ticketUrgency(seconds, alert)).toBe(urgency);
});

describe('on a board', () => {
  const NOW = Date.parse('2026-03-05T13:00:00Z');
  // Counted from NOW and not from the current fake time, so a ticket made after pass() is older by
  // the seconds passed.
  const ago = (seconds: number) => new Date(NOW - seconds * 1000).toISOString();
  const ticket = (seconds: number, statuses = ['PENDING']) => ({
    orderCreatedAt: ago(seconds),
    items: statuses.map((kdsStatus) => ({ kdsStatus })),
  });
  // Wrapped in act, so that the updates caused by the timers are drawn before the next
  // expectation.
  const pass = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));

  beforeEach(() => jest.useFakeTimers({ now: NOW }));
  afterEach(() => jest.useRealTimers());

  it('all clocks share one timer, and a card is drawn again only when its urgency changes', () => {
    const drawn: string[] = [];
    // Adds one entry per render, which makes the list a record of how often the card was drawn.
    const card = renderHook(() => drawn.push(useTicketUrgency(ago(357), 10)));
    const { rerender, unmount } = render(
      <>
        <TicketClock since={ago(357)} />
        <TicketClock since="ayer" />
      </>,
    );
    // 357 + 2 seconds is 5:59, one second short of the warning. The unreadable date "ayer" counts
    // as an age of 0.
    pass(2);
    expect(screen.getByLabelText('Hace 5:59')).toBeVisible();
    expect(screen.getByLabelText('Hace 0:00')).toBeVisible();
    // Two clocks and the card listen, yet there is one timer.
    expect(clockDebugState()).toEqual({ listeners: 3, running: true });
    pass(2);
    // At 361 seconds the card was drawn a second time. The ticks in between changed the clocks but
    // not the card.
    expect(drawn).toEqual(['fresh', 'warning']);

    card.unmount();
    // Takes the clocks away but keeps the renderer for the next steps. With the last listener gone
    // the timer has to stop.
    rerender(<View />);
    expect(clockDebugState()).toEqual({ listeners: 0, running: false });
    rerender(<TicketClock since={ago(0)} />);
    // 4 seconds had passed before and 70 follow, so the ticket is 74 seconds old. This also shows
    // that the timer starts again after a stop.
    pass(70);
    expect(screen.getByLabelText('Hace 1:14')).toBeVisible();
    // Kept by a device whose clock has begun years back since.
    rerender(<TicketClock since="2029-12-24T15:30:00Z" />);
    // A time far ahead of the clock shows as a date. The hour is left open because it depends on
    // the time zone of the machine.
    expect(screen.getByLabelText(/^24 dic, \d\d:30$/)).toBeVisible();
    unmount();
  });

  it('the summary counts what the kitchen still works on', () => {
    // The first is the oldest, but all of its lines are ready, so it isn't late. The second is 5
    // seconds short of the alert, and the third is late because one line is still pending.
    const orders = [ticket(900, ['READY']), ticket(595), ticket(700, ['READY', 'PENDING'])];
    const { rerender, unmount } = render(<BoardSummary orders={orders} alertAfter={10} />);
    expect(screen.getByText('3 comandas')).toBeVisible();
    expect(screen.getByText('1 por vencer')).toBeVisible();
    expect(screen.getByText('1 atrasadas')).toBeVisible();
    // 595 + 10 seconds is past 600, so the warning turns into a second late order without new
    // data.
    pass(10);
    expect(screen.queryByText(/por vencer/)).toBeNull();
    expect(screen.getByLabelText('3 comandas activas, 2 atrasadas')).toBeVisible();
    rerender(<BoardSummary orders={[ticket(0)]} alertAfter={10} />);
    expect(screen.getByText('1 comanda')).toBeVisible();
    expect(screen.getByText('Al día')).toBeVisible();
    rerender(<BoardSummary orders={[ticket(0)]} alertAfter={10} isOutdated />);
    expect(screen.queryByText('Al día')).toBeNull();
    // Unmounted while the fake timers are still in place, before afterEach brings back the real
    // ones.
    unmount();
  });
});
