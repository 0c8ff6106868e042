/*
 * Shows the stock that a business keeps in common as one searchable list, with its totals, a
 * low-stock filter and the ways to create, scan or adjust items. Search text, filter, rows and
 * totals come from one page-state hook, while the component itself keeps only whether the camera
 * is open and which item is being adjusted. Typed text and scanned codes end in the same search.
 * The filter changes rows, empty texts and the restock button together.
 */
import { router } from 'expo-router';
import Package from 'lucide-react-native/icons/package';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { IngredientRow } from '@/domain/stock/inventory/IngredientRow';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { ListPage } from '@/shell/pages/ListPage';
import { Button, HeaderAction, ScanCameraSheet, Skeleton } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { radius } from '@/ui/tokens';
import { AdjustStockSheet } from '../adjust/AdjustStockSheet';
import { StockSummaryCards } from './StockSummaryCards';
import { useInventoryItemsPageState } from './useInventoryItemsPageState';

/** The one stock of a business, whatever branch sells it. */
export function CentralizedStock() {
  const { query, items, totals, summary, search, setSearch, isOnlyLow, toggleLow } =
    useInventoryItemsPageState();
  // A missing right takes its way in off the page instead of greying it out: no create entry, no
  // long press on a row, no restock button. The last also needs the low filter to be on.
  const mayCreate = useCan(PERMISSIONS.INVENTORY_ITEM_MANAGE);
  const mayAdjust = useCan(PERMISSIONS.INVENTORY_ADJUST);
  const mayOrder = useCan(PERMISSIONS.PURCHASE_ORDER_MANAGE);
  const [isScanning, setScanning] = useState(false);
  // Holds the pressed row itself and not its id, so the sheet stays open when a new search or
  // reading drops that row from the list.
  const [adjusted, setAdjusted] = useState<InventoryItem | null>(null);
  // The scroll reset key joins filter and search: "true har" and "false har" differ, so a change
  // of either one gives a new key.
  return (
    <ListPage
      title="Stock actual"
      summary={summary}
      actions={
        <HeaderAction
          icon={ScanBarcode}
          label="Escanear código del ítem"
          onPress={() => setScanning(true)}
        />
      }
      create={
        mayCreate && {
          label: 'Nuevo ingrediente',
          emptyLabel: isOnlyLow ? undefined : 'Crear ingrediente',
          onPress: () => router.push('/inventory/new'),
        }
      }
      query={query}
      rows={items}
      renderRow={(item) => (
        // The rest of the stock may come in between.
        <SettlingRows order={items.length}>
          <IngredientRow
            item={item}
            onLongPress={mayAdjust ? () => setAdjusted(item) : undefined}
          />
        </SettlingRows>
      )}
      intro={
        totals ? (
          <StockSummaryCards
            count={totals.totalItems}
            countLabel="Ingredientes"
            belowReorderCount={totals.belowReorderCount}
            inventoryValue={totals.inventoryValue}
            isOnlyLow={isOnlyLow}
            onToggleLow={toggleLow}
          />
        ) : query.isPending ? (
          <Skeleton height={60} radius={radius.lg} />
        ) : null
      }
      search={{
        label: 'Buscar por nombre o SKU',
        text: search,
        onChange: setSearch,
        emptyLabel: isOnlyLow ? NOTHING_LOW : 'Ningún ítem coincide con esa búsqueda.',
      }}
      filters={
        isOnlyLow && mayOrder ? (
          <Button
            title="Generar reposición"
            variant="secondary"
            onPress={() => router.push('/inventory/restock')}
          />
        ) : null
      }
      scrollResetKey={`${isOnlyLow} ${search}`}
      errorLabel="No se pudieron cargar los ítems de inventario."
      emptyLabel={isOnlyLow ? NOTHING_LOW : 'Todavía no hay ingredientes cargados.'}
      emptyIcon={Package}
    >
      <ScanCameraSheet
        visible={isScanning}
        onClose={() => setScanning(false)}
        onScan={async (code) => {
          // The code replaces whatever was typed and waits for the same 300 ms pause. The low
          // filter stays as it was, so a scanned item with enough stock isn't listed while that is
          // on.
          setSearch(code);
          // The answer is true for any code, known or not: whether something matches shows in the
          // list.
          return true;
        }}
      />
      {adjusted ? <AdjustStockSheet item={adjusted} onClose={() => setAdjusted(null)} /> : null}
    </ListPage>
  );
}

const NOTHING_LOW = 'Nada por reponer.';
