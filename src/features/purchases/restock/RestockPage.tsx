import { router, useNavigation } from 'expo-router';
import PackageCheck from 'lucide-react-native/icons/package-check';
import { summaryWhile } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Button, SkeletonList, StateView } from '@/ui';
import { SupplierCard } from './components/SupplierCard';
import { UnassignedBlock } from './components/UnassignedBlock';
import { useRestock } from './useRestock';

/** Turns what has run low into one order for each supplier. */
export function RestockPage() {
  const { query, orderCount, ...restock } = useRestock();
  const navigation = useNavigation();

  async function create() {
    const isDone = await restock.createOrders();
    // Whoever has gone elsewhere meanwhile stays there.
    if (isDone && navigation.isFocused()) router.replace('/inventory/purchase-orders');
  }

  return (
    <RecordPage
      title="A reponer"
      description={summaryWhile(query) ?? (query.data && summaryOf(query.data))}
      create={false}
      query={query}
      skeleton={<SkeletonList />}
      errorLabel="No se pudo cargar la reposición."
    >
      {({ orders, unassigned }) => (
        <StateView
          empty={orders.length + unassigned.length === 0}
          emptyLabel="No hay nada bajo el mínimo. Cuando un ingrediente baje, aparece acá listo para pedir."
          emptyIcon={PackageCheck}
        >
          {orders.map((order) => (
            <SupplierCard
              key={order.supplierId}
              order={order}
              isOrdered={restock.isOrdered(order.supplierId)}
              onTheirWay={restock.onTheirWay}
              qtyOf={(itemId) => restock.qtyOf(order.supplierId, itemId)}
              isBusy={restock.isCreating}
              onChange={(itemId, packs) => restock.setQty(order.supplierId, itemId, packs)}
            />
          ))}
          {unassigned.length > 0 ? <UnassignedBlock needs={unassigned} /> : null}
          {orderCount > 0 ? (
            <Button
              title={`Crear ${orderCount} ${orderCount === 1 ? 'orden' : 'órdenes'} de compra`}
              loading={restock.isCreating}
              onPress={() => void create()}
            />
          ) : null}
        </StateView>
      )}
    </RecordPage>
  );
}

type Suggestion = { orders: readonly unknown[]; unassigned: readonly unknown[] };

function summaryOf({ orders, unassigned }: Suggestion) {
  if (orders.length + unassigned.length === 0) return 'Todo por encima del mínimo';
  return `${orders.length} ${orders.length === 1 ? 'proveedor' : 'proveedores'}`;
}
