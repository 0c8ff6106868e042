/*
 * Draws the upper card of the open till: its age, the cash expected in it, what went in and out,
 * the open orders, and the buttons to move cash or close. It keeps no state of its own: figures
 * come from the parent, and presses go back through onMoveCash and onCloseTill. Missing figures
 * show as a dash in the same place, so the buttons needn't wait for them. The age stands apart, as
 * it follows the shared clock instead of the figures.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import Clock from 'lucide-react-native/icons/clock';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Wallet from 'lucide-react-native/icons/wallet';
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { clockTime, subscribeToClock } from '@/domain/live/clock/sharedClock';
import type { CashMovementType, PosSession } from '@/domain/open-till/types';
import { Button, IconTile, Text, tabularNums, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { TillStat } from '../../components/TillStat';
import { tillAge } from '../tillAge';
import type { TillFigures } from '../useTillFigures';
import { QuickCashRow } from './QuickCashRow';

/**
 * OpenTill spreads more figures than these into the card; Pick names the ones it draws and ties
 * their types to TillFigures.
 */
type TillCardProps = Pick<TillFigures, 'cash' | 'expected' | 'openOrderCount'> & {
  session: PosSession;
  onMoveCash: (type: CashMovementType) => void;
  onCloseTill: () => void;
};

/** Nothing in it grows with an answer: people press its buttons while the service is still adding up. */
export function TillCard({
  session,
  cash,
  expected,
  openOrderCount,
  onMoveCash,
  onCloseTill,
}: TillCardProps) {
  const appColor = useAppColor();
  // On a low screen the expected cash and the stats stand side by side, half the width each, which
  // saves the height of one block.
  const { isLow } = useBreakpoint();
  // Only undefined gives a dash, which means that the figure isn't known. A 0 is a real amount and
  // is formatted like the others.
  const amount = (value: string | number | undefined) =>
    value === undefined ? '—' : formatCLP(value);
  // The bottom border is left out and only the top corners are round, so that the details card can
  // join below. The orders stat tells unknown from none: undefined reads as a dash and 0 as "0",
  // neither of which can be pressed, while 3 leads to the orders.
  return (
    <LinearGradient
      colors={[withAlpha(appColor, 0.2), withAlpha(appColor, 0.06)]}
      style={[styles.card, { borderColor: withAlpha(appColor, 0.25) }]}
    >
      <View style={styles.heading}>
        <IconTile icon={Wallet} tint={appColor} size={36} />
        <Text style={styles.title}>Caja actual</Text>
        <TillAge openedAt={session.openedAt} />
      </View>
      <View style={[styles.figures, isLow && styles.beside]}>
        <View style={[styles.expected, isLow && styles.half]}>
          <Text variant="caption" tone="muted">
            Efectivo esperado
          </Text>
          <FittingText variant="title" style={tabularNums}>
            {expected === null ? '—' : formatCLP(expected)}
          </FittingText>
        </View>
        <View style={[styles.stats, isLow && styles.half]}>
          <TillStat
            icon={ArrowDownLeft}
            label="Entradas"
            value={amount(cash?.cashIn)}
            color={colors.success}
          />
          <View style={styles.rule} />
          <TillStat
            icon={ArrowUpRight}
            label="Salidas"
            value={amount(cash?.cashOut)}
            color={colors.danger}
          />
          <View style={styles.rule} />
          <TillStat
            icon={ReceiptText}
            label="Órdenes"
            value={String(openOrderCount ?? '—')}
            color={appColor}
            onPress={openOrderCount ? () => router.navigate('/orders') : undefined}
          />
        </View>
      </View>
      <QuickCashRow onPress={onMoveCash} />
      <Button title="Cerrar caja" variant="danger" onPress={onCloseTill} />
    </LinearGradient>
  );
}

/**
 * A component of its own, so that a tick of the clock renders this label again and not the whole
 * card.
 */
function TillAge({ openedAt }: { openedAt: string }) {
  // The snapshot is the finished text, and React compares strings by value. A tick that leaves
  // "hace 2h 5m" as it was therefore renders nothing; returning a new object here would look like
  // a change each time.
  const age = useSyncExternalStore(subscribeToClock, () => tillAge(openedAt, clockTime()));
  return (
    <View style={styles.age}>
      <Clock size={12} color={colors.textMuted} />
      <Text variant="caption" tone="muted" style={styles.ageText}>
        {age}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: space.lg,
    padding: space.lg,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
  },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1, fontWeight: font.weight.bold },
  age: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  ageText: { fontSize: font.size.xs },
  figures: { gap: space.lg },
  // On a turned phone, the dock would cover the buttons below.
  beside: { flexDirection: 'row', alignItems: 'center' },
  half: { flex: 1 },
  expected: { gap: space.xs },
  stats: { flexDirection: 'row' },
  rule: { width: 1, marginVertical: space.sm, backgroundColor: colors.controlBorder },
});
