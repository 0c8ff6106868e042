import { toDecimal } from '@/core/money/money';
import type { CrossCashierSettlementsReport } from '@/domain/reports/useCrossCashierSettlements';

type Settlement = CrossCashierSettlementsReport['rows'][number];

const MOST_PAIRS = 10;

/** "Ana → Luis": Luis charged what Ana had taken. */
export const pairText = ({
  takenCashierName,
  chargedCashierName,
}: Pick<Settlement, 'takenCashierName' | 'chargedCashierName'>) =>
  `${takenCashierName} → ${chargedCashierName}`;

/** Who charges most for whom. Of two alike, the one that comes first. */
export function busiestPairs(rows: readonly Settlement[]) {
  const totals = new Map<string, number>();
  for (const row of rows) {
    const pair = pairText(row);
    totals.set(
      pair,
      toDecimal(row.amount)
        .plus(totals.get(pair) ?? 0)
        .toNumber(),
    );
  }
  return [...totals]
    .map(([label, value]) => ({ label, value }))
    .sort((a, b) => b.value - a.value)
    .slice(0, MOST_PAIRS);
}
