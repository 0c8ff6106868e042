/*
 * Checks the offline mark at the front of a dish's note: writing it, reading it back, taking it
 * off, and telling from it when the dish was ordered. The first two tables freeze the clock at the
 * arrival, since the age of the sale decides whether the mark names a day. The last writes its
 * notes by hand and needs no clock.
 */
import {
  offlineMarkOf,
  orderedAt,
  withOfflineMark,
  withoutOfflineMark,
  withSoldAt,
} from './offlineMark';
import type { PosOrderItem } from './types';

afterEach(() => jest.useRealTimers());

// The clocks go back from 24:00 to 23:00.
it.each([
  ['23:10-04:00', '23:14-04:00', '23:10-04:00'],
  ['23:10-03:00', '23:50-03:00', '23:10-03:00'],
  ['22:50-03:00', '23:20-04:00', '22:50-03:00'],
  // Nobody can tell which of both it was.
  ['23:10-03:00', '23:14-04:00', '23:10-04:00'],
])(
  'on a Saturday in April, what was sold at %s and arrives at %s counts from %s',
  (sold, arrival, since) => {
    const [soldAt, arrivedAt, from] = [sold, arrival, since].map((time) => `2027-04-03T${time}`);
    jest.useFakeTimers({ now: new Date(arrivedAt ?? '') });
    const mark = withOfflineMark(null, { soldAt: soldAt ?? '', isOnPaper: false });
    // The mark keeps only "23:10", which names two moments that night, 02:10Z and 03:10Z. The
    // later one counts unless it is after the arrival: arriving at 03:14Z gives 03:10Z, at 02:50Z
    // it gives 02:10Z.
    expect(orderedAt(mark, arrivedAt ?? '')).toBe(Date.parse(from ?? ''));
  },
);

it.each([
  ['19:30', '2026-12-25T19:02-03:00', true, 'sin sal, bien cocido', '19:02'],
  ['00:10', '2026-12-24T23:50-03:00', false, 'sin sal', '23:50'],
  // By a device that was started without network, and whose clock is ahead.
  ['23:50', '2026-12-26T00:20-03:00', false, null, '00:20'],
  ['19:30', '2026-12-24T23:50-03:00', true, null, '24 dic, 23:50'],
])(
  'what arrives at %s and was sold at %s, on paper: %s, reads as such beside the note %j',
  (arrival, at, isOnPaper, note, soldAt) => {
    const arrivedAt = `2026-12-25T${arrival}-03:00`;
    jest.useFakeTimers({ now: new Date(arrivedAt) });
    const marked = withOfflineMark(note, { soldAt: at, isOnPaper });
    const isLongAgo = soldAt.includes('dic');
    expect(offlineMarkOf(marked)).toEqual({
      // With the day, it is the device's own clock.
      soldAt: isLongAgo ? expect.stringMatching(/^2\d dic, \d\d:50$/) : soldAt,
      isOnPaper,
    });
    // A time alone goes to the day that brings it nearest to the arrival: 23:50 on the 25th is 23
    // h 40 min after 00:10, which rounds to one day back. A mark with a day doesn't match as a
    // time, so the arrival counts.
    expect(orderedAt(marked, arrivedAt)).toBe(Date.parse(isLongAgo ? arrivedAt : at));
    expect(withoutOfflineMark(marked)).toBe(note);
    expect(offlineMarkOf(note)).toBeNull();
  },
);

it.each([
  ['all of it was sold then', ['23:50', '23:50'], '1 ene, 00:30 · vendido 23:50'],
  ['a round came later', ['23:50', null], '1 ene, 00:30'],
  ['its rounds were sold one after the other', ['23:50', '23:55'], '1 ene, 00:30'],
  ['it has no dishes', [], '1 ene, 00:30'],
])('tells when an order was sold only where %s', (_case, times, text) => {
  // A null time leaves the note null, which counts as a second, different time beside 23:50.
  const items = times.map((time) => ({
    notes: time && `Vendido sin conexión: ${time}, ya salió en papel · sin sal`,
  }));
  expect(withSoldAt('1 ene, 00:30', { items: items as PosOrderItem[] })).toBe(text);
});
