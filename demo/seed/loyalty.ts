/*
 * Sets up the restaurant's points program with two tiers, and three accounts that already hold
 * points. Each account gets one movement that explains its balance, so the history and the total
 * agree from the start.
 */
import { idOf } from '../engine/ids';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';

/** A regular customer with an account. */
export const SAMPLE_MEMBER = '+56987654321';

export function addLoyalty(state: State): void {
  put(state.loyaltyPrograms, {
    id: idOf('loyalty program'),
    tenantId: RESTAURANT,
    name: 'Puntos Boldo',
    type: 'POINTS',
    earnBasis: 'GROSS',
    isActive: true,
    pointsPerUnitSpent: 1,
    unitAmount: '1000.00',
    redemptionThreshold: 100,
    pointValueAmount: '10.00',
    pointsExpiryDays: null,
    cashbackPercent: null,
    dailyEarnPointCap: null,
    perOrderEarnPointCap: null,
    tiers: [
      { id: idOf('tier silver'), name: 'Plata', minPoints: 500, multiplier: '1.5' },
      { id: idOf('tier gold'), name: 'Oro', minPoints: 2000, multiplier: '2' },
    ],
    rules: [],
  });
  // Identifier, points to spend, and points gathered over time. The lifetime totals of 820, 40 and
  // 2410 fall between, below and above the tier limits of 500 and 2000. The second number is never
  // above the third, since spending lowers the balance but not the lifetime total.
  const accounts = [
    [SAMPLE_MEMBER, 350, 820],
    ['paula.tapia@correo.test', 40, 40],
    ['12.345.678-5', 1280, 2410],
  ] as const;
  for (const [identifier, points, lifetimePoints] of accounts) {
    const { id: accountId } = put(state.loyaltyAccounts, {
      id: idOf(`loyalty ${identifier}`),
      tenantId: RESTAURANT,
      identifier,
      customerId: null,
      points,
      lifetimePoints,
      cashbackBalance: '0.00',
    });
    // The single adjustment carries the whole balance: 350 points moved from nothing leave 350, so
    // points and balanceAfter are equal.
    put(state.loyaltyTransactions, {
      id: idOf(`loyalty movement ${identifier}`),
      tenantId: RESTAURANT,
      accountId,
      posOrderId: null,
      type: 'ADJUST',
      points,
      balanceAfter: points,
      createdAt: '2025-11-03T16:05:00.000Z',
    });
  }
}
