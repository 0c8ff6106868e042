/*
 * Draws one suggested order as a section for its supplier, with a row for each item: what is
 * missing, what became of earlier orders, and a stepper for the packs. It holds no state:
 * quantities are read through qtyOf, and a step goes back through onChange with the ids of
 * supplier and item. Once the order is created, the section gets a badge, drops the notes on
 * earlier orders and shows the quantities as plain text.
 */
import Truck from 'lucide-react-native/icons/truck';
import { StyleSheet, View } from 'react-native';
import { formatQuantity } from '@/core/text/quantity';
import { formatOrderDate } from '@/domain/stock/purchases/orderTexts';
import { Badge, DetailCard, FormSection, Stepper, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import type { EarlierOrder, ordersOnTheirWay } from '../ordersOnTheirWay';
import type { SuggestedOrder, SuggestedOrderLine } from '../suggestReorderOrders';

type SupplierCardProps = {
  order: SuggestedOrder;
  /** It was created a moment ago. */
  isOrdered: boolean;
  /** Earlier orders, by the item that they are still to bring. */
  onTheirWay: OrdersOfItems;
  /** Those that should have brought it long ago. */
  overdue: OrdersOfItems;
  /** Orders are being created, with the quantities that are shown. */
  isBusy: boolean;
  qtyOf: (supplierId: string, itemId: string) => number;
  onChange: ChangePacks;
};

/**
 * Follows the return type of ordersOnTheirWay. A lookup may find nothing for an item, which
 * earlierText takes as an empty list.
 */
type OrdersOfItems = ReturnType<typeof ordersOnTheirWay>;

/**
 * Takes the new number of packs, not the change: OrderedItem adds the step to packs before it
 * calls.
 */
type ChangePacks = (supplierId: string, itemId: string, packs: number) => void;

export const SupplierCard = ({
  order,
  isOrdered,
  onTheirWay,
  overdue,
  isBusy,
  qtyOf,
  onChange,
}: SupplierCardProps) => (
  <FormSection
    icon={Truck}
    title={order.supplierName || 'Proveedor'}
    action={isOrdered ? <Badge label="Orden creada" color={colors.success} /> : null}
  >
    <DetailCard>
      {order.lines.map((line) => (
        <OrderedItem
          key={line.inventoryItemId}
          supplierId={order.supplierId}
          line={line}
          packs={qtyOf(order.supplierId, line.inventoryItemId)}
          earlier={
            isOrdered
              ? null
              : earlierText(onTheirWay.get(line.inventoryItemId), overdue.get(line.inventoryItemId))
          }
          isBusy={isBusy}
          onChange={isOrdered ? undefined : onChange}
        />
      ))}
    </DetailCard>
  </FormSection>
);

/** Of several that never came, people remember the last one. */
function earlierText(
  coming: readonly EarlierOrder[] = [],
  [missed]: readonly EarlierOrder[] = [],
): string | null {
  // Orders still on their way come first, and a missed one is mentioned only when there are none.
  // With OC-7 in DRAFT and OC-8 in SENT the text is "Ya pedido en OC-8 · Falta aprobar OC-7".
  if (coming.length > 0) {
    const unasked = coming.filter(({ status }) => status === 'DRAFT');
    const asked = coming.filter((order) => !unasked.includes(order));
    // An empty group yields false and is filtered out, so the dot appears only between two groups.
    return [
      asked.length > 0 && `Ya pedido en ${numbersOf(asked)}`,
      unasked.length > 0 && `Falta aprobar ${numbersOf(unasked)}`,
    ]
      .filter(Boolean)
      .join(' · ');
  }
  // Only the first overdue order is read, so the list has to arrive with the latest one in front
  // for the text to name it.
  return missed
    ? `No llegó todo lo pedido el ${formatOrderDate(missed.orderDate)} en ${missed.poNumber}`
    : null;
}

const numbersOf = (orders: readonly EarlierOrder[]) =>
  orders.map(({ poNumber }) => poNumber).join(', ');

type OrderedItemProps = {
  supplierId: string;
  line: SuggestedOrderLine;
  packs: number;
  /** What became of earlier orders of it. */
  earlier: string | null;
  /**
   * While this is true the stepper can't move either way: its lower bound rises to the current
   * packs, so at 3 the least is 3, and plus is turned off. Otherwise the bound is 0, which lets
   * people leave an item out.
   */
  isBusy: boolean;
  /** Missing for what can't be changed any more. */
  onChange?: ChangePacks;
};

const OrderedItem = ({ supplierId, line, packs, earlier, isBusy, onChange }: OrderedItemProps) => {
  const { inventoryItemId, itemName, stockNeeded } = line;
  // Lowered for display only; the line keeps the unit as it came.
  const unit = line.purchaseUnit.toLocaleLowerCase('es');
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={4} style={styles.name}>
          {itemName}
        </Text>
        <Text variant="caption" tone="muted">
          {`Faltan ${formatQuantity(stockNeeded)}`}
        </Text>
        {earlier ? (
          <Text variant="caption" style={styles.earlier}>
            {earlier}
          </Text>
        ) : null}
      </View>
      {onChange ? (
        <View style={styles.stepper}>
          <Stepper
            value={packs}
            least={isBusy ? packs : 0}
            canPlus={!isBusy}
            minusLabel={`Pedir menos de ${itemName}`}
            plusLabel={`Pedir más de ${itemName}`}
            onStep={(delta) => onChange(supplierId, inventoryItemId, packs + delta)}
          />
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {unit}
          </Text>
        </View>
      ) : (
        <Text tone="muted">{`${packs} ${unit}`}</Text>
      )}
    </View>
  );
};

/**
 * The texts take the width that the stepper leaves, and minWidth 0 lets them shrink below their
 * content on the web, where a long name would otherwise push the stepper out. The stepper's
 * maxWidth does the same for a long unit, which is cut to one line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  earlier: { color: colors.warning },
  stepper: { alignItems: 'center', maxWidth: 130 },
});
