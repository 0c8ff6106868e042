import { withDecimalComma } from '@/core/text/withDecimalComma';

/** The size of a change without its sign, as "12,5%"; what is no number comes back as it is. */
export function formatDeltaPct(delta: number | string) {
  const change = Number(delta);
  if (!Number.isFinite(change)) return String(delta);
  const rounded = Math.round(Math.abs(change) * 10) / 10;
  return `${withDecimalComma(rounded)}%`;
}
