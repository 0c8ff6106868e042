/*
 * Shows the purchase orders as a list, with an action to create one and a switch for whether new
 * orders need approval. Rows, summary and the state of the switch come from
 * usePurchaseOrdersPageState, and ListPage lays them out. The create action and the switch are
 * offered only to people who may manage orders.
 */
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { usePurchaseOrderRealtime } from '@/domain/stock/purchases/usePurchaseOrderRealtime';
import { ListPage } from '@/shell/pages/ListPage';
import { AutoSaveSwitchRow } from '@/ui';
import { CreatePurchaseOrderSheet } from '../order-form/CreatePurchaseOrderSheet';
import { PurchaseOrderRow } from './components/PurchaseOrderRow';
import { usePurchaseOrdersPageState } from './usePurchaseOrdersPageState';

export function PurchaseOrdersListPage() {
  usePurchaseOrderRealtime();
  // What is not picked out by name here lands in approval: approvalRequired, isApprovalLoading and
  // toggleApproval.
  const { query, items, summary, ...approval } = usePurchaseOrdersPageState();
  const canManage = useCan(PERMISSIONS.PURCHASE_ORDER_MANAGE);
  // The sheet is mounted only while this is true, so closing it discards its state and the next
  // opening starts afresh.
  const [isCreating, setCreating] = useState(false);
  return (
    <ListPage
      title="Órdenes de compra"
      summary={summary}
      create={
        canManage && {
          label: 'Nueva orden de compra',
          emptyLabel: 'Nueva orden',
          onPress: () => setCreating(true),
        }
      }
      intro={
        canManage ? (
          <AutoSaveSwitchRow
            label="Las órdenes nuevas requieren aprobación"
            hint="Nacen esperando el visto bueno en vez de irse derecho al proveedor."
            value={approval.approvalRequired}
            disabled={approval.isApprovalLoading}
            onSave={approval.toggleApproval}
          />
        ) : null
      }
      query={query}
      rows={items}
      renderRow={(order) => <PurchaseOrderRow order={order} />}
      errorLabel="No se pudieron cargar las órdenes."
      emptyLabel="Todavía no hay órdenes de compra."
      emptyIcon={ShoppingBag}
    >
      {isCreating ? <CreatePurchaseOrderSheet onClose={() => setCreating(false)} /> : null}
    </ListPage>
  );
}
