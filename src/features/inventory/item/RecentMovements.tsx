import { router } from 'expo-router';
import History from 'lucide-react-native/icons/history';
import { useInventoryItemTransactions } from '@/domain/stock/inventory/inventoryQueries';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, FormSection, StateView } from '@/ui';
import { MovementList } from '../movements/MovementList';
import { StockTrend } from './StockTrend';

/** Where the stock of an item has been going lately. */
export function RecentMovements({ item }: { item: InventoryItem }) {
  const query = useInventoryItemTransactions(item.id);
  const movements = query.data?.items ?? [];
  return (
    <>
      <StockTrend
        movements={movements}
        unit={item.unit}
        tone={STOCK_TONE[stockHealth(item).level]}
      />
      <FormSection icon={History} title="Movimientos recientes">
        <StateView
          loading={query.isLoading}
          skeletonRows={3}
          error={query.isLoadingError}
          errorLabel="No se pudieron cargar los movimientos."
          onRetry={() => void query.refetch()}
          empty={movements.length === 0}
          emptyLabel="Sin movimientos registrados."
          emptyIcon={History}
        >
          <MovementList movements={movements} unit={item.unit} />
          <Button
            title="Ver todo el historial"
            variant="ghost"
            onPress={() =>
              router.push({ pathname: '/inventory/movements', params: { item: item.id } })
            }
          />
        </StateView>
      </FormSection>
    </>
  );
}
