/*
 * Gives the table statuses their words and colours, and builds the text that names a table to a
 * screen reader.
 */
import { colors } from '@/ui/tokens';
import type { DiningTable } from './types';

export const TABLE_STATUS = {
  AVAILABLE: { label: 'Disponible', color: colors.success },
  OCCUPIED: { label: 'Ocupada', color: colors.warning },
  RESERVED: { label: 'Reservada', color: colors.info },
  CLEANING: { label: 'Limpieza', color: colors.textFaint },
} as const;

export function tableAccessibilityLabel({ code, status, seats }: DiningTable) {
  const name = `Mesa ${code}, ${TABLE_STATUS[status].label.toLowerCase()}`;
  // Without seats the text ends at the status; with one it ends in '1 persona'.
  if (seats <= 0) return name;
  return `${name}, ${seats} ${seats === 1 ? 'persona' : 'personas'}`;
}
