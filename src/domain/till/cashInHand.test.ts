import '@/core/device/writeBehindStorage';
import { latestTrips } from './cashInHand';

const trip = (tillId: string, assignedAt: string, cash: number) => ({
  ...{ tillId, assignedAt, cash },
  ...{ orderId: assignedAt, courierId: 'pedro' },
});
const TRIPS = [
  trip('ana', '19:00', 8000),
  trip('bruno', '20:00', 12_000),
  trip('ana', '21:00', 500),
];

/** With two tills at work, the cash of one may be settled while that of the other isn't. */
test.each([
  [0, ''],
  [500, 'ana 500'],
  [12_500, 'ana 500, bruno 12000'],
  [14_500, 'ana 500, bruno 12000, ana 2000'],
  [99_000, 'ana 500, bruno 12000, ana 8000'],
])('a courier with $%i has that of: %s', (cash, expected) => {
  const found = latestTrips(TRIPS, cash).map((one) => `${one.tillId} ${one.cash}`);
  expect(found.join(', ')).toBe(expected);
});
