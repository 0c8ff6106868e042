/*
 * Shows what a till took by payment method, with the button that closes the till. While figures
 * load there is a skeleton, then either the rows with their total or a sentence saying why there
 * are none. The button's place depends on how long loading lasts: below the figures if they come
 * in time, above the heading if they don't, and once above it stays there.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useLasts } from '@/core/timing/useLasts';
import { CASH_IS_SECRET } from '@/domain/till/expectedCash';
import { TipsIncluded } from '@/domain/till/TipsIncluded';
import { Button, RowSeparator, SkeletonList, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { CollectedByMethod } from '../../components/CollectedByMethod';
import type { TillFigures } from '../useTillFigures';

type CollectedCardProps = Pick<TillFigures, 'collected' | 'canSeeCollected'> & {
  onCloseTill: () => void;
};

/** Whoever ends a shift doesn't wait for figures that the service is slow to add up. */
const PATIENCE_MS = 2500;

/** Stands joined under the till's own card. */
export function CollectedCard({ collected, canSeeCollected, onCloseTill }: CollectedCardProps) {
  const { items, total, isLoading } = collected;
  // Turns true when loading has gone on for PATIENCE_MS, so a quick answer never moves the button
  // to the top.
  const isSlow = useLasts(isLoading, PATIENCE_MS);
  // The button waits for the figures above it. Where it can't, it comes first: they would move it under the finger.
  const [isFirst, setFirst] = useState(false);
  // Setting its own state while rendering makes React render again at once, and !isFirst keeps
  // that from looping. Nothing sets it back, so the button keeps its place when isLoading turns
  // false.
  if (isLoading && isSlow && !isFirst) setFirst(true);
  // Used in two places that exclude each other. After 1000 ms of loading neither shows it; after
  // 3000 ms the top one does; had the answer come at 1000 ms, the bottom one would.
  const closeTill = <Button title="Cerrar caja" variant="danger" onPress={onCloseTill} />;
  return (
    <View style={styles.card}>
      {isFirst ? closeTill : null}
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
      {isLoading || isFirst ? null : closeTill}
    </View>
  );
}

type NothingToShowProps = Pick<TillFigures['collected'], 'isError' | 'isBlind'> &
  Pick<TillFigures, 'canSeeCollected'>;

/**
 * The first reason that holds wins: a missing permission hides an error, and an error goes before
 * a blind count. Only when none holds may it say that there were no payments.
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
    gap: space.md,
    padding: space.lg,
    borderBottomLeftRadius: 20,
    borderBottomRightRadius: 20,
    backgroundColor: colors.surface,
  },
  total: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: space.md },
  totalLabel: { fontWeight: font.weight.bold },
  amount: { fontWeight: font.weight.bold },
  warning: { color: colors.warning },
});
