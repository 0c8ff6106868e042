/*
 * Checks the sums behind the floor's camera: fitting, opening, panning, zooming and the sheet of
 * dots. The first tests derive bounds and world from table positions, while panning and zooming
 * use fixed sizes. The expected numbers rest on the margins and the node size in the geometry, and
 * change with them.
 */
import {
  constrainFloorPan,
  DOT_GAP,
  DOT_OFFSET,
  dotSheet,
  fitFloor,
  floorBounds,
  openFloor,
  worldAround,
  zoomFloor,
} from './floorGeometry';

/**
 * The third column ends at 6 + 236 + 120 = 362, so a view 360 wide gives a scale of (360 - 48) /
 * (362 - 6) = 0.876.
 */
const SIX_IN_ROWS = [0, 1, 2, 3, 4, 5].map((index) => ({
  x: (index % 3) * 118 + 6,
  y: Math.floor(index / 3) * 128 + 6,
}));
const FAR_APART = [
  { x: 0, y: 0 },
  { x: 9880, y: 380 },
];

test.each([
  ['none', [], { w: 168, h: 216 }, { w: 300, h: 300 }, { scale: 1, x: 0, y: 0 }],
  // The floor's left edge stays at the view's, and its height is centred.
  ['six', SIX_IN_ROWS, { w: 360, h: 500 }, { w: 542, h: 500 }, { scale: 0.876, x: 0, y: 30.9 }],
  ['few', SIX_IN_ROWS, { w: 1200, h: 800 }, { w: 1200, h: 800 }, { scale: 1, x: 0, y: 0 }],
  ['far', FAR_APART, { w: 548, h: 600 }, { w: 10180, h: 680 }, { scale: 0.05, x: 19.5, y: 283 }],
])('the view fits %s tables', (_, positions, view, world, expected) => {
  const bounds = floorBounds(positions);
  expect(worldAround(bounds, view)).toEqual(world);
  const camera = fitFloor(bounds, view, world);
  expect(camera.scale).toBeCloseTo(expected.scale, 3);
  expect(camera.x).toBeCloseTo(expected.x, 0);
  expect(camera.y).toBeCloseTo(expected.y, 0);
});

test('a floor that would be too small to read opens at its first table', () => {
  const positions = [
    { x: 60, y: 60 },
    { x: 1200, y: 700 },
  ];
  // Fitting would give 312 / 1260 = 0.25, below the readable 0.85, so the first table goes to the
  // margin instead: 24 - 60 × 0.85 = -27.
  const view = { w: 360, h: 500 };
  const bounds = floorBounds(positions);
  expect(openFloor(bounds, view, worldAround(bounds, view))).toEqual({
    scale: 0.85,
    x: -27,
    y: -3,
  });
});

const VIEW = { w: 400, h: 400 };
const WORLD = { w: 1000, h: 300 };

test('a pan ends at the edges of the floor, and a low floor stays in the middle', () => {
  // A width of 1000 in a view of 400 can move by 600 at most. A height of 300 leaves 100 free,
  // half of it above, whatever y was asked for.
  const ends = [-700, -300, 50].map((x) => constrainFloorPan({ x, y: 7 }, 1, VIEW, WORLD));
  expect(ends).toEqual([
    { x: -600, y: 50 },
    { x: -300, y: 50 },
    { x: 0, y: 50 },
  ]);
});

test('zooming keeps what lies under the fingers', () => {
  const before = { x: -300, y: -100 };
  const focal = { x: 120, y: 90 };
  const world = { w: 2000, h: 2000 };
  const after = zoomFloor(before, 1, 2, focal, VIEW, world);
  // Both sides are the floor point under the fingers, 420 across, while the pan goes from -300 to
  // -720.
  expect((focal.x - after.x) / 2).toBe(focal.x - before.x);
  expect((focal.y - after.y) / 2).toBe(focal.y - before.y);
});

test.each([
  { x: 0, y: 0, scale: 1 },
  { x: -731, y: -12.5, scale: 2.5 },
  { x: 14, y: -300, scale: 0.876 },
  { x: -5, y: 90, scale: 0.01 },
])('dots lie on the floor and fill the view at %j', (camera) => {
  const sheet = dotSheet(camera);
  expect(sheet.scale).toBeGreaterThanOrEqual(1);
  for (const axis of ['x', 'y'] as const) {
    expect(sheet[axis]).toBeLessThanOrEqual(0);
    // The sheet starts less than one gap before the view, which is what its extra gap makes up
    // for.
    expect(sheet[axis] + DOT_GAP * sheet.scale).toBeGreaterThan(0);
    // On the floor they stand at the offset plus whole gaps.
    const onFloor = (sheet[axis] + DOT_OFFSET * sheet.scale - camera[axis]) / camera.scale;
    const gaps = (onFloor - DOT_OFFSET) / DOT_GAP;
    expect(gaps).toBeCloseTo(Math.round(gaps), 6);
  }
});
