/*
 * Lists the dishes of an online order, its totals when there is something to break down, and the
 * customer's details when at least one is known. The order passes first through useAsSold, and
 * everything below reads that result instead of the prop. While it loads, a skeleton takes the
 * place of the dishes; totals and customer don't wait for it. Groups with nothing to show are left
 * out, title included.
 */
import Mail from 'lucide-react-native/icons/mail';
import User from 'lucide-react-native/icons/user';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { wishesText } from '@/domain/orders/dishWishes';
import { customerChatMessage } from '@/domain/orders/online/customerChat';
import type { OnlineOrder, OnlineOrderItem } from '@/domain/orders/online/types';
import {
  Card,
  ContactRow,
  DetailCard,
  DetailRow,
  RowSeparator,
  StateView,
  Text,
  TitledGroup,
  tabularNums,
} from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { DishesNote } from '../online/DishesNote';
import { onlineItemLabel } from '../online/onlineItemLabel';
import { useAsSold } from '../online/useAsSold';
import { OnlineOrderInstructions } from './OnlineOrderInstructions';

/** What was ordered, what it costs and for whom it is. */
export function OnlineOrderContents({ order: ordered }: { order: OnlineOrder }) {
  // The prop is renamed so that nothing below reads it by mistake: dishes, totals and customer
  // must come from the same version of the order.
  const { order, isLoading } = useAsSold(ordered);
  const { items, customerName, customerPhone, customerEmail } = order;
  // The amounts are compared as numbers, since a text such as "0.00" would count as true. A
  // discount of "1000.00" gives 1000 and opens the breakdown; with discount and tax both missing
  // or zero there is none.
  const isBrokenDown = Number(order.discountTotal ?? 0) > 0 || Number(order.taxTotal ?? 0) > 0;
  return (
    <>
      {isLoading ? <StateView loading skeletonRows={2} /> : null}
      <DishesNote saleId={order.convertedToPosOrderId} />
      {items.length > 0 && !isLoading ? (
        <TitledGroup title={`Ítems · ${items.length}`}>
          <Card style={styles.items}>
            {items.map((item, index) => (
              <Fragment key={item.id}>
                {index > 0 ? <RowSeparator inset={0} /> : null}
                <ItemRow item={item} />
              </Fragment>
            ))}
          </Card>
        </TitledGroup>
      ) : null}
      {isBrokenDown ? (
        <TitledGroup title="Totales">
          <Totals order={order} />
        </TitledGroup>
      ) : null}
      {customerName || customerPhone || customerEmail ? (
        <TitledGroup title="Cliente">
          <DetailCard>
            {customerName ? <DetailRow icon={User} label="Nombre" value={customerName} /> : null}
            {customerPhone ? (
              <ContactRow phone={customerPhone} message={customerChatMessage(order)} />
            ) : null}
            {customerEmail ? <DetailRow icon={Mail} label="Email" value={customerEmail} /> : null}
          </DetailCard>
        </TitledGroup>
      ) : null}
    </>
  );
}

/**
 * The left column takes all the width that is left, so a long label or note wraps there and the
 * amount stays at the right edge. What was wished for the dish goes down as notes, next to its
 * chosen options.
 */
const ItemRow = ({ item }: { item: OnlineOrderItem }) => (
  <View style={styles.item}>
    <View style={styles.fill}>
      <Text>{onlineItemLabel(item)}</Text>
      <OnlineOrderInstructions notes={wishesText(item)} options={item.options} />
      {item.requiresConfirmation ? (
        <Text variant="caption" style={styles.warning}>
          Requiere revisión antes de cocina
        </Text>
      ) : null}
    </View>
    <Text tone="muted" style={tabularNums}>
      {formatCLP(item.lineTotal)}
    </Text>
  </View>
);

/**
 * Subtotal and total are drawn on every call, discount and tax only above zero. A missing amount
 * becomes NaN or 0 here, neither of which is above zero, so its line is dropped. The minus sign is
 * written by hand before the formatted amount: "1000.00" reads "− $1.000".
 */
const Totals = ({ order }: { order: OnlineOrder }) => (
  <Card style={styles.totals}>
    <TotalLine label="Subtotal" value={formatCLP(order.subtotal)} />
    {Number(order.discountTotal) > 0 ? (
      <TotalLine
        label="Descuento"
        value={`− ${formatCLP(order.discountTotal)}`}
        tone={colors.warning}
      />
    ) : null}
    {Number(order.taxTotal) > 0 ? (
      <TotalLine label="IVA" value={formatCLP(order.taxTotal)} />
    ) : null}
    <RowSeparator inset={0} />
    <TotalLine strong label="Total" value={formatCLP(order.total)} />
  </Card>
);

/**
 * Here tone is a colour value for the amount alone, whereas the tone of Text is the name of one.
 */
type TotalLineProps = { label: string; value: string; strong?: boolean; tone?: string };

/**
 * A strong line changes variant, tone and weight together. Without a tone no colour is set, so the
 * amount keeps the one that Text gives it.
 */
const TotalLine = ({ label, value, strong = false, tone }: TotalLineProps) => (
  <View style={styles.totalLine}>
    <Text variant={strong ? 'subtitle' : 'body'} tone={strong ? 'default' : 'muted'}>
      {label}
    </Text>
    <Text
      variant={strong ? 'subtitle' : 'body'}
      style={[tabularNums, strong && styles.strong, tone !== undefined && { color: tone }]}
    >
      {value}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  items: { paddingVertical: space.xs },
  item: { flexDirection: 'row', gap: space.md, paddingVertical: space.md },
  fill: { flex: 1, gap: space.xs },
  warning: { color: colors.warning },
  totals: { gap: space.sm },
  totalLine: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  strong: { fontWeight: font.weight.black },
});
