/*
 * Shows the suggested orders by supplier, with the needs that are assigned to none below them, and
 * creates the orders at one press. The quantities, the order count and the creation itself come
 * from useRestock; the page passes what the cards need through Suppliers. When creation reports
 * success, it gives way to the list of orders.
 */
import { router, useIsFocused, useNavigation } from 'expo-router';
import PackageCheck from 'lucide-react-native/icons/package-check';
import { type ReactNode, useDeferredValue } from 'react';
import { useSteady } from '@/core/timing/useSteady';
import { summaryWhile } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Button, SkeletonList, StateView } from '@/ui';
import { SupplierCard } from './components/SupplierCard';
import { UnassignedBlock } from './components/UnassignedBlock';
import type { SuggestedOrder } from './suggestReorderOrders';
import { useRestock } from './useRestock';

/** Turns what has run low into one order for each supplier. */
export function RestockPage() {
  const isInView = useIsFocused();
  const { query, orderCount, ...restock } = useRestock(isInView);
  // Asked after the wait in create, because isInView is fixed at the value of the render in which
  // the button was pressed and would still say true.
  const navigation = useNavigation();

  // On success the page is replaced rather than covered, so going back does not lead to
  // suggestions that have just been ordered. Otherwise it stays open.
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
          <Suppliers orders={orders} restock={restock}>
            {unassigned.length > 0 ? <UnassignedBlock needs={unassigned} /> : null}
            {orderCount > 0 ? (
              <Button
                title={`Crear ${orderCount} ${orderCount === 1 ? 'orden' : 'órdenes'} de compra`}
                loading={restock.isCreating}
                onPress={() => void create()}
              />
            ) : null}
          </Suppliers>
        </StateView>
      )}
    </RecordPage>
  );
}

type SuppliersProps = {
  orders: readonly SuggestedOrder[];
  /**
   * Picked from what the hook returns, so a field renamed or retyped there shows up here in the
   * type check.
   */
  restock: Pick<
    ReturnType<typeof useRestock>,
    'isOrdered' | 'onTheirWay' | 'overdue' | 'qtyOf' | 'isCreating' | 'setQty'
  >;
  /** What stands below them all. */
  children: ReactNode;
};

/** A shop buys from hundreds: the first ones come at once, and the others as soon as there is time. */
function Suppliers({ orders, restock, children }: SuppliersProps) {
  // The first render uses the short list, and React then renders the full one at lower priority:
  // of 200 suppliers, 12 cards come first. The children wait until the lengths match, or the
  // button would be pushed down by the cards still to come. With 12 suppliers or fewer they are
  // there at once.
  const shown = useDeferredValue(orders, orders.slice(0, FIRST_CARDS));
  const setQty = useSteady(restock.setQty);
  return (
    <>
      {shown.map((order) => (
        <SupplierCard
          key={order.supplierId}
          order={order}
          isOrdered={restock.isOrdered(order.supplierId)}
          onTheirWay={restock.onTheirWay}
          overdue={restock.overdue}
          qtyOf={restock.qtyOf}
          isBusy={restock.isCreating}
          onChange={setQty}
        />
      ))}
      {shown.length < orders.length ? null : children}
    </>
  );
}

/** More than a screen holds. */
const FIRST_CARDS = 12;

type Suggestion = { orders: readonly unknown[]; unassigned: readonly unknown[] };

/**
 * Unassigned needs decide only whether everything is in stock; the count is of suppliers. Three
 * orders and two unassigned needs give "3 proveedores".
 */
function summaryOf({ orders, unassigned }: Suggestion) {
  if (orders.length + unassigned.length === 0) return 'Todo por encima del mínimo';
  return `${orders.length} ${orders.length === 1 ? 'proveedor' : 'proveedores'}`;
}
