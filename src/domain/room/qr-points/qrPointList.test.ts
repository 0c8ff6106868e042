/*
 * Runs naming, sorting, filtering and counting over one small set of points, then checks how a
 * tag's mark is worded. The tag states come from a stub, so the list functions are tested without
 * real marks.
 */
import { type NfcTagState, nfcTagStatus } from './nfcTagStatus';
import {
  deployableQrPoints,
  filterQrPoints,
  type QrPointFilter,
  qrPointName,
  sortQrPoints,
  summarizeQrPoints,
} from './qrPointList';
import type { QrPoint } from './types';

/**
 * Leaves `tableHasQr` undefined unless a case sets it.
 */
const point = (id: string, mode: QrPoint['mode'], special: Partial<QrPoint> = {}): QrPoint => ({
  id,
  mode,
  tableId: null,
  tableCode: null,
  label: null,
  isActive: true,
  locationId: 'centre',
  ...special,
});
/**
 * The blank label, the padded texts and the table without a code are there to test the trimming
 * and the fallback names. 10 stands before 2 so that sorting has work to do.
 */
const points = [
  point('entrance', 'KIOSK', { label: ' ', isActive: false }),
  point('bar', 'KIOSK', { label: ' Barra ' }),
  point('ten', 'TABLE', { tableCode: '10', tableHasQr: false }),
  point('two', 'TABLE', { tableCode: ' 2 ', tableHasQr: true }),
  point('none', 'TABLE'),
];
/**
 * Only two points have a tag, one current and one stale; the others fall back to `NEVER`.
 */
const stateOf = ({ id }: QrPoint) =>
  (({ bar: 'CURRENT', two: 'STALE' }) as Record<string, NfcTagState>)[id] ?? 'NEVER';
const ids = (list: QrPoint[]) => list.map(({ id }) => id).join(' ');

test('points are named and sorted as people call them', () => {
  expect(sortQrPoints(points).map(qrPointName)).toEqual([
    'Mesa',
    'Mesa 2',
    'Mesa 10',
    'Barra',
    'Kiosco',
  ]);
});

test.each<[QrPointFilter, string]>([
  ['ALL', 'entrance bar ten two none'],
  ['TABLE', 'ten two none'],
  ['KIOSK', 'entrance bar'],
  ['PAUSED', 'entrance'],
  ['UNTAGGED', 'entrance ten two none'],
])('the filter %s shows: %s', (filter, expected) => {
  // Filtering keeps the order of the input. `two` counts as untagged because its tag is stale.
  expect(ids(filterQrPoints(points, filter, stateOf))).toBe(expected);
});

test('counts them, and prints only those that work', () => {
  expect(summarizeQrPoints(points, stateOf)).toEqual({
    total: 5,
    tables: 3,
    kiosks: 2,
    paused: 1,
    tagged: 1,
    stale: 1,
  });
  // `entrance` is paused and `ten` has no code. `none` stays, since only an explicit false
  // excludes a table.
  expect(ids(deployableQrPoints(points))).toBe('bar two none');
});

const HERE = 'https://cafe.kova.example/q/1';

test.each([
  [undefined, 'NEVER', 'Sin grabar', 'Todavía no'],
  [{ url: HERE, locked: false }, 'CURRENT', 'Grabado', 'cualquiera con un teléfono'],
  [{ url: HERE, locked: true }, 'CURRENT', 'Grabado y bloqueado', 'nadie puede reapuntarlo'],
  [
    { url: HERE, locked: false, hasPassword: true },
    'CURRENT',
    'Grabado y protegido',
    'contraseña de tu sucursal',
  ],
  [{ url: `${HERE}/`, locked: false }, 'STALE', 'Tag desactualizado', 'Volvé a grabarlo'],
  [
    { url: 'http://app.kova.example/q/1', locked: true },
    'STALE',
    'Tag desactualizado',
    'a app.kova.example y está bloqueado',
  ],
])('a tag marked %j is %s: %s', (mark, state, label, detail) => {
  // A stale tag is dead only when it is locked; a current one never is, even if locked.
  expect(nfcTagStatus(mark, HERE)).toEqual({
    state,
    label,
    detail: expect.stringContaining(detail),
    dead: state === 'STALE' && mark?.locked === true,
  });
});
