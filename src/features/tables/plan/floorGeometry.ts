/** In floor units: one layout point at a zoom of 100 %. */
export type FloorPosition = { x: number; y: number };
export type FloorSize = { w: number; h: number };
type FloorBounds = { left: number; top: number; right: number; bottom: number };
/** Where the floor's corner lies in the view, and how large the floor is drawn. */
export type FloorCamera = { x: number; y: number; scale: number };

/** The room that one table takes. */
export const FLOOR_NODE = 120;
/** The floor goes on above and left of its first table, which the buttons would cover otherwise. */
export const FLOOR_EDGE = 60;
export const MIN_FLOOR_SCALE = 0.15;
export const MAX_FLOOR_SCALE = 2.5;
export const DOT_GAP = 24;
export const DOT_OFFSET = 2;

/** Left free around the tables, so that one can be dragged outwards. */
const MARGIN = 180;
const FIT_MARGIN = { w: 48, h: 96 };
/** Below it, a table's name and guests are too small for a glance. */
const READABLE_SCALE = 0.85;

export function floorBounds(positions: readonly FloorPosition[]): FloorBounds {
  const xs = positions.map(({ x }) => x);
  const ys = positions.map(({ y }) => y);
  return {
    left: xs.length ? Math.min(...xs) : 0,
    top: ys.length ? Math.min(...ys) : 0,
    right: Math.max(0, ...xs) + FLOOR_NODE,
    bottom: Math.max(0, ...ys) + FLOOR_NODE,
  };
}

export const worldAround = ({ right, bottom }: FloorBounds, view: FloorSize): FloorSize => ({
  w: Math.max(view.w, right + MARGIN),
  h: Math.max(view.h, bottom + MARGIN),
});

/** Keeps the floor's edges out of the view, and a floor that is smaller than the view in its middle. */
export function constrainFloorPan(
  pan: FloorPosition,
  scale: number,
  view: FloorSize,
  world: FloorSize,
): FloorPosition {
  'worklet';
  const along = (place: number, free: number) =>
    free >= 0 ? free / 2 : Math.min(0, Math.max(free, place));
  return { x: along(pan.x, view.w - world.w * scale), y: along(pan.y, view.h - world.h * scale) };
}

/** Shows all tables, never larger than they are. */
export function fitFloor(bounds: FloorBounds, view: FloorSize, world: FloorSize): FloorCamera {
  const { left, top, right, bottom } = bounds;
  const across = Math.max(1, view.w - FIT_MARGIN.w) / Math.max(1, right - left);
  const down = Math.max(1, view.h - FIT_MARGIN.h) / Math.max(1, bottom - top);
  const scale = Math.max(0.01, Math.min(1, across, down));
  const centered = {
    x: (view.w - (left + right) * scale) / 2,
    y: (view.h - (top + bottom) * scale) / 2,
  };
  return { scale, ...constrainFloorPan(centered, scale, view, world) };
}

/** What shows first: all tables, or the first of them at a size that can be read. */
export function openFloor(bounds: FloorBounds, view: FloorSize, world: FloorSize): FloorCamera {
  const fitted = fitFloor(bounds, view, world);
  if (fitted.scale >= READABLE_SCALE) return fitted;
  const corner = {
    x: FIT_MARGIN.w / 2 - bounds.left * READABLE_SCALE,
    y: FIT_MARGIN.h / 2 - bounds.top * READABLE_SCALE,
  };
  return { scale: READABLE_SCALE, ...constrainFloorPan(corner, READABLE_SCALE, view, world) };
}

/** The point of the floor under `focal` stays there. */
export function zoomFloor(
  pan: FloorPosition,
  oldScale: number,
  newScale: number,
  focal: FloorPosition,
  view: FloorSize,
  world: FloorSize,
): FloorPosition {
  'worklet';
  const ratio = newScale / oldScale;
  const zoomed = {
    x: focal.x - (focal.x - pan.x) * ratio,
    y: focal.y - (focal.y - pan.y) * ratio,
  };
  return constrainFloorPan(zoomed, newScale, view, world);
}

/**
 * Where a sheet of dots as large as the view has to lie to look like a part of the floor. Below 100 %
 * only every second, fourth … dot of the floor is shown: the sheet is never scaled down, so it covers
 * the view however far one zooms out.
 */
export function dotSheet({ x, y, scale }: FloorCamera): FloorCamera {
  'worklet';
  const sheetScale = scale * 2 ** Math.max(0, Math.ceil(-Math.log2(scale)));
  const gap = DOT_GAP * sheetScale;
  const along = (pan: number) => {
    const first = pan + DOT_OFFSET * (scale - sheetScale);
    return first - Math.ceil(first / gap) * gap;
  };
  return { x: along(x), y: along(y), scale: sheetScale };
}
