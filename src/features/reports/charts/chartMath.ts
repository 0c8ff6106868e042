export type ChartDatum = {
  label: string;
  value: number;
  /** "#RRGGBB"; the chart gives it one otherwise. */
  color?: string;
};

export type BarRow = {
  label: string;
  value: number;
  color: string;
  /** The bar's part of its track, in per cent. */
  pct: number;
  /** The first one stands out. */
  leader: boolean;
};

export type DonutSegment = {
  label: string;
  value: number;
  color: string;
  /** Its part of the total in per cent, with one decimal. */
  pct: number;
  /** How long its arc is, and how much of the circle lies before it. */
  len: number;
  offset: number;
};

/** `dow` is 0 on Sundays. */
export type HeatmapDatum = { dow: number; hour: number; value: number };

/** A bar this long shows that there is an entry, even of nothing. */
const SHORTEST_BAR = 2;

/** The colours of all series after the first. */
export const SERIES_TONES = [
  '#38BDF8',
  '#F59E0B',
  '#A78BFA',
  '#2DD4BF',
  '#F472B6',
  '#60A5FA',
  '#C4B5FD',
] as const;

export const seriesColor = (accent: string, index: number): string =>
  index === 0 ? accent : (SERIES_TONES[(index - 1) % SERIES_TONES.length] ?? accent);

/** In the order of the data, which comes ranked. Less than nothing is as long as so much more. */
export function barRows(data: readonly ChartDatum[], fallbackColor: string): BarRow[] {
  const longest = Math.max(1, ...data.map(({ value }) => Math.abs(value)));
  return data.map(({ label, value, color = fallbackColor }, index) => ({
    label,
    value,
    color,
    pct: Math.max(SHORTEST_BAR, (Math.abs(value) / longest) * 100),
    leader: index === 0,
  }));
}

/** Values below 0 have no part of the ring. */
export function donutSegments(
  data: readonly ChartDatum[],
  accent: string,
  circumference: number,
  gap = 0,
): { segments: DonutSegment[]; total: number } {
  const total = data.reduce((sum, { value }) => sum + Math.max(0, value), 0);
  const ownGap = data.length > 1 ? gap : 0;
  let offset = 0;
  const segments = data.map(({ label, value, color }, index) => {
    const share = Math.max(0, value) / (total || 1);
    const arc = share * circumference;
    const segment: DonutSegment = {
      label,
      value,
      color: color ?? seriesColor(accent, index),
      pct: Math.round(share * 1000) / 10,
      len: Math.max(0, arc - ownGap),
      offset,
    };
    offset += arc;
    return segment;
  });
  return { segments, total };
}

/** The busiest slot; the earlier one of two that are alike, and none where nothing happened. */
export const heatmapPeak = (data: readonly HeatmapDatum[]) =>
  data.reduce<HeatmapDatum | undefined>(
    (peak, datum) => (datum.value > (peak?.value ?? 0) ? datum : peak),
    undefined,
  );

/**
 * The first of so many hours in a row in which most happened; the latest such hour, so that no empty ones
 * come before. A late guest who pays after midnight doesn't hide the lunch.
 */
export function liveliestStart(data: readonly HeatmapDatum[], hours: number): number {
  const sumFrom = (first: number) =>
    data.reduce(
      (sum, { hour, value }) => (hour >= first && hour < first + hours ? sum + value : sum),
      0,
    );
  let start = 0;
  for (let first = 1; first <= 24 - hours; first += 1) {
    if (sumFrom(first) >= sumFrom(start)) start = first;
  }
  return sumFrom(start) > 0 ? start : 0;
}
