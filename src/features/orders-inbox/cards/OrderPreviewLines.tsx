/*
 * Lists the contents of an order for the preview: a block for each item, then the order's note and
 * its total. Sales and online orders take the same path, which relies on the fields that both
 * types share. An item's block has its title and price first, then variant and options, and its
 * wishes last.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { wishesText } from '@/domain/orders/dishWishes';
import { LongNote } from '@/domain/orders/LongNote';
import { withoutOfflineMark } from '@/domain/orders/offlineMark';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isRemoval, optionName } from '@/domain/orders/optionNames';
import type { PosOrder, PosOrderItemOption } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

export type PreviewedOrder = PosOrder | OnlineOrder;

/** Everything that was ordered, with how it is wanted. */
export const OrderPreviewLines = ({ order }: { order: PreviewedOrder }) => (
  <View style={styles.lines}>
    {order.items.map((item) => (
      <PreviewLine key={item.id} item={item} />
    ))}
    {order.notes ? <LongNote note={order.notes} tone="muted" /> : null}
    <Priced label="Total" amount={order.total} isStrong />
  </View>
);

type Item = PreviewedOrder['items'][number];

function PreviewLine({ item }: { item: Item }) {
  // May come out empty, and the item then gets no note.
  const note = withoutOfflineMark(wishesText(item));
  return (
    <View>
      <Priced label={lineTitle(item)} amount={item.lineTotal} />
      {detailsOf(item).map(({ key, text }) => (
        <Text key={key} variant="caption" tone="muted">
          {text}
        </Text>
      ))}
      {note ? <LongNote note={note} variant="caption" tone="muted" /> : null}
    </View>
  );
}

/**
 * A quantity of 1 gives "1 × Lomo a lo pobre". The name is the one stored on the item, not one
 * looked up from the product.
 */
export const lineTitle = ({ quantity, productNameSnapshot }: Item) =>
  `${quantity} × ${productNameSnapshot}`;

/**
 * The variant comes first, then the options in their own order. The fixed key "variant" is enough
 * because an item has one variant at most, and keys need to be unique only within their item.
 * Entries without text are dropped, so an item without a variant name leaves no blank row.
 */
function detailsOf({ variantNameSnapshot, options }: Item) {
  const details = [
    { key: 'variant', text: variantNameSnapshot },
    ...options.map((option) => ({ key: option.id, text: optionText(option) })),
  ];
  return details.filter(({ text }) => text);
}

type Option = Pick<PosOrderItemOption, 'optionNameSnapshot' | 'quantity' | 'isRemoval'>;

/**
 * A removal is shown by its name alone, while another option with quantity 2 gets "2 × " in front.
 * The test looks at the name that optionName returns, so the two functions have to agree on how a
 * removal is worded.
 */
function optionText(option: Option) {
  const name = optionName(option);
  return isRemoval(name) ? name : `${option.quantity} × ${name}`;
}

type PricedProps = { label: string; amount: PreviewedOrder['total']; isStrong?: boolean };

const Priced = ({ label, amount, isStrong = false }: PricedProps) => (
  <View style={styles.priced}>
    <Text style={[styles.label, isStrong && styles.strong]}>{label}</Text>
    <Text style={[tabularNums, isStrong && styles.strong]}>{formatCLP(amount)}</Text>
  </View>
);

const styles = StyleSheet.create({
  lines: { gap: space.md },
  priced: { flexDirection: 'row', gap: space.md },
  label: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
});
