/*
 * Lays out the figures from useInventoryOverview: the hero card, three tiles and the items to
 * attend to first. They arrive as props; the permission to order is read here, because it matters
 * just for pressing the hero. Stock counted per branch changes the noun to variants, takes away
 * the press and comes with an empty attention list, so the last block is then left out.
 */
import { router } from 'expo-router';
import Package from 'lucide-react-native/icons/package';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import Wallet from 'lucide-react-native/icons/wallet';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import { IngredientRow } from '@/domain/stock/inventory/IngredientRow';
import { STOCK_ROW_INSET } from '@/domain/stock/inventory/StockRowFace';
import { RowSeparator, StatGrid, StatTile, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { InventoryHero } from './InventoryHero';
import type { useInventoryOverview } from './useInventoryOverview';

/**
 * Taken from the hook's return type, so a field renamed there becomes a type error here. The page
 * keeps canView and query for itself.
 */
type StockOverviewProps = Pick<
  ReturnType<typeof useInventoryOverview>,
  'isPerBranch' | 'inventoryValue' | 'totalItems' | 'belowReorderCount' | 'attention'
>;

/** What is in stock, and what needs somebody first. */
export function StockOverview({
  isPerBranch,
  inventoryValue,
  totalItems,
  belowReorderCount,
  attention,
}: StockOverviewProps) {
  // The hero leads to the restock page if three things hold: the user may manage purchase orders,
  // something is below its minimum and stock is counted for the whole business. Otherwise onPress
  // is undefined and the hero draws itself as a summary.
  const mayOrder = useCan(PERMISSIONS.PURCHASE_ORDER_MANAGE);
  return (
    <>
      <InventoryHero
        value={inventoryValue}
        totalItems={totalItems}
        counted={isPerBranch ? 'variante' : 'ingrediente'}
        belowReorder={belowReorderCount}
        onPress={
          mayOrder && belowReorderCount > 0 && !isPerBranch
            ? () => router.push('/inventory/restock')
            : undefined
        }
      />
      <StatGrid>
        <StatTile
          icon={Package}
          label={isPerBranch ? 'Variantes' : 'Ingredientes'}
          value={formatQuantity(totalItems)}
        />
        <StatTile
          icon={TriangleAlert}
          label="Bajo mínimo"
          value={formatQuantity(belowReorderCount)}
          tone={belowReorderCount > 0 ? colors.warning : colors.textFaint}
        />
        <StatTile
          icon={Wallet}
          label="Valor del stock"
          value={formatCLP(inventoryValue)}
          // The card above shows it already.
          tone={colors.textFaint}
        />
      </StatGrid>
      {attention.length > 0 ? (
        <View>
          <View style={styles.heading}>
            <Text variant="label" tone="muted" role="heading">
              Atender ahora
            </Text>
            {belowReorderCount > attention.length ? (
              <Text variant="caption" tone="faint">
                {`${attention.length} de ${formatQuantity(belowReorderCount)}`}
              </Text>
            ) : null}
          </View>
          {attention.map((item, index) => (
            <Fragment key={item.id}>
              {index > 0 ? <RowSeparator inset={STOCK_ROW_INSET} /> : null}
              <IngredientRow item={item} />
            </Fragment>
          ))}
        </View>
      ) : null}
    </>
  );
}

/**
 * The title stands at the left and a text such as '5 de 12' at the right. That text appears when
 * more items are below the minimum than are listed; with 4 below and 4 listed the title stands
 * alone.
 */
const styles = StyleSheet.create({
  heading: { flexDirection: 'row', justifyContent: 'space-between' },
});
