/*
 * Runs computeLoyaltyRedeem along the edges of its limits, with a points program and a cashback
 * one against the same balance. Each row expects either an error text or a credit.
 */
import type { LoyaltyBalance } from '@/domain/guests/loyalty/types';
import { computeLoyaltyRedeem } from './computeLoyaltyRedeem';

const balance: LoyaltyBalance = { found: true, points: 1200, cashbackBalance: '5000.00' };
/**
 * At 10 pesos a point, 800 points reach the bill of 8000 before the 1200 points run out. Redeeming
 * all 1200 therefore needs maxCredit raised to 12000.
 */
const POINTS = { isCashback: false, maxCredit: 8000, pointValue: 10, threshold: 500 };
const CASHBACK = { isCashback: true, maxCredit: 3000, pointValue: 0, threshold: 0 };

// The rows with 1201 points and 5001 pesos break both limits and expect the balance's message,
// which fixes the order of the checks.
it.each([
  ['the fewest points', POINTS, '499', 'Mínimo 500 puntos para canjear.'],
  ['points for the whole bill', POINTS, '800', 8000],
  ['more points than the bill', POINTS, '801', 'El crédito supera el total a pagar.'],
  ['all points that there are', { ...POINTS, maxCredit: 12_000 }, '1200', 12_000],
  ['more points than there are', POINTS, '1201', 'Supera los puntos disponibles.'],
  ['whole points only', POINTS, '700.9', 7000],
  ['less than a point', { ...POINTS, threshold: 0 }, '0.9', 0],
  ['pesos for the whole bill', CASHBACK, '3000', 3000],
  ['more pesos than the bill', CASHBACK, '3001', 'Supera el total a pagar.'],
  ['all pesos that there are', { ...CASHBACK, maxCredit: 5000 }, '5000', 5000],
  ['more pesos than there are', CASHBACK, '5001', 'Supera el cashback disponible.'],
  ['nothing typed', CASHBACK, '', 0],
  ['no number', CASHBACK, 'mil', 0],
])('%s', (_case, rules, rawValue, expected) => {
  const { credit, intent, error } = computeLoyaltyRedeem({ balance, rawValue, ...rules });
  expect(error ?? credit).toBe(expected);
  expect(intent === null).toBe(credit === 0);
});
