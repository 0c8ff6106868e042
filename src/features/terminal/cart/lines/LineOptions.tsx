/*
 * Lists what was chosen with a cart line: the summary of a combo first, then the options with
 * their charges. The charges are worked out for the whole list at once, together with the free
 * quotas, and `Charge` turns one of them into text.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { isRemoval } from '@/domain/orders/optionNames';
import type { DraftItem } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { space } from '@/ui/tokens';
import { type OptionCharge, optionCharges } from '../../product-dialog/lineOptions';

/** What was chosen with a line, and what of it costs extra. */
export function LineOptions({ line }: { line: DraftItem }) {
  const { options, bundleSummary } = line;
  // Read below by the index of the option, so both lists must keep the same order. Sorting or
  // filtering one of them would put a price beside the wrong option.
  const charges = optionCharges(options, line.modifierFreeQuota, line.modifierFreePoolQuota);
  return (
    <>
      {bundleSummary ? (
        <Text variant="caption" tone="muted">
          {bundleSummary}
        </Text>
      ) : null}
      {options.map(({ groupId, optionId, name, quantity }, index) => (
        <View key={`${groupId} ${optionId}`} style={styles.option}>
          <Text variant="caption" tone="muted" style={styles.name}>
            {`${isRemoval(name) ? '' : '+ '}${name}${quantity > 1 ? ` ×${quantity}` : ''}`}
          </Text>
          <Charge charge={charges[index]} isLeftOut={isRemoval(name)} />
        </View>
      ))}
    </>
  );
}

type ChargeProps = { charge: OptionCharge | undefined; isLeftOut: boolean };

/**
 * An option without a charge of its own reads as included, except a removal, which shows nothing.
 * The sign is written apart from the amount, so `formatCLP` gets a positive number: -500 becomes a
 * minus and the text for 500.
 */
function Charge({ charge, isLeftOut }: ChargeProps) {
  if (!charge || charge.included) {
    return isLeftOut ? null : (
      <Text variant="caption" tone="success">
        Incluido
      </Text>
    );
  }
  const { amount } = charge;
  return (
    <Text variant="caption" tone="faint" style={tabularNums}>
      {`${amount > 0 ? '+' : '-'}${formatCLP(Math.abs(amount))}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  option: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
});
