/*
 * Checks the pure rules behind the home: greeting, card order, alerts, quick actions and first
 * steps. They take the time, permissions and summary as arguments, so plain values are enough and
 * nothing is rendered. NOW and inMinutes place reservations around a fixed noon, while ALL_CAPS
 * and NO_CAPS are the two extremes of what a person may do. Most expected lists are joined into
 * one text, which checks content and order together.
 */
import type { BranchSetupStatus } from '@/domain/branches/setup/branchSetupSteps';
import type { HomeSummary } from '@/domain/reports/homeSummaryQuery';
import { buildAttentionOrder, minutesToNextReservation } from './attentionOrder';
import { greet } from './greet';
import { hasAnyAlert } from './homeAlerts';
import { buildOnboardingSteps } from './onboardingSteps';
import { buildQuickActions } from './quickActions';
import type { HomeCaps } from './useHomeCaps';

/**
 * Without a zone the text is read as local time, so it is noon wherever the tests run.
 */
const NOW = new Date('2026-05-09T12:00:00').getTime();
const inMinutes = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

// The last minute before and the first minute of each change of greeting.
test.each([
  ['05:59', 'Buenas noches'],
  ['06:00', 'Buenos días'],
  ['11:59', 'Buenos días'],
  ['12:00', 'Buenas tardes'],
  ['19:59', 'Buenas tardes'],
  ['20:00', 'Buenas noches'],
])('at %s people hear %s', (time, greeting) => {
  const now = new Date(`2026-05-09T${time}:00`).getTime();
  expect(greet('Ana', now)).toBe(`${greeting}, Ana`);
  // Without a name there must be no comma left over.
  expect(greet('', now)).toBe(greeting);
});

const ALL_CAPS: HomeCaps = {
  canSales: true,
  canCash: true,
  canOrder: true,
  canOnline: true,
  canReservations: true,
  canReceive: true,
  canManageCatalog: true,
  canViewCatalog: true,
  canOpenShifts: true,
  canEditBranchSettings: true,
};
/**
 * Built from the keys above, so a new capability is switched off here without further work.
 */
const NO_CAPS = Object.fromEntries(Object.keys(ALL_CAPS).map((cap) => [cap, false])) as HomeCaps;

const OPEN_TILL = { expectedCash: '50000.00' };
/**
 * Negative minutes make a party that has already begun.
 */
const reservedIn = (...minutes: number[]) => ({
  reservationsToday: minutes.map((wait) => ({
    id: String(wait),
    startAt: inMinutes(wait),
    partySize: 2,
  })),
});

/**
 * The last entry is how many orders the screen's list has. It defaults to 0, which keeps the
 * online card out whatever the summary counts.
 */
type Case = [what: string, summary: HomeSummary, order: string, pending?: number];

test.each<Case>([
  // 115 each
  [
    'a closed till before refunds and missing cash that weigh the same',
    { alerts: { lastArqueoDifference: '-2500.00', recentRefundsCount: 1 } },
    'open-cash alerts',
  ],
  // 147, 115
  [
    'many orders that wait for long',
    { onlinePending: { count: 12, oldestAgeMinutes: 20 } },
    'online-pending open-cash',
    3,
  ],
  // 104, 115
  [
    'one order of 15 minutes',
    { onlinePending: { count: 1, oldestAgeMinutes: 15 } },
    'open-cash online-pending',
    1,
  ],
  // 119, 115: by the count of all, not of those on the screen
  [
    'five orders',
    { onlinePending: { count: 5, oldestAgeMinutes: 0 } },
    'online-pending open-cash',
    3,
  ],
  ['orders whose list is on its way', { cashSession: OPEN_TILL, onlinePending: { count: 5 } }, ''],
  // 100, 93
  [
    'guests in an hour',
    {
      cashSession: OPEN_TILL,
      alerts: { recentRefundsCount: 1, demandAlerts: 0 },
      ...reservedIn(60),
    },
    'reservations alerts',
  ],
  // 90, 85
  [
    'guests in two hours',
    { cashSession: OPEN_TILL, alerts: { recentRefundsCount: 1 }, ...reservedIn(120) },
    'alerts reservations',
  ],
  // 85, 70
  [
    'guests who are there',
    { cashSession: OPEN_TILL, alerts: { demandAlerts: 1 }, ...reservedIn(-5) },
    'alerts reservations',
  ],
  ['a balanced till', { cashSession: OPEN_TILL, alerts: { lastArqueoDifference: '0.00' } }, ''],
])('%s', (_what, data, order, pendingOnlineCount = 0) => {
  // The branch is open in each case, so a till without a session scores 90 + 25 = 115.
  const situation = { data, isOpenNow: true, pendingOnlineCount, now: NOW };
  expect(buildAttentionOrder({ ...situation, caps: ALL_CAPS }).join(' ')).toBe(order);
  // Without permissions only the alerts can remain, since they are the one card that asks for
  // none.
  const forEverybody = order.includes('alerts') ? ['alerts'] : [];
  expect(buildAttentionOrder({ ...situation, caps: NO_CAPS })).toEqual(forEverybody);
});

test('the next party is the first that has not begun', () => {
  const startAt = (minutes: number) => ({ startAt: inMinutes(minutes) });
  // 90 minutes is later than 30.4, the second party has begun and "pronto" is no date. What
  // remains is 30.4, rounded to 30.
  const parties = [startAt(90), startAt(-1), startAt(30.4), { startAt: 'pronto' }];
  expect(minutesToNextReservation(parties, NOW)).toBe(30);
  expect(minutesToNextReservation([startAt(-1)], NOW)).toBeNull();
});

// Zero, "0.00" and a missing value are all nothing to tell, while a negative amount counts.
test.each([
  [undefined, false],
  [{}, false],
  [{ lowStockCount: 0, lastArqueoDifference: '0.00' }, false],
  [{ lastArqueoDifference: '-0.50' }, true],
  [{ demandAlerts: 1 }, true],
])('%j needs attention: %s', (alerts, isAny) => expect(hasAnyAlert(alerts)).toBe(isAny));

test('everybody gets the ways to what they may do', () => {
  const actions = buildQuickActions(ALL_CAPS, { onlinePending: { count: 4 } });
  expect(actions.map(({ label }) => label).join(' ')).toBe(
    'Vender Pedidos Caja Mesas Recibir Reservas Catálogo',
  );
  // Only the online orders carry a badge; the other actions keep null even when a summary is
  // there.
  expect(actions.filter(({ badge }) => badge !== null)).toMatchObject([
    { key: 'online', badge: 4 },
  ]);
  // Without a summary the actions still appear, so they need not wait for the server.
  expect(buildQuickActions({ ...NO_CAPS, canViewCatalog: true })).toMatchObject([
    { key: 'catalog', badge: null },
  ]);
});

const unfinished: BranchSetupStatus = {
  branchId: 'center',
  branchName: 'Centro',
  setupCompletedAt: null,
  location: { hasAddress: true, hasOpeningHours: false },
  identity: { hasTicketHeader: false },
  tax: { hasDefaultRate: true },
  payments: { acceptedAtBranch: 1, onlineEnabled: 0 },
  online: { acceptsOrders: false },
  printing: { printerCount: 0 },
};
/**
 * Differs only by the completion date, which alone is enough to count as set up.
 */
const finished = { ...unfinished, setupCompletedAt: inMinutes(-60) };

// Categories and team never show up as done, so three of the five steps are the most that can be.
// In the last case a product count of 0 and a summary without a till leave those steps open too.
test.each([
  ['nothing known', undefined, null, undefined, ''],
  ['all done that can be told', { cashSession: OPEN_TILL }, 3, finished, 'setup catalog cash'],
  ['a set-up left half way', {}, 0, unfinished, ''],
])('of a new business, with %s', (_what, summary, products, setup, done) => {
  const steps = buildOnboardingSteps(summary, products, setup);
  expect(steps).toHaveLength(5);
  expect(steps.flatMap((step) => (step.done ? step.key : [])).join(' ')).toBe(done);
  // The link names the branch only when one is known; a bare "branchId=" must not appear.
  expect(steps[0]?.href).toBe(`/onboarding/branch-setup${setup ? '?branchId=center' : ''}`);
});
