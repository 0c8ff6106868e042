const WIDTH = 100;
const BOTTOM = 32;
const RISE = 29;

/** "x,y" pairs in a box 100 wide and 34 high. Values that never change lie at the bottom. */
export function sparklinePoints(values: readonly number[]): string {
  const min = Math.min(...values);
  const range = Math.max(...values) - min || 1;
  return values
    .map((value, index) => {
      const x = (index * WIDTH) / (values.length - 1);
      const y = BOTTOM - ((value - min) / range) * RISE;
      return `${x.toFixed(1)},${y.toFixed(1)}`;
    })
    .join(' ');
}
