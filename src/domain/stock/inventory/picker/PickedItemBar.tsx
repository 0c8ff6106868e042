/*
 * Shows a picked inventory item in the context bar, with its stock and the tone of its level.
 */
import { withUnit } from '@/core/text/quantity';
import { STOCK_TONE, stockHealth } from '../stockHealth';
import type { InventoryItem } from '../types';
import { PickedContextBar } from './PickedContextBar';

type PickedItemBarProps = { item: InventoryItem; onChange: () => void };

export function PickedItemBar({ item, onChange }: PickedItemBarProps) {
  const { level, badgeLabel } = stockHealth(item);
  // A stock of 3 with the reorder point 5 is low, so "Bajo stock" follows the amount.
  const stock = `${withUnit(item.quantityOnHand, item.unit)} en stock`;
  return (
    <PickedContextBar
      name={item.name}
      detail={badgeLabel ? `${stock} · ${badgeLabel}` : stock}
      tone={STOCK_TONE[level]}
      onChange={onChange}
    />
  );
}
