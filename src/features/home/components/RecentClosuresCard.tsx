/*
 * Lists the latest till closures, each with its date and how the cash came out. Sessions that
 * aren't closed are dropped first, then the list is cut, and outcomeOf turns each difference into
 * a text and a colour for CardLine.
 */
import Landmark from 'lucide-react-native/icons/landmark';
import { View } from 'react-native';
import { formatInventoryDate } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import type { TillClosure } from '@/domain/reports/homeSummaryQuery';
import { colors } from '@/ui/tokens';
import { CardLine } from './CardLine';
import { HomeCard } from './HomeCard';

type RecentClosuresCardProps = {
  closures: readonly TillClosure[];
  /** By whose clocks they are dated. */
  timeZone: string;
  /** Those that balance only on the word of whoever closed them. */
  uncheckedIds?: readonly string[];
  onPress?: () => void;
};

const SHOWN = 3;

export function RecentClosuresCard({
  closures,
  timeZone,
  uncheckedIds = [],
  onPress,
}: RecentClosuresCardProps) {
  // Filtered before the cut to SHOWN, so an open session doesn't take up a row. The order stays as
  // handed over.
  const closed = closures.filter(({ closedAt }) => closedAt);
  if (closed.length === 0) return null;
  return (
    <HomeCard title="Últimos cierres" icon={Landmark} onPress={onPress}>
      <View>
        {closed.slice(0, SHOWN).map(({ id, closedAt, difference }) => (
          <CardLine
            key={id}
            label={formatInventoryDate(closedAt ?? '', { zone: timeZone })}
            {...outcomeOf(difference, uncheckedIds.includes(id))}
          />
        ))}
      </View>
    </HomeCard>
  );
}

function outcomeOf(difference: TillClosure['difference'], isUnchecked: boolean) {
  // No difference recorded: this says that the till was closed, not that it balanced.
  if (difference === null || difference === undefined) {
    return { value: 'Cerrada', tone: colors.textMuted };
  }
  const amount = Number(difference);
  // Being unchecked matters here alone; a till that is short or over says so either way.
  if (!Number.isFinite(amount) || amount === 0) {
    return isUnchecked
      ? { value: 'Sin comprobar', tone: colors.warning }
      : { value: 'Cuadró', tone: colors.success };
  }
  // The sign goes into the word: -1500 becomes 'Faltó' with the amount 1500.
  return amount < 0
    ? { value: `Faltó ${formatCLP(-amount)}`, tone: colors.danger }
    : { value: `Sobró ${formatCLP(amount)}`, tone: colors.warning };
}
