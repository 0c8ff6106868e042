import { withDecimalComma } from '@/core/text/withDecimalComma';

/** "1 cajero", "2 cajeros" */
export const counted = (count: number, one: string, many: string) =>
  `${count} ${count === 1 ? one : many}`;

/** There may be nothing to divide by. */
export const percentText = (percent: string | number | null) =>
  percent === null ? '—' : `${withDecimalComma(percent)}%`;
