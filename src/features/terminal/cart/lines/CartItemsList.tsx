/*
 * Draws the lines of the cart, or a notice when there are none. `CartItemsList` watches just
 * whether the cart is empty, so a changed quantity doesn't redraw it; `CartLines` watches the
 * items themselves. For a line it looks up the stock limit and the problem by `localId` and passes
 * them to `CartLine`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStockCheck } from '@/domain/catalog/availability/useStockCheck';
import { partName } from '@/domain/orders/comboParts';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useLineProblems } from '@/domain/sales/checkout/line-problems/useLineProblems';
import { Text } from '@/ui';
import { useGradually } from '@/ui/list/useGradually';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import { CartLine } from './CartLine';

type CartItemsListProps = {
  lineEdit: { canEdit: (line: DraftItem) => boolean; open: (line: DraftItem) => void };
  onEditNote: (line: DraftItem) => void;
};

export function CartItemsList(props: CartItemsListProps) {
  const isEmpty = useActiveOrderStore((cart) => cart.items.length === 0);
  if (!isEmpty) return <CartLines {...props} />;
  return (
    <Text tone="muted" style={styles.empty}>
      La orden está vacía.
    </Text>
  );
}

function CartLines({ lineEdit, onEditNote }: CartItemsListProps) {
  const items = useActiveOrderStore((cart) => cart.items);
  // Filled once, when `CartLines` mounts, and left alone afterwards: a `localId` that isn't in it
  // belongs to a line added since.
  const [known] = useState(() => new Set(items.map(({ localId }) => localId)));
  const stockLimit = useStockLimit(items);
  const problems = useLineProblems();
  const drawn = useGradually(items.length);
  // The last guest's change is still being counted out.
  const lines = useKeptClear();
  return (
    <View ref={lines}>
      {items.slice(0, drawn).map((line, index) => (
        <CartLine
          key={line.localId}
          line={line}
          isFirst={index === 0}
          isNew={!known.has(line.localId)}
          stockLimit={stockLimit(line)}
          problem={problems.find(({ localId }) => localId === line.localId)?.text}
          onEdit={lineEdit.canEdit(line) ? lineEdit.open : undefined}
          onEditNote={onEditNote}
        />
      ))}
    </View>
  );
}

/** Answers what one more of a line, or of what comes in its combo, would lack. */
function useStockLimit(items: readonly DraftItem[]) {
  const { stockOf, canAddUnits } = useStockCheck();
  return (line: DraftItem) => {
    // The extra unit goes in as one more entry instead of changing the line. With 3 in the cart
    // the check sees 3 and 1, and the 0 below asks for nothing beyond these 4.
    const withOneMore = [...items, { ...line, quantity: 1 }];
    const parts = (line.bundleParts ?? []).map((part) => ({ ...part, name: partName(part) }));
    // The line itself is tried before its parts, and the first that falls short gives the message
    // its name.
    const short = [line, ...parts].find((one) => !canAddUnits(withOneMore, one, 0));
    // When nothing falls short this is undefined, which `CartLine` takes as no limit.
    return short && `Sin stock: máximo ${stockOf(short)?.remaining} de ${short.name}`;
  };
}

const styles = StyleSheet.create({
  empty: { paddingVertical: space.xxl, textAlign: 'center' },
});
