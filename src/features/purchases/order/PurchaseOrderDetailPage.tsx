/*
 * Shows a single purchase order: its facts, its lines, a warning where the supplier promised less
 * than was ordered, and the next steps. The order comes from one query, and `RecordPage` hands the
 * loaded record to the sections. Lines can be missing from the record and then count as an empty
 * list.
 */
import Package from 'lucide-react-native/icons/package';
import { formatDate } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { formatOrderDate, formatUnitCost } from '@/domain/stock/purchases/orderTexts';
import { usePurchaseOrder } from '@/domain/stock/purchases/purchaseOrderQueries';
import { poStatusLabel } from '@/domain/stock/purchases/purchaseOrderStatus';
import type { PurchaseOrder, PurchaseOrderItem } from '@/domain/stock/purchases/types';
import { usePurchaseOrderRealtime } from '@/domain/stock/purchases/usePurchaseOrderRealtime';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Callout, DetailCard, DetailRow, FormSection, ListRow } from '@/ui';
import { PurchaseOrderActions } from './PurchaseOrderActions';
import { canReceiveStatus } from './purchaseOrderSteps';
import { shortPromises } from './receiving';

export function PurchaseOrderDetailPage({ id }: { id: string }) {
  usePurchaseOrderRealtime();
  const query = usePurchaseOrder(id);
  // Undefined until the order has loaded; the title then falls back to a general one and the
  // description stays out.
  const order = query.data;
  // The warning about short promises appears only while goods can still be received, because
  // afterwards the received quantities tell the outcome.
  return (
    <RecordPage
      title={order?.poNumber ?? 'Orden de compra'}
      description={order && poStatusLabel(order.status)}
      create={false}
      query={query}
      errorLabel="No se pudo cargar la orden."
    >
      {(shown) => (
        <>
          <OrderFacts order={shown} />
          <OrderLines lines={shown.items ?? []} />
          {canReceiveStatus.has(shown.status) ? <ShortPromises lines={shown.items ?? []} /> : null}
          <PurchaseOrderActions order={shown} />
        </>
      )}
    </RecordPage>
  );
}

/**
 * The expected date is a calendar day, so it is formatted in UTC. Midnight UTC of 10 March, read
 * in a zone three hours behind, would show as 9 March. Expected date and notes leave no row when
 * empty, while a missing supplier name shows a dash.
 */
const OrderFacts = ({ order }: { order: PurchaseOrder }) => (
  <DetailCard>
    <DetailRow label="Estado" value={poStatusLabel(order.status)} />
    <DetailRow label="Proveedor" value={order.supplierName ?? '—'} />
    <DetailRow label="Fecha" value={formatOrderDate(order.orderDate)} />
    {order.expectedDate ? (
      <DetailRow label="ETA" value={formatDate(order.expectedDate, undefined, 'UTC')} />
    ) : null}
    <DetailRow label="Total" value={formatCLP(order.totalAmount)} />
    {order.notes ? <DetailRow label="Notas" value={order.notes} /> : null}
  </DetailCard>
);

/**
 * Without lines the whole section goes, heading included. A line whose item name is missing shows
 * the item's id instead.
 */
function OrderLines({ lines }: { lines: readonly PurchaseOrderItem[] }) {
  if (lines.length === 0) return null;
  return (
    <FormSection icon={Package} title={`Ítems (${lines.length})`}>
      <DetailCard>
        {lines.map((line) => (
          <ListRow
            key={line.id}
            title={line.inventoryItemName ?? line.inventoryItemId}
            subtitle={progressOf(line)}
            value={formatUnitCost(line.unitCost)}
          />
        ))}
      </DetailCard>
    </FormSection>
  );
}

/** "Confirmada" alone would pass for all of it. */
function ShortPromises({ lines }: { lines: readonly PurchaseOrderItem[] }) {
  // One text for each promise that falls short; they are joined below as separate rows of the same
  // callout.
  const promises = shortPromises(lines);
  if (promises.length === 0) return null;
  return (
    <Callout
      variant="warning"
      title="El proveedor confirmó menos de lo pedido"
      description={promises.join('\n')}
    />
  );
}

/**
 * Received comes before ordered, and the unit is written once, after the second number. A line
 * with 2 received of 5 ordered reads as 2 out of 5; a missing unit is passed on as empty text.
 */
const progressOf = ({ quantityReceived, quantityOrdered, unit }: PurchaseOrderItem) =>
  `${formatQuantity(quantityReceived)}/${withUnit(quantityOrdered, unit ?? '')}`;
