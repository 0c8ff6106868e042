/*
 * Translates a printer's cols to and from the choice of paper width: 32 is 58 mm, anything else
 * counts as 48, 80 mm.
 */
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';

type Cols = ThermalPrinter['cols'];

export const ROLL_WIDTHS = [
  { value: '32', label: '58 mm' },
  { value: '48', label: '80 mm' },
] as const;

export const rollValue = (cols: Cols) => (cols === 32 ? '32' : '48');

export const rollLabel = (cols: Cols) => (cols === 32 ? '58 mm' : '80 mm');

export const colsOf = (value: string): Cols => (value === '32' ? 32 : 48);
