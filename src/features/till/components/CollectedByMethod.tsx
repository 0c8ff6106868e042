/*
 * Lists what was collected per payment method, one row each, with the name and count on the left
 * and the amount in pesos on the right. It keeps no state and adds nothing up: the rows appear in
 * the order in which they come in.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { SessionPaymentBreakdown } from '@/domain/open-till/types';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

type CollectedByMethodProps = Pick<SessionPaymentBreakdown, 'items'>;

/**
 * A separator is drawn before each row but the first, so three methods get two lines and an empty
 * list draws nothing. The method's id is the key, so it must not occur twice in the items.
 */
export function CollectedByMethod({ items }: CollectedByMethodProps) {
  return (
    <View>
      {items.map(({ paymentMethodId, name, count, total }, index) => (
        <Fragment key={paymentMethodId}>
          {index > 0 ? <RowSeparator inset={0} /> : null}
          <View style={styles.row}>
            <Text style={styles.name}>
              {name}
              <Text tone="faint">{`  · ${count}`}</Text>
            </Text>
            <Text style={[styles.total, tabularNums]}>{formatCLP(total)}</Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  name: { flex: 1 },
  total: { fontWeight: font.weight.medium },
});
