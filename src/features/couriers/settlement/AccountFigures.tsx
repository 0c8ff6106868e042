/*
 * Lays out a courier's account as a small sum: cash collected, pay for the trips, and below a line
 * the net with its direction. It calculates nothing itself. The amounts come from the preview, and
 * settlementTexts supplies both the direction and the net text, which the sheet's button uses too,
 * so the two agree.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { CourierSettlementPreview } from '@/domain/orders/couriers/types';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { isHandedOver, netText } from './settlementTexts';

/** What came in at the door, what the trips are worth, and who gives the rest to whom. */
export function AccountFigures({ account }: { account: CourierSettlementPreview }) {
  const { deliveries, cashCollected, payoutOwed } = account;
  // One flag sets the wording and the colour of the last line, so they can't contradict each
  // other: "Te entrega" in the success colour, or else "Le pagás" in the warning colour.
  const isReceived = isHandedOver(account);
  // The minus before payoutOwed is only text put in front of the formatted amount. The count picks
  // the noun: 1 gives "1 entrega", 3 gives "3 entregas".
  return (
    <View style={styles.figures}>
      <View style={styles.box}>
        <Figure
          label={`Cobró en ${deliveries} ${deliveries === 1 ? 'entrega' : 'entregas'}`}
          value={formatCLP(cashCollected)}
        />
        <Figure label="Le corresponde por los viajes" value={`− ${formatCLP(payoutOwed)}`} />
        <RowSeparator inset={0} />
        <View accessible style={styles.line}>
          <Text variant="subtitle" style={styles.label}>
            {isReceived ? 'Te entrega' : 'Le pagás'}
          </Text>
          <Text
            variant="subtitle"
            style={[tabularNums, { color: isReceived ? colors.success : colors.warning }]}
          >
            {netText(account)}
          </Text>
        </View>
      </View>
      <Text variant="caption" tone="faint">
        El efectivo que cobró ya está contado como venta en la caja; esto solo deja constancia de
        que lo rindió. Lo que sí sale del cajón es el pago a él.
      </Text>
    </View>
  );
}

/**
 * Being accessible as a whole, the line is read out as one element, label and amount together.
 */
const Figure = ({ label, value }: { label: string; value: string }) => (
  <View accessible style={styles.line}>
    <Text tone="muted" style={styles.label}>
      {label}
    </Text>
    <Text style={[styles.value, tabularNums]}>{value}</Text>
  </View>
);

/**
 * The label takes the free width and so pushes the amounts to the right edge, where digits of
 * equal width line up.
 */
const styles = StyleSheet.create({
  figures: { gap: space.sm },
  box: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flex: 1 },
  value: { fontWeight: font.weight.medium },
});
