/*
 * Holds the ready-made looks, puts one onto a layout and finds out which one a layout wears. The
 * choice itself is not stored: it is derived again from the colours, so changing one colour by
 * hand is enough to leave a style.
 */
import type { QrSheetLayout } from './qrSheetLayout';

/**
 * Just what a style overwrites. Texts, logo, paper and frame kind stay with the layout.
 */
type StyleLook = Pick<
  QrSheetLayout,
  'background' | 'foreground' | 'qrDark' | 'qrLight' | 'frameColor' | 'tileRadiusMm'
>;

type QrStyle = { id: string; label: string; look: StyleLook };

/**
 * Colour sets must differ from one another, since the first match wins when a style is recognised.
 * The layout tests also hold every entry to the contrast limits.
 */
export const QR_STYLES: readonly QrStyle[] = [
  {
    id: 'CLASICO',
    label: 'Clásico',
    look: {
      background: '#FFFFFF',
      foreground: '#111827',
      qrDark: '#000000',
      qrLight: '#FFFFFF',
      frameColor: '#E5E7EB',
      tileRadiusMm: 0,
    },
  },
  {
    id: 'NOCHE',
    label: 'Noche',
    look: {
      background: '#101319',
      foreground: '#F5F5F4',
      qrDark: '#101319',
      qrLight: '#FFFFFF',
      frameColor: '#2A2F3A',
      tileRadiusMm: 3,
    },
  },
  {
    id: 'PAPEL',
    label: 'Papel',
    look: {
      background: '#FAF6EF',
      foreground: '#4A3B2C',
      qrDark: '#3F3227',
      qrLight: '#FFFDF9',
      frameColor: '#E4D9C7',
      tileRadiusMm: 2,
    },
  },
  {
    id: 'BOSQUE',
    label: 'Bosque',
    look: {
      background: '#EFF6F1',
      foreground: '#14532D',
      qrDark: '#14532D',
      qrLight: '#FFFFFF',
      frameColor: '#C9E2D3',
      tileRadiusMm: 3,
    },
  },
  {
    id: 'TERRACOTA',
    label: 'Terracota',
    look: {
      background: '#FDF2EC',
      foreground: '#7C2D12',
      qrDark: '#7C2D12',
      qrLight: '#FFFFFF',
      frameColor: '#F0D3C2',
      tileRadiusMm: 3,
    },
  },
];

/**
 * An unknown id finds no look, and spreading undefined adds nothing, so the result is a copy with
 * the same values.
 */
export const applyStyle = (layout: QrSheetLayout, id: string): QrSheetLayout => ({
  ...layout,
  ...QR_STYLES.find((style) => style.id === id)?.look,
});

/**
 * Leaves out tileRadiusMm, the one field of a look that doesn't identify it.
 */
const COLORS = ['background', 'foreground', 'qrDark', 'qrLight', 'frameColor'] as const;

/** Round corners are a matter of taste: other ones leave the style what it is. */
export function activeStyle(layout: QrSheetLayout): string | null {
  // Compares text apart from case, so "#fff" is not taken for "#FFFFFF".
  const hasItsColors = ({ look }: QrStyle) =>
    COLORS.every((color) => look[color].toUpperCase() === layout[color].toUpperCase());
  return QR_STYLES.find(hasItsColors)?.id ?? null;
}
