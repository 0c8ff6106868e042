import { contrastRatio, relativeLuminance } from '@/core/text/contrast';

type SheetPreset = 'A4' | 'CARD_H' | 'CARD_V' | 'SQUARE';

/** How the business prints its codes. Stored whole, with the settings of the business. */
export type QrSheetLayout = {
  preset: SheetPreset;
  /** Codes side by side on an A4 page. */
  columns: number;
  marginMm: number;
  background: string;
  /** Of all texts. */
  foreground: string;
  qrDark: string;
  qrLight: string;
  showName: boolean;
  showHint: boolean;
  hintText: string;
  /** Stands at the top of A4 pages. */
  title: string;
  logoDataUrl: string | null;
  tileRadiusMm: number;
  namePt: number;
  logoPlacement: 'ABOVE' | 'CENTER';
  /** Side of a logo in the middle, as a part of the code's. */
  logoScale: number;
  frame: 'NONE' | 'DASHED' | 'SOLID';
  frameColor: string;
  frameWidthMm: number;
};

export const MAX_COLUMNS = 6;

export const DEFAULT_LAYOUT: QrSheetLayout = {
  preset: 'A4',
  columns: 3,
  marginMm: 10,
  background: '#FFFFFF',
  foreground: '#111827',
  qrDark: '#000000',
  qrLight: '#FFFFFF',
  showName: true,
  showHint: true,
  hintText: 'Escaneá para ver el menú y pedir',
  title: 'Códigos QR para pedir',
  logoDataUrl: null,
  tileRadiusMm: 0,
  namePt: 11,
  logoPlacement: 'ABOVE',
  logoScale: 0.22,
  frame: 'NONE',
  frameColor: '#111827',
  frameWidthMm: 0.4,
};

const FIELDS = Object.keys(DEFAULT_LAYOUT) as (keyof QrSheetLayout)[];

const CHOICES: Readonly<Partial<Record<keyof QrSheetLayout, readonly unknown[]>>> = {
  preset: ['A4', 'CARD_H', 'CARD_V', 'SQUARE'],
  logoPlacement: ['ABOVE', 'CENTER'],
  frame: ['NONE', 'DASHED', 'SOLID'],
};

const LIMITS: Readonly<Partial<Record<keyof QrSheetLayout, readonly [number, number]>>> = {
  columns: [1, MAX_COLUMNS],
  marginMm: [0, 25],
  tileRadiusMm: [0, 10],
  namePt: [6, 24],
  logoScale: [0.12, 0.35],
  frameWidthMm: [0.1, 3],
};

/** Makes a whole layout of whatever is stored: a field that can't be used has its first value. */
export function parseStoredLayout(stored: unknown): QrSheetLayout {
  if (typeof stored !== 'object' || stored === null) return DEFAULT_LAYOUT;
  const record = stored as Readonly<Record<string, unknown>>;
  const layout = Object.fromEntries(
    FIELDS.map((field) => [field, readField(field, record[field])]),
  );
  // Older layouts only know whether there are lines to cut along.
  if (!CHOICES.frame?.includes(record.frame) && record.cutMarks === true) layout.frame = 'DASHED';
  return layout as QrSheetLayout;
}

function readField(field: keyof QrSheetLayout, value: unknown) {
  const usual = DEFAULT_LAYOUT[field];
  if (field === 'logoDataUrl') {
    return typeof value === 'string' && value.startsWith('data:image/') ? value : null;
  }
  if (CHOICES[field]) return CHOICES[field].includes(value) ? value : usual;
  if (typeof value !== typeof usual) return usual;
  const limits = LIMITS[field];
  if (typeof value !== 'number' || !limits) return value;
  if (!Number.isFinite(value)) return usual;
  const [least, most] = limits;
  return Math.min(most, Math.max(least, field === 'columns' ? Math.round(value) : value));
}

const HEX_DIGITS = /^#?([\da-f]{3}|[\da-f]{6})$/i;

/** People also write "f00" for "#FF0000". Null for what is no colour. */
function wholeHex(color: string): string | null {
  const digits = HEX_DIGITS.exec(color.trim())?.[1]?.toUpperCase();
  if (!digits) return null;
  return `#${digits.length === 3 ? digits.replace(/./g, '$&$&') : digits}`;
}

type ColorField = 'background' | 'foreground' | 'qrDark' | 'qrLight' | 'frameColor';

/** For the paper, where a colour that nobody can read would come out as black. */
export const inkOf = (layout: QrSheetLayout, field: ColorField): string =>
  wholeHex(layout[field]) ?? DEFAULT_LAYOUT[field];

const contrastOf = (colorA: string, colorB: string) =>
  contrastRatio(wholeHex(colorA) ?? '', wholeHex(colorB) ?? '');

const SCANNABLE = 3;
const READABLE = 4.5;

export function qrContrastIssue({ qrDark, qrLight }: QrSheetLayout) {
  const contrast = contrastOf(qrDark, qrLight);
  if (contrast === null) return 'unreadable-colors';
  if (contrast < SCANNABLE) return 'low-contrast';
  const [dark, light] = [qrDark, qrLight].map((color) => relativeLuminance(wholeHex(color) ?? ''));
  return Number(dark) > Number(light) ? 'inverted' : null;
}

export function textContrastIssue({ showName, showHint, foreground, background }: QrSheetLayout) {
  if (!showName && !showHint) return null;
  return (contrastOf(foreground, background) ?? 0) < READABLE ? 'low-contrast' : null;
}
