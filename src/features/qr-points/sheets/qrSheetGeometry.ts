import type { QrSheetLayout } from './qrSheetLayout';

const PT_PER_MM = 72 / 25.4;
/** Pixels at 300 dpi, the unit of the drawing and of the picture that is shared. */
export const PX300_PER_MM = 300 / 25.4;

/** In millimetres. */
const PAGES = {
  A4: { width: 210, height: 297 },
  CARD_H: { width: 85, height: 55 },
  CARD_V: { width: 55, height: 85 },
  SQUARE: { width: 80, height: 80 },
} as const;

/** In print points. */
const TITLE_BAND = 26;
const HINT_BAND = 12;
const CELL_PADDING = 12;
const LOGO_BAND = 18;
const SMALLEST_QR = 36;

export type QrSheetGeometry = ReturnType<typeof sheetGeometry>;

export const effectiveColumns = ({ preset, columns }: QrSheetLayout) =>
  preset === 'A4' ? columns : 1;

/** Where everything on a page has its place, in any unit. */
export function sheetGeometry(layout: QrSheetLayout, unitsPerMm = PT_PER_MM) {
  const pt = unitsPerMm / PT_PER_MM;
  const isA4 = layout.preset === 'A4';
  const page = PAGES[layout.preset];
  const pageSize = { width: page.width * unitsPerMm, height: page.height * unitsPerMm };
  const margin = layout.marginMm * unitsPerMm;
  const header = isA4 && layout.title.trim() ? TITLE_BAND * pt : 0;
  const columns = effectiveColumns(layout);
  const cellW = (pageSize.width - 2 * margin) / columns;

  const nameBand = layout.showName ? layout.namePt + 5 : 0;
  const textBand = (nameBand + (layout.showHint ? HINT_BAND : 0) + CELL_PADDING) * pt;
  const logoBand = layout.logoDataUrl && layout.logoPlacement === 'ABOVE' ? LOGO_BAND * pt : 0;
  // A code that has a small page to itself may push its texts into the margin, and stays larger.
  const logoRoom = isA4 ? logoBand : Math.max(0, logoBand - margin / 2);

  const usableHeight = pageSize.height - 2 * margin - header;
  const roomInHeight = (isA4 ? usableHeight / 2 : usableHeight) - textBand - logoRoom;
  const qrSize = Math.max(SMALLEST_QR * pt, Math.min(cellW - CELL_PADDING * pt, roomInHeight));
  const cellH = qrSize + textBand + logoBand;
  const rows = isA4 ? Math.max(1, Math.floor(usableHeight / cellH)) : 1;
  return {
    pageSize,
    margin,
    header,
    columns,
    rows,
    perPage: columns * rows,
    cellW,
    cellH,
    logoBand,
    /** Of the light square with the code, its quiet zone included. */
    qrSize,
  };
}

export const mobileSheetGeometry = (layout: QrSheetLayout) => sheetGeometry(layout, PX300_PER_MM);

/** Where the cell of a page's item begins. A last row that is not full stands in the middle. */
export function cellOrigin(geometry: QrSheetGeometry, index: number, count: number) {
  const { columns, cellW, cellH, margin, header } = geometry;
  const row = Math.floor(index / columns);
  const inRow = Math.min(columns, count - row * columns);
  return {
    x: margin + ((columns - inRow) / 2 + (index % columns)) * cellW,
    y: margin + header + row * cellH,
  };
}

/** Of the code's side. A larger logo uses up the error correction, and a scratch would end the code. */
const LARGEST_LOGO = 0.32;

const LEAST_MM = 22;
const LEAST_MM_WITH_LOGO = 30;

/** How the codes are drawn, and what keeps phones from reading them. */
export function qrRenderPlan(
  { logoPlacement, logoDataUrl, logoScale }: QrSheetLayout,
  { qrSize }: Pick<QrSheetGeometry, 'qrSize'>,
  unitsPerMm = PT_PER_MM,
) {
  const printedMm = qrSize / unitsPerMm;
  if (logoPlacement === 'CENTER' && logoDataUrl) {
    return {
      level: 'H',
      /** With the light edge around it. */
      logoSide: qrSize * Math.min(logoScale, LARGEST_LOGO),
      warning: printedMm < LEAST_MM_WITH_LOGO ? 'too-small-with-logo' : null,
    } as const;
  }
  const warning = printedMm < LEAST_MM ? 'too-small' : null;
  return { level: 'M', logoSide: 0, warning } as const;
}
