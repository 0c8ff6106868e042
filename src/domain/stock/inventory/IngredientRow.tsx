/*
 * Makes a pressable row of an inventory item, drawn by `StockRowFace`, with name, stock and any
 * badge joined in one label for screen readers.
 */
import { router } from 'expo-router';
import { memo } from 'react';
import { withUnit } from '@/core/text/quantity';
import { PressableScale } from '@/ui';
import { StockRowFace } from './StockRowFace';
import { stockHealth } from './stockHealth';
import type { InventoryItem } from './types';

type IngredientRowProps = {
  item: InventoryItem;
  /** Without it the row leads to the item. */
  onPress?: () => void;
  onLongPress?: () => void;
};

const LONG_PRESS_MS = 300;

/** One inventory item with its stock. */
export const IngredientRow = memo(function IngredientRow({
  item,
  onPress = () => router.push(`/inventory/${item.id}`),
  onLongPress,
}: IngredientRowProps) {
  const { name, unit, sku } = item;
  // Needed here just for the spoken label; the face works out the same health again from the
  // spread item.
  const { badgeLabel } = stockHealth(item);
  // The same text that the face shows when there is a unit.
  const stock = withUnit(item.quantityOnHand, unit);
  return (
    <PressableScale
      role="button"
      aria-label={`${name}, ${stock}${badgeLabel ? `, ${badgeLabel}` : ''}`}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
    >
      <StockRowFace {...item} detail={sku ? `${sku} · ${unit}` : unit} />
    </PressableScale>
  );
});
