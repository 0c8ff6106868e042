/*
 * Draws the balance of a gift card in the colour of its status, with a badge, the expiry date if
 * it has one, and a warning when it can't pay. The texts and colours are worked out anew from the
 * card and the current minute at each render, so a card that expires while it is on screen changes
 * by itself.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useMinute } from '@/domain/live/clock/useMinute';
import { Badge, Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { canPayWith, GIFT_CARD_STATUS, type GiftCard, giftCardLook, isExpired } from './giftCard';

/** What is left on a card, and whether it pays. */
export function GiftCardBalance({ card }: { card: GiftCard }) {
  // One moment for all the checks below, so the badge, the date and the warning can't disagree.
  const now = useMinute();
  const hasExpired = isExpired(card, now);
  // Expiry goes first: an expired card is shown as such, whatever giftCardLook would say, and that
  // matches 'Venció el' below.
  const status = hasExpired ? GIFT_CARD_STATUS.EXPIRED : giftCardLook(card, now);
  return (
    <View
      aria-live="polite"
      style={[
        styles.card,
        {
          borderColor: withAlpha(status.color, 0.3),
          backgroundColor: withAlpha(status.color, 0.1),
        },
      ]}
    >
      <FittingText variant="title" style={[styles.centred, tabularNums, { color: status.color }]}>
        {formatCLP(card.balance)}
      </FittingText>
      <Badge label={status.label} color={status.color} />
      {card.expiresAt ? (
        <Text variant="caption" tone="muted">
          {`${hasExpired ? 'Venció el' : 'Vence el'} ${formatDate(card.expiresAt)}`}
        </Text>
      ) : null}
      {canPayWith(card, now) ? null : (
        <Text variant="caption" tone="danger" style={styles.warning}>
          No se puede cobrar con esta tarjeta.
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignSelf: 'stretch', textAlign: 'center' },
  card: {
    alignItems: 'center',
    gap: space.sm,
    padding: space.xl,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  warning: { fontWeight: font.weight.medium, textAlign: 'center' },
});
