/*
 * Gives a table its label, color and icon, and the sentence that a screen reader says for it.
 * Orders to accept replace only the text, while color and icon still follow the status. An empty
 * toAccept would read "0 por aceptar", so it has to be absent instead.
 */
import Armchair from 'lucide-react-native/icons/armchair';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import EyeOff from 'lucide-react-native/icons/eye-off';
import Sparkles from 'lucide-react-native/icons/sparkles';
import Utensils from 'lucide-react-native/icons/utensils';
import { colors } from '@/ui/tokens';
import type { DiningTable } from './types';

export const TABLE_STATUS = {
  AVAILABLE: { label: 'Disponible', color: colors.success, icon: Armchair },
  OCCUPIED: { label: 'Ocupada', color: colors.warning, icon: Utensils },
  RESERVED: { label: 'Reservada', color: colors.info, icon: CalendarClock },
  CLEANING: { label: 'Limpieza', color: colors.textFaint, icon: Sparkles },
} as const;

const SWITCHED_OFF = { label: 'Inactiva', color: colors.textFaint, icon: EyeOff };

/** One where guests still sit goes on like any other. */
export const isSwitchedOff = ({ status, isActive }: DiningTable) =>
  isActive === false && status === 'AVAILABLE';

/**
 * The switched-off case goes first: such a table still has the status AVAILABLE and would
 * otherwise read "Disponible".
 */
export const tableLook = (table: DiningTable) =>
  isSwitchedOff(table) ? SWITCHED_OFF : TABLE_STATUS[table.status];

/** Guests who wait for an order come before all else. */
export const tableStatusText = (table: DiningTable) =>
  table.toAccept ? `${table.toAccept.length} por aceptar` : tableLook(table).label;

export function tableAccessibilityLabel(table: DiningTable) {
  // Parts that don't apply become false or undefined and are filtered out, so a table 7 with no
  // seats reads "Mesa 7, disponible".
  const { code, seats, joinedCodes } = table;
  return [
    `Mesa ${code}`,
    tableStatusText(table).toLowerCase(),
    seats > 0 && `${seats} ${seats === 1 ? 'persona' : 'personas'}`,
    joinedCodes && `unida con ${joinedCodes.join(' y ')}`,
  ]
    .filter(Boolean)
    .join(', ');
}
