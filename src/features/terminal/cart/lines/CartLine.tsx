/*
 * Draws one line of the cart with price, options, problem, note and quantity stepper. A new
 * quantity goes to `changeQuantity` and comes back through `line`, while editing and notes are
 * left to the parent's callbacks. `seen` remembers the quantity last set here, which tells a
 * change from elsewhere from a press on this line's own stepper. At the stock limit the plus
 * button still answers, but with a notice and no change.
 */
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import Pencil from 'lucide-react-native/icons/pencil';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { withUnit } from '@/core/text/quantity';
import { wishesText } from '@/domain/orders/dishWishes';
import { draftItemPrice } from '@/domain/orders/linePrice';
import type { DraftItem } from '@/domain/orders/types';
import { changeQuantity } from '@/domain/sales/checkout/given-up/giveUpCart';
import { productColor, Text, tabularNums } from '@/ui';
import { useShownWhole } from '@/ui/sheet/shownWhole';
import { colors, font, space } from '@/ui/tokens';
import { LineOptions } from './LineOptions';
import { LinePill } from './LinePill';
import { QtyStepper } from './QtyStepper';

type CartLineProps = {
  line: DraftItem;
  /**
   * The border stands above a line, so the first one goes without.
   */
  isFirst: boolean;
  /** It was added after the cart had been opened. */
  isNew: boolean;
  /** Why there can't be one more of it. */
  stockLimit?: string;
  /** Why it can't be sold as it stands, and the way out. */
  problem?: string;
  // Functions that all lines share: of a long cart only the line that changes is drawn again.
  onEdit?: (line: DraftItem) => void;
  onEditNote: (line: DraftItem) => void;
};

/**
 * `stockLimit` and `problem` are strings, so `memo` compares them by value, even though the list
 * builds them anew each time it draws.
 */
export const CartLine = memo(function CartLine({
  line,
  isFirst,
  isNew,
  stockLimit,
  problem,
  onEdit,
  onEditNote,
}: CartLineProps) {
  const { name, quantity } = line;
  // Decides where the note stands: a written one gets a pill of its own above the actions, shown
  // in full, and a missing one is offered as a button among them.
  const wishes = wishesText(line);
  // A new line starts at 0, so its first quantity already counts as unseen. With 2 seen, a scan
  // that makes it 3 passes 3 to `useShownWhole`; a press on plus raises `seen` to 3 as well and
  // passes false.
  const [seen, setSeen] = useState(isNew ? 0 : quantity);
  // What a scanner adds comes into sight. What people press stays under their finger.
  const row = useShownWhole(quantity > seen && quantity);
  // `seen` has to move along with the quantity, or a press would look like a scan and scroll the
  // line. It moves down too: after going from 3 to 2, a scan back to 3 is shown again.
  function setQuantity(next: number) {
    setSeen(next);
    changeQuantity(line.localId, next);
  }
  return (
    <View
      ref={row}
      role="group"
      aria-label={name}
      style={[styles.line, !isFirst && styles.separated]}
    >
      <View style={[styles.bar, { backgroundColor: productColor(name) }]} />
      <View style={styles.body}>
        <View style={styles.heading}>
          <Text style={styles.name}>{name}</Text>
          <Text style={[styles.price, tabularNums]}>{formatCLP(draftItemPrice(line))}</Text>
        </View>
        <Text variant="caption" tone="muted" style={tabularNums}>
          {unitCaption(line)}
        </Text>
        <LineOptions line={line} />
        {problem ? (
          <Text variant="caption" aria-live="polite" style={styles.problem}>
            {problem}
          </Text>
        ) : null}
        {wishes ? (
          <LinePill
            icon={MessageSquareText}
            label={wishes}
            accessibilityLabel={`Editar nota: ${wishes}`}
            active
            whole
            onPress={() => onEditNote(line)}
          />
        ) : null}
        <View style={styles.actions}>
          <View style={styles.pills}>
            {onEdit ? (
              <LinePill
                icon={Pencil}
                label="Editar"
                accessibilityLabel={`Editar ${name}`}
                onPress={() => onEdit(line)}
              />
            ) : null}
            {wishes ? null : (
              <LinePill
                icon={MessageSquareText}
                label="Agregar nota"
                accessibilityLabel="Agregar nota"
                shrink
                onPress={() => onEditNote(line)}
              />
            )}
          </View>
          <QtyStepper
            qty={quantity}
            incDisabled={stockLimit !== undefined}
            onDec={() => setQuantity(quantity - 1)}
            onInc={() => (stockLimit ? tellStock(stockLimit) : setQuantity(quantity + 1))}
          />
        </View>
      </View>
    </View>
  );
});

/** Taps on a button that doesn't answer come in rows. */
const tellStock = (title: string) => addToast({ title, color: 'warning', dedupeKey: 'no-stock' });

/**
 * A counted line shows the price of one, taken by pricing a copy with quantity 1 and not by
 * dividing the total. A measured line shows its measure beside the bare `unitPrice`: 0.5 at 4000
 * reads as 0.5 with its unit and 4000, not as 2000.
 */
function unitCaption(line: DraftItem) {
  const { measureQuantity, measureUnit = '', unitPrice } = line;
  if (measureQuantity === undefined) {
    return `${formatCLP(draftItemPrice({ ...line, quantity: 1 }))} c/u`;
  }
  // As the scale shows it: what comes with it stands below.
  return `${withUnit(measureQuantity, measureUnit)} · ${formatCLP(unitPrice)}`;
}

/**
 * `name` takes the free width and wraps, which keeps the price at the right edge. `flex-start`
 * holds that price beside the first row of a long name.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.md, paddingVertical: space.md },
  separated: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  bar: { width: 4, borderRadius: 2 },
  body: { flex: 1, gap: 2 },
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  name: { flex: 1, fontWeight: font.weight.bold },
  price: { fontWeight: font.weight.bold },
  problem: { marginVertical: 2, color: colors.warning, fontWeight: font.weight.bold },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginTop: space.xs },
  pills: { flex: 1, flexDirection: 'row', gap: space.xs },
});
