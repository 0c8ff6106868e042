/*
 * Draws the lower card of the open till, in two parts: notes on the expected cash, and what was
 * collected by payment method. Both parts take their share of the same figures from OpenTill, and
 * nothing is fetched or stored in this code itself. Its height changes as answers and payments
 * come in, which is why it holds no buttons of its own to press and stands under the card that
 * does.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { ExpectedCashNotes } from '@/domain/till/ExpectedCashNotes';
import { CASH_IS_SECRET } from '@/domain/till/expectedCash';
import { TipsIncluded } from '@/domain/till/TipsIncluded';
import { RowSeparator, SkeletonList, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { CollectedByMethod } from '../../components/CollectedByMethod';
import type { TillFigures } from '../useTillFigures';

type TillDetailsCardProps = { session: PosSession; figures: TillFigures };

/** Joined under the till's own card, with all that comes late or grows while a shift goes on. */
export const TillDetailsCard = ({ session, figures }: TillDetailsCardProps) => (
  <View style={styles.card}>
    <ExpectedCash session={session} {...figures} />
    <Collected {...figures} />
  </View>
);

/**
 * unsentCash is only handed on to the notes, which need the session as well.
 */
type ExpectedCashProps = Pick<TillFigures, 'cash' | 'expected' | 'unsentCash' | 'collected'> &
  Pick<TillDetailsCardProps, 'session'>;

/**
 * Shows no sum under its heading, as TillCard has it. Here expected is only a switch: while it is
 * null, the notes are left out, since there is no sum for them to explain.
 */
function ExpectedCash({ session, cash, expected, unsentCash, collected }: ExpectedCashProps) {
  // Without cash the line reads "Fondo inicial —". The collected part is added only when its total
  // is known, so it never shows a dash of its own.
  const float = `Fondo inicial ${cash ? formatCLP(cash.openingFloat) : '—'}`;
  return (
    <View style={styles.expected}>
      <Text variant="label" tone="muted">
        Efectivo esperado
      </Text>
      <Text variant="caption" tone="muted">
        {collected.total === null ? float : `${float}  ·  Cobrado ${formatCLP(collected.total)}`}
      </Text>
      {expected === null ? null : <ExpectedCashNotes session={session} unsentCash={unsentCash} />}
    </View>
  );
}

type CollectedProps = Pick<TillFigures, 'collected' | 'canSeeCollected'>;

/**
 * Loading goes first, so rows that are there already give way to the skeleton. After that, rows
 * win over the reasons in NothingToShow, which means that an error is told only when there is
 * nothing to list.
 */
function Collected({ collected, canSeeCollected }: CollectedProps) {
  // total may be null even with rows to show; they still appear, with a dash as their sum.
  const { items, total, isLoading } = collected;
  return (
    <View style={styles.collected}>
      <Text variant="label" tone="muted">
        Cobrado por método
      </Text>
      {isLoading ? (
        <SkeletonList rows={2} />
      ) : items.length > 0 ? (
        <View>
          <CollectedByMethod items={items} />
          <RowSeparator inset={0} />
          <View style={styles.total}>
            <View>
              <Text style={styles.totalLabel}>Total cobrado</Text>
              <TipsIncluded />
            </View>
            <Text style={[styles.amount, tabularNums]}>
              {total === null ? '—' : formatCLP(total)}
            </Text>
          </View>
        </View>
      ) : (
        <NothingToShow {...collected} canSeeCollected={canSeeCollected} />
      )}
    </View>
  );
}

type NothingToShowProps = Pick<TillFigures['collected'], 'isError' | 'isBlind'> &
  Pick<TillFigures, 'canSeeCollected'>;

/**
 * The order matters: somebody without the permission reads that first, whatever else holds. The
 * last line claims that nothing was collected, so it must stay behind the checks for an error and
 * a blind count.
 */
function NothingToShow({ isError, isBlind, canSeeCollected }: NothingToShowProps) {
  if (!canSeeCollected) {
    return <Text tone="muted">Solo quien cierra la caja puede ver el detalle cobrado.</Text>;
  }
  if (isError) return <Text style={styles.warning}>No se pudo cargar el detalle cobrado.</Text>;
  if (isBlind) return <Text tone="muted">{CASH_IS_SECRET}</Text>;
  return <Text tone="muted">Todavía no hay cobros en este turno.</Text>;
}

const styles = StyleSheet.create({
  card: {
    gap: space.xl,
    padding: space.lg,
    borderBottomLeftRadius: 20,
    borderBottomRightRadius: 20,
    backgroundColor: colors.surface,
  },
  expected: { gap: space.xs },
  collected: { gap: space.md },
  total: { flexDirection: 'row', justifyContent: 'space-between', paddingTop: space.md },
  totalLabel: { fontWeight: font.weight.bold },
  amount: { fontWeight: font.weight.bold },
  warning: { color: colors.warning },
});
