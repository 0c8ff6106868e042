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

export function tableAccessibilityLabel({ code, status, seats }: DiningTable) {
  const name = `Mesa ${code}, ${TABLE_STATUS[status].label.toLowerCase()}`;
  if (seats <= 0) return name;
  return `${name}, ${seats} ${seats === 1 ? 'persona' : 'personas'}`;
}
