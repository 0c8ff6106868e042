/*
 * Draws one gift card as a row of a list: its name and balance, what it started with, when it
 * ends, its state and a thin bar for what is left. The row reads no data itself; card, name and
 * time come from the list around it.
 */
import Gift from 'lucide-react-native/icons/gift';
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { type GiftCard, giftCardLook } from '@/domain/guests/gift-cards/giftCard';
import { Badge, IconRow, Text, tabularNums, useAppColor } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type GiftCardRowProps = {
  card: GiftCard;
  /** Its code, or what people may see of it. */
  name: string;
  /** When it was read. */
  now: number;
  onPress: () => void;
};

export function GiftCardRow({ card, name, now, onPress }: GiftCardRowProps) {
  const { balance, initialBalance, expiresAt } = card;
  // State and colour depend on the time handed in, so a row with an old time may show an expired
  // card as it was then.
  const { label, color } = giftCardLook(card, now);
  const expiry = expiresAt ? ` · vence ${formatDate(expiresAt)}` : '';
  return (
    <IconRow
      icon={Gift}
      tone={color}
      title={name}
      titleLines={2}
      amount={<Text style={[styles.amount, tabularNums]}>{formatCLP(balance)}</Text>}
      subtitle={
        <>
          <View style={styles.line}>
            <Text variant="caption" tone="muted" numberOfLines={2} style={styles.origin}>
              {`de ${formatCLP(initialBalance)}${expiry}`}
            </Text>
            <Badge label={label} color={color} />
          </View>
          <Remainder share={shareLeft(card)} />
        </>
      }
      accessibilityLabel={`Gift card ${name}, saldo ${formatCLP(balance)}, ${label}`}
      onPress={onPress}
    />
  );
}

/**
 * A reload can lift the balance above the first one: 7300 of 5000 would be 1.46 and is held at 1.
 * A first balance of 0 gives 0 instead of a division by zero.
 */
function shareLeft({ balance, initialBalance }: GiftCard) {
  const whole = Number(initialBalance);
  return whole > 0 ? Math.min(1, Math.max(0, Number(balance) / whole)) : 0;
}

function Remainder({ share }: { share: number }) {
  const color = useAppColor();
  // The bar is at least 2% wide, so an empty card still shows a trace. Screen readers skip it, as
  // the row's label tells the balance.
  return (
    <View aria-hidden style={styles.track}>
      <View
        style={[styles.fill, { width: `${Math.max(2, 100 * share)}%`, backgroundColor: color }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  amount: { fontWeight: font.weight.bold },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  origin: { flex: 1 },
  track: {
    height: 3,
    marginTop: 4,
    borderRadius: 2,
    backgroundColor: colors.border,
    overflow: 'hidden',
  },
  fill: { height: 3 },
});
