/*
 * Lists the active shifts with a name and an age in hours, and draws nothing when there are none.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { View } from 'react-native';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { ActiveStaffShift } from '@/domain/reports/homeSummaryQuery';
import { colors } from '@/ui/tokens';
import { CardLine } from './CardLine';
import { HomeCard } from './HomeCard';

type ActiveShiftsCardProps = { shifts: readonly ActiveStaffShift[]; onPress?: () => void };

/**
 * Limits the lines, not the number in the title: seven shifts read "Trabajando ahora (7)" above
 * four names.
 */
const SHOWN = 4;

/**
 * A stale shift gets the warning icon and colour by the spread. For the others false is spread,
 * which adds no props.
 */
export function ActiveShiftsCard({ shifts, onPress }: ActiveShiftsCardProps) {
  if (shifts.length === 0) return null;
  return (
    <HomeCard title={`Trabajando ahora (${shifts.length})`} onPress={onPress}>
      <View>
        {shifts.slice(0, SHOWN).map(({ id, userName, ageHours, isStale }) => (
          <CardLine
            key={id}
            label={userName}
            value={`${withDecimalComma(ageHours)}h`}
            {...(isStale && { icon: TriangleAlert, tone: colors.warning })}
          />
        ))}
      </View>
    </HomeCard>
  );
}
