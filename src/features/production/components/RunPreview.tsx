/*
 * Shows, before anything is booked, how much of each item a run would make and use, next to what
 * is in stock. Each line's item is read by its own query, and a placeholder stands in until it
 * arrives. The amounts are recomputed from the batches on each render, so they follow the typing.
 */
import { useQueries } from '@tanstack/react-query';
import Decimal from 'decimal.js';
import { StyleSheet, View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import { itemQuery } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { DetailCard, Skeleton, Text, TitledGroup, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { amountMoved } from '../amountMoved';
import type { ProductionRecipe, ProductionRecipeLine } from '../types';

type RunPreviewProps = { recipe: ProductionRecipe; batches: number };

/** Whoever types kilos where batches are meant sees ten times as much before it is booked. */
export function RunPreview({ recipe: { items }, batches }: RunPreviewProps) {
  // The results come in the order of the queries, so stock[index] belongs to items[index]. That is
  // why rowsOf walks the whole list and skips the other role: filtering first would shift the
  // indexes.
  const stock = useQueries({
    queries: items.map(({ inventoryItemId }) => itemQuery(inventoryItemId)),
  });
  // One item that could not be read at all takes the whole preview away, rather than leaving a
  // list with a gap.
  const hasFailed = stock.some(({ isLoadingError }) => isLoadingError);
  if (hasFailed) return null;
  const rowsOf = (role: ProductionRecipeLine['role']) =>
    items.flatMap((line, index) =>
      line.role === role
        ? [
            <MovedItem
              key={line.inventoryItemId}
              line={line}
              item={stock[index]?.data}
              batches={batches}
            />,
          ]
        : [],
    );
  return (
    <>
      <TitledGroup title="Se hace">
        <DetailCard>{rowsOf('OUTPUT')}</DetailCard>
      </TitledGroup>
      <TitledGroup title="Se usa">
        <DetailCard>{rowsOf('INPUT')}</DetailCard>
      </TitledGroup>
    </>
  );
}

type MovedItemProps = {
  line: ProductionRecipeLine;
  /** Missing while it is read. */
  item: InventoryItem | undefined;
  batches: number;
};

function MovedItem({ line, item, batches }: MovedItemProps) {
  // The button below stays where it is.
  if (!item) return <Skeleton height={ROW_HEIGHT} />;
  const { name, unit, quantityOnHand } = item;
  // Waste raises the amount by division: 0.75 per batch, 2 batches and a waste factor of 0.25 give
  // 1.5 / 0.75 = 2.
  const amount = amountMoved(line, batches);
  // Needing exactly what is there is not short, and outputs cannot be. The raw stock is compared,
  // so with -2 on hand a need of 1 is short, though the text says 0.
  const isShort = line.role === 'INPUT' && amount.greaterThan(quantityOnHand);
  // Below zero, somebody has sold or used what was never counted.
  const inStock = withUnit(Decimal.max(quantityOnHand, 0).toFixed(), unit);
  const color = isShort ? colors.warning : undefined;
  return (
    <View accessible style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={3}>{name}</Text>
        <Text variant="caption" tone="muted" style={{ color }}>
          {`${isShort ? 'No alcanza: hay' : 'Hay'} ${inStock}`}
        </Text>
      </View>
      <Text style={[styles.amount, tabularNums, color !== undefined && { color }]}>
        {withUnit(amount.toFixed(), unit)}
      </Text>
    </View>
  );
}

/**
 * Shared by the placeholder and the row's minimum height, so that a row with short texts does not
 * jump when its item arrives.
 */
const ROW_HEIGHT = 60;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: ROW_HEIGHT,
    paddingVertical: space.sm,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  amount: { fontWeight: font.weight.bold },
});
