/*
 * Lists one row for each payment method, with its colour, name, number of payments and total.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { SessionPaymentBreakdown } from '@/domain/open-till/types';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

/**
 * The separator is drawn above each row but the first, so three methods get two lines and none
 * hangs at either end. The colour depends on the method's type, so two methods of one type share
 * it.
 */
export function MethodRows({ items }: Pick<SessionPaymentBreakdown, 'items'>) {
  return (
    <View>
      {items.map(({ paymentMethodId, type, name, count, total }, index) => (
        <Fragment key={paymentMethodId}>
          {index > 0 ? <RowSeparator inset={0} /> : null}
          <View style={styles.row}>
            <View style={[styles.dot, { backgroundColor: tenderKind(type).color }]} />
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text tone="faint" style={tabularNums}>
              {count}
            </Text>
            <Text style={[styles.total, tabularNums]}>{formatCLP(total)}</Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

/**
 * The name takes the free width and is cut to one line; the minimum width of the total keeps the
 * counts lined up while amounts stay short.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.md },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flex: 1 },
  total: { minWidth: 88, textAlign: 'right', fontWeight: font.weight.medium },
});
