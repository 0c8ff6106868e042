/*
 * Draws a receipt on screen as a card, from the header down through lines, totals, payments and
 * change to the footer. It holds no state and reads nothing itself: the texts and sums come from
 * the ReceiptModel, and the moment of looking is handed in. The sums of lines, payments and change
 * are still numbers and pass through formatCLP here, while receiptTotals delivers its amounts as
 * text ready to show.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Card, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import type { ReceiptModel } from '../documents/formatReceipt';
import { guestName } from '../documents/guestName';
import { printedLate } from '../documents/printedLate';
import { receiptTotals } from '../documents/receiptTotals';

type ReceiptPreviewProps = {
  receipt: ReceiptModel;
  /** When somebody looks at it, by the service's clock. */
  seenAt: number;
};

/**
 * Optional parts leave no gap when they are empty: each is tested first and gives null. A change
 * of 0 counts as none, so its row is left out too. Without an order number the heading reads
 * "Orden #—". The rows of receiptTotals use their label as key, so two totals of one receipt must
 * not share a label.
 */
export function ReceiptPreview({ receipt, seenAt }: ReceiptPreviewProps) {
  const { branchName, orderName, notice, tableLabel } = receipt;
  // Depends on the time passed in and not on a clock read while drawing, so drawing again with the
  // same props gives the same text. When it is empty, the "Impreso" line is left out.
  const late = printedLate(receipt, seenAt);
  return (
    <Card style={styles.card}>
      <View style={styles.header}>
        <Text role="heading" variant="heading" style={styles.centered}>
          {receipt.businessName}
        </Text>
        {branchName ? <Text tone="muted">{branchName}</Text> : null}
        <Text style={styles.centered}>
          {`Orden #${receipt.orderNumber ?? '—'}${orderName ? ` · ${guestName(orderName)}` : ''}`}
        </Text>
        {notice ? (
          <Text variant="heading" tone="danger">
            {notice}
          </Text>
        ) : null}
        {tableLabel ? <Text>{`Mesa ${tableLabel}`}</Text> : null}
        <Text variant="caption" tone="muted">
          {receipt.issuedAtLabel}
        </Text>
        {late ? (
          <Text variant="caption" tone="muted">
            {`Impreso: ${late}`}
          </Text>
        ) : null}
      </View>
      {receipt.lines.map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a receipt's lines have no other identity.
        <View key={index}>
          <Row label={`${line.quantity}× ${line.name}`} amount={formatCLP(line.lineTotal)} />
          {line.options?.length ? (
            <Text variant="caption" tone="muted" style={styles.option}>
              {line.options.join('\n')}
            </Text>
          ) : null}
        </View>
      ))}
      <View style={styles.divider} />
      {receiptTotals(receipt).map(({ label, amount, kind }) =>
        kind === 'total' ? (
          <View key={label} style={styles.row}>
            <Text variant="heading">{label}</Text>
            <Text variant="heading" style={tabularNums}>
              {amount}
            </Text>
          </View>
        ) : (
          <Row
            key={label}
            label={label}
            amount={amount}
            tone={kind === 'note' ? 'muted' : undefined}
          />
        ),
      )}
      {receipt.payments.map(({ method, amount }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: guests who share a bill may pay the same twice.
        <Row key={index} label={method} amount={formatCLP(amount)} />
      ))}
      {receipt.change ? <Row label="Vuelto" amount={formatCLP(receipt.change)} /> : null}
      {receipt.footer ? (
        <Text variant="caption" tone="muted" style={[styles.centered, styles.footer]}>
          {receipt.footer}
        </Text>
      ) : null}
    </Card>
  );
}

/**
 * The amount is text by now, so callers format it before they pass it. Without a tone, Text falls
 * back to its own.
 */
type RowProps = { label: string; amount: string; tone?: 'muted' };

/**
 * The label takes all the width that the amount leaves, so a long name wraps instead of pushing
 * the sum off the card. The total doesn't use this row, as it needs the heading variant on both
 * sides.
 */
const Row = ({ label, amount, tone }: RowProps) => (
  <View style={styles.row}>
    <Text tone={tone} style={styles.label}>
      {label}
    </Text>
    <Text tone={tone} style={tabularNums}>
      {amount}
    </Text>
  </View>
);

/**
 * The card fills a narrow parent and stops growing at 440: in one 360 wide it takes 360, in one
 * 800 wide it takes 440 and sits in the middle.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm, width: '100%', maxWidth: 440, alignSelf: 'center' },
  header: { alignItems: 'center', gap: space.xs, marginBottom: space.sm },
  centered: { textAlign: 'center' },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  label: { flex: 1, fontWeight: font.weight.medium },
  option: { paddingLeft: space.lg },
  divider: { height: 1, marginVertical: space.xs, backgroundColor: colors.border },
  footer: { marginTop: space.sm },
});
