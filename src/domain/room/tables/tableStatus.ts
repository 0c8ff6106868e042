import Armchair from 'lucide-react-native/icons/armchair';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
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

/** Guests who wait for an order come before all else. */
export const tableStatusText = ({ status, toAccept }: DiningTable) =>
  toAccept ? `${toAccept.length} por aceptar` : TABLE_STATUS[status].label;

export function tableAccessibilityLabel(table: DiningTable) {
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
