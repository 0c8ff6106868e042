/*
 * Loads an item's movements once and shows them twice: as a trend line and as a list. The list
 * ends in a button that opens the history page with this item picked.
 */
import { router } from 'expo-router';
import History from 'lucide-react-native/icons/history';
import { useInventoryItemTransactions } from '@/domain/stock/inventory/inventoryQueries';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, FormSection } from '@/ui';
import { MovementList } from '../movements/MovementList';
import { StockTrend } from './StockTrend';

/** Where the stock of an item has been going lately. */
export function RecentMovements({ item, isInView }: { item: InventoryItem; isInView: boolean }) {
  const query = useInventoryItemTransactions(item.id, {}, isInView);
  // StockTrend gets an empty list until the data is there and then draws nothing, so the loading
  // state is left to MovementList. The tone comes from the current stock level, as in
  // StockHeroCard.
  return (
    <>
      <StockTrend
        movements={query.data?.items ?? []}
        unit={item.unit}
        tone={STOCK_TONE[stockHealth(item).level]}
      />
      <FormSection icon={History} title="Movimientos recientes">
        <MovementList
          query={query}
          unit={item.unit}
          skeletonRows={3}
          footer={
            <Button
              title="Ver todo el historial"
              variant="ghost"
              onPress={() =>
                router.push({ pathname: '/inventory/movements', params: { item: item.id } })
              }
            />
          }
        />
      </FormSection>
    </>
  );
}
