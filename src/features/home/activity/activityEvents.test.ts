/*
 * Checks how orders, closings, reservations and shifts become one list, by the title, subtitle and
 * amount of each event.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import { buildActivity } from './activityEvents';

const MORNING = '2026-05-09T13:00:00.000Z';
/**
 * Twelve hours after MORNING. One reservation has this time, and it must come first.
 */
const NIGHT = '2026-05-10T01:00:00.000Z';

/**
 * Fills in a few fields and casts the rest away. The orders share one id, whose first six
 * characters make "Pedido #0a1b2c" where name and short code are missing.
 */
const order = (fields: Partial<OnlineOrder>) =>
  ({ id: '0a1b2c3d-4e5f', createdAt: MORNING, total: '7900.00', ...fields }) as OnlineOrder;

test('the day stands in one list, what is still to come first', () => {
  const events = buildActivity(
    [order({ customerName: 'Ana' }), order({ shortCode: 'K7' }), order({})],
    {
      recentClosures: [
        { id: 'a', closedAt: MORNING, difference: '0.00' },
        { id: 'b', closedAt: MORNING, difference: null },
        { id: 'c', closedAt: null },
        { id: 'd', closedAt: MORNING, difference: '0.00' },
      ],
      reservationsToday: [
        { id: 'a', startAt: NIGHT, customerName: null, partySize: 1 },
        { id: 'b', startAt: MORNING, customerName: 'Familia Soto', partySize: 6 },
      ],
      activeShifts: [
        { id: 'a', userName: 'Eva', clockedInAt: MORNING, ageHours: 1, isStale: false },
      ],
    },
    ['d'],
  );
  // All events but the first have the same time, so this also proves that ties keep the order of
  // the sources. Closing c has no closing time and is left out; a and d differ only in that d is
  // unchecked.
  expect(events.map(({ title, subtitle, amount }) => [title, subtitle, amount])).toEqual([
    ['Reserva', '1 persona', undefined],
    ['Ana', 'Pedido online', '$7.900'],
    ['Pedido #K7', 'Pedido online', '$7.900'],
    ['Pedido #0a1b2c', 'Pedido online', '$7.900'],
    ['Cierre de caja', 'Diferencia $0', undefined],
    ['Cierre de caja', 'Sin diferencia', undefined],
    ['Cierre de caja', 'Diferencia $0, sin comprobar', undefined],
    ['Familia Soto', '6 personas', undefined],
    ['Eva entró a trabajar', undefined, undefined],
  ]);
  expect(buildActivity([])).toEqual([]);
});
