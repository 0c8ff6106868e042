export type LineGeometry = {
  /** "x,y" pairs, as a polyline takes them. */
  line: string;
  /** The same line closed along the bottom edge. */
  area: string;
  last: { x: number; y: number };
  min: number;
  max: number;
};

// `toFixed` alone would round a half down whenever its binary form lies below it.
const oneDecimal = (value: number) => (Math.round(value * 10) / 10).toFixed(1);

/** Lays a series out in a box, from its left edge to its right one. */
export function lineGeometry(
  values: readonly number[],
  width: number,
  height: number,
  pad = 3,
): LineGeometry {
  const min = Math.min(...values);
  const max = Math.max(...values);
  const range = max - min;
  const step = values.length > 1 ? width / (values.length - 1) : width;
  const points = values.map((value, index) => {
    const share = range === 0 ? 0.5 : (value - min) / range;
    return { x: index * step, y: height - pad - share * (height - 2 * pad) };
  });
  const line = points.map(({ x, y }) => `${oneDecimal(x)},${oneDecimal(y)}`).join(' ');
  return {
    line,
    area: `0,${height} ${line} ${width},${height}`,
    last: points.at(-1) ?? { x: 0, y: height / 2 },
    min,
    max,
  };
}
