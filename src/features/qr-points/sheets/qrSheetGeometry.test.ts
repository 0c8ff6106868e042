/*
 * Checks code sizes, cell positions and scan warnings for variations of the default layout. The
 * tables compute with one unit per millimetre, so results read as printed sizes, and the render
 * plan must get the same unit to judge them.
 */
import { cellOrigin, mobileSheetGeometry, qrRenderPlan, sheetGeometry } from './qrSheetGeometry';
import { DEFAULT_LAYOUT, type QrSheetLayout } from './qrSheetLayout';

const logoDataUrl = 'data:image/png;base64,iVBORw0K';
const above = { logoDataUrl } as const;
const centered = { logoDataUrl, logoPlacement: 'CENTER' } as const;

// Three columns on A4 give (210 - 20) / 3 = 63.3 mm a cell, less 4.2 mm of padding: 59.1. A card
// ignores its columns; CARD_H is bound by height, 55 - 20 - 14.1 mm for texts = 20.9, which is
// under the limit of 22.
test.each<[Partial<QrSheetLayout>, number, number, string | null]>([
  [{ columns: 1 }, 2, 119.8, null],
  [{ columns: 3 }, 9, 59.1, null],
  [{ columns: 6 }, 36, 27.4, null],
  [{ columns: 6, ...centered }, 36, 27.4, 'too-small-with-logo'],
  [{ preset: 'CARD_H', columns: 4 }, 1, 20.9, 'too-small'],
  [{ preset: 'CARD_H', marginMm: 0 }, 1, 40.9, null],
  [{ preset: 'CARD_V' }, 1, 30.8, null],
  [{ preset: 'SQUARE', marginMm: 25 }, 1, 15.9, 'too-small'],
])('%j puts %i codes of %d mm on a page', (special, perPage, side, warning) => {
  const layout = { ...DEFAULT_LAYOUT, ...special };
  const inMm = sheetGeometry(layout, 1);
  expect(inMm.perPage).toBe(perPage);
  expect(inMm.qrSize).toBeCloseTo(side, 1);
  expect(qrRenderPlan(layout, inMm, 1).warning).toBe(warning);
});

test('a last row that is not full stands in the middle', () => {
  const geometry = mobileSheetGeometry(DEFAULT_LAYOUT);
  const { margin, cellW, cellH, header } = geometry;
  // Index 4 of 5 falls in row 1, which holds two of three: (3 - 2) / 2 + 4 % 3 = 1.5 cells.
  const second = { x: margin + 1.5 * cellW, y: margin + header + cellH };
  expect(cellOrigin(geometry, 4, 5)).toEqual(second);
});

test.each<Partial<QrSheetLayout>>([
  { columns: 1 },
  { columns: 5 },
  { preset: 'CARD_H' },
  { preset: 'CARD_H', marginMm: 0 },
])('with a logo above the codes of %j, everything stays on the page', (special) => {
  const { pageSize, margin, header, rows, cellH, qrSize } = sheetGeometry(
    { ...DEFAULT_LAYOUT, ...special, ...above },
    1,
  );
  // With a 10 mm margin the card's cell is 40 mm high, 5 more than fit between the margins, so the
  // page's edge is the bound.
  expect(margin + header + rows * cellH).toBeLessThanOrEqual(pageSize.height);
  // Logo, code, name and hint, which ends 28 points below the code.
  expect(cellH - qrSize).toBeGreaterThan((18 + 4 + 28) * (25.4 / 72));
});
