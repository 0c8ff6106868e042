import type { Decimal } from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { isByColleague } from './moveOnce';
import type { InventoryMovement } from './types';

/** A count as this device has booked it. */
export type BookedCount = {
  counted: string;
  /** What it took off the stock that had been read before, or added to it. */
  delta: string;
  /** The stock that its answer told of. */
  left: Decimal;
  /** What the device has put right since. */
  corrections: string[];
};

export type CountJudgement = {
  /** What is missing until the shelf holds what was counted, less what sold since. */
  due: Decimal;
  /** Somebody else saved a count after this one: it holds, and its device puts the shelf right. */
  isOvertaken: boolean;
  /** It was booked more than once: systems send a request again by themselves when its line breaks. */
  isRepeated: boolean;
};

/** Nobody counts a shelf twice in so short a time: what follows a count puts something right. */
const FOLLOW_UP_MS = 10_000;

/**
 * What two people who count one shelf at the same moment have made of it: each of them takes off what is
 * missing. The later count decides. Null where the movements, newest first, don't show this one.
 */
export function judgeCount(
  movements: readonly InventoryMovement[],
  { counted, delta, left, corrections }: BookedCount,
): CountJudgement | null {
  const answered = movements.findIndex(
    (row) =>
      isCount(row) &&
      changes(row, delta) &&
      left.equals(row.balanceAfter || Number.NaN) &&
      !isByColleague(row),
  );
  const own = movements[answered];
  const seen = toDecimal(counted).minus(delta);
  const start = movements.findIndex(
    (row, at) => at >= answered && seen.equals(toDecimal(row.balanceAfter || 0).minus(row.delta)),
  );
  if (!own || start < 0) return null;

  const isOwn = (row: InventoryMovement, at: number) =>
    row.createdByName === own.createdByName &&
    (at < answered
      ? corrections.some((correction) => changes(row, correction))
      : at <= start && changes(row, delta));
  const counts = movements.flatMap((row, at) =>
    isCount(row) ? [{ row, at, isOwn: isOwn(row, at) }] : [],
  );
  const first = Math.max(...counts.filter((one) => one.isOwn).map(({ at }) => at));
  const others = counts.filter((one) => !one.isOwn);
  const isFollowUp = ({ row, at }: (typeof others)[number]) =>
    others.some(
      (earlier) =>
        earlier.at > at &&
        earlier.row.createdByName === row.createdByName &&
        Date.parse(row.createdAt) - Date.parse(earlier.row.createdAt) < FOLLOW_UP_MS,
    );

  const rest = movements.slice(0, start + 1).filter((row) => !isCount(row));
  const expected = rest.reduce((stock, row) => stock.plus(row.delta), toDecimal(counted));
  return {
    due: expected.minus(movements[0]?.balanceAfter || 0),
    isOvertaken: others.some((one) => one.at < first && !isFollowUp(one)),
    isRepeated: first > answered,
  };
}

const isCount = ({ type }: InventoryMovement) => type === 'INITIAL_COUNT';

const changes = (row: InventoryMovement, delta: string) => toDecimal(row.delta).equals(delta);
