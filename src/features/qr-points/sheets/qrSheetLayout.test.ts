/*
 * Checks how stored layouts are repaired, when colours are reported, and that the styles pass
 * those same colour checks. Expected layouts name just the fields that differ from the default, so
 * an empty object means that nothing of the stored value was used or changed anything.
 */
import {
  DEFAULT_LAYOUT,
  parseStoredLayout,
  type QrSheetLayout,
  qrContrastIssue,
  textContrastIssue,
} from './qrSheetLayout';
import { activeStyle, applyStyle, QR_STYLES } from './qrSheetStyles';

const logo = 'data:image/png;base64,iVBORw0K';

// Numbers out of range are clamped, while wrong types, NaN and unknown choices fall back to the
// default. Columns are rounded first: 2.5 becomes 3, and 9 becomes 6. The old cutMarks counts only
// without a valid frame, so an explicit 'NONE' wins over it.
test.each<[unknown, Partial<QrSheetLayout>]>([
  [null, {}],
  ['x', {}],
  [{ preset: 'A5', columns: '4', marginMm: Number.NaN, showName: 1, title: null }, {}],
  [
    { columns: 2.5, marginMm: 7.5, title: '', hintText: 'Hola' },
    { columns: 3, marginMm: 7.5, title: '', hintText: 'Hola' },
  ],
  [
    { columns: 9, marginMm: -3, namePt: 30 },
    { columns: 6, marginMm: 0, namePt: 24 },
  ],
  [
    { logoScale: 0.5, frameWidthMm: 0 },
    { logoScale: 0.35, frameWidthMm: 0.1 },
  ],
  [
    { logoDataUrl: logo, logoPlacement: 'CENTER' },
    { logoDataUrl: logo, logoPlacement: 'CENTER' },
  ],
  [{ logoDataUrl: 'https://boldo.cl/logo.png', logoPlacement: 'center' }, {}],
  [{ cutMarks: true }, { frame: 'DASHED' }],
  [{ cutMarks: true, frame: 'SOLID' }, { frame: 'SOLID' }],
  [{ cutMarks: true, frame: 'NONE' }, {}],
])('%j is read as the usual layout with %j', (stored, special) => {
  expect(parseStoredLayout(stored)).toEqual({ ...DEFAULT_LAYOUT, ...special });
});

// The two grays lie on either side of the 3:1 limit. Contrast is judged before direction, so white
// on #959595 is 'low-contrast' and not 'inverted'.
test.each([
  ['#000', 'ffffff', null],
  ['', '#FFFFFF', 'unreadable-colors'],
  ['negro', '#FFFFFF', 'unreadable-colors'],
  ['#949494', '#FFFFFF', null],
  ['#959595', '#FFFFFF', 'low-contrast'],
  ['#FFFFFF', '#000000', 'inverted'],
  ['#FFFFFF', '#959595', 'low-contrast'],
])('a code of %p on %p: %p', (qrDark, qrLight, issue) => {
  expect(qrContrastIssue({ ...DEFAULT_LAYOUT, qrDark, qrLight })).toBe(issue);
});

test('texts need more contrast than codes, where there are any', () => {
  // This gray is enough for a code at 3:1 but not for texts at 4.5:1, which #767676 just reaches.
  const gray = { ...DEFAULT_LAYOUT, foreground: '#949494' };
  expect(textContrastIssue(gray)).toBe('low-contrast');
  expect(textContrastIssue({ ...gray, foreground: '#767676' })).toBeNull();
  expect(textContrastIssue({ ...gray, foreground: '' })).toBe('low-contrast');
  expect(textContrastIssue({ ...gray, showName: false, showHint: false })).toBeNull();
});

test('every style can be read, and is known by its colours alone', () => {
  for (const { id } of QR_STYLES) {
    const layout = applyStyle(DEFAULT_LAYOUT, id);
    expect([qrContrastIssue(layout), textContrastIssue(layout)]).toEqual([null, null]);
    // No style has a radius of 7, and the background differs in case alone, so neither may affect
    // the match.
    const sameColors = { ...layout, tileRadiusMm: 7, background: layout.background.toLowerCase() };
    expect(activeStyle(sameColors)).toBe(id);
    expect(activeStyle({ ...layout, foreground: '#123456' })).toBeNull();
  }
});
