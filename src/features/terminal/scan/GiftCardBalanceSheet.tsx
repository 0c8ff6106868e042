import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { errorText } from '@/core/errors/errorText';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import {
  canPayWith,
  GIFT_CARD_STATUS,
  type GiftCard,
  isExpired,
} from '@/domain/guests/gift-cards/giftCard';
import { useGiftCardBalance } from '@/domain/guests/gift-cards/giftCardQueries';
import { Badge, FormSheet, Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type GiftCardBalanceSheetProps = { code: string; onClose: () => void };

export function GiftCardBalanceSheet({ code, onClose }: GiftCardBalanceSheetProps) {
  const cardCode = code.trim().toUpperCase();
  const { data: card, error, dataUpdatedAt } = useGiftCardBalance(cardCode);
  return (
    <FormSheet title="Gift card" onClose={onClose}>
      <Text variant="caption" tone="muted" style={styles.centred}>
        {cardCode}
      </Text>
      {card ? <Balance card={card} now={dataUpdatedAt} /> : <Waiting error={error} />}
    </FormSheet>
  );
}

function Waiting({ error }: { error: Error | null }) {
  if (!error) {
    return (
      <Text tone="muted" style={styles.centred}>
        Consultando…
      </Text>
    );
  }
  return (
    <Text tone="danger" aria-live="polite" style={styles.centred}>
      {balanceErrorText(error)}
    </Text>
  );
}

const balanceErrorText = (error: Error) =>
  httpStatusOf(error) === 404 ? 'No existe una gift card con este código.' : errorText(error);

function Balance({ card, now }: { card: GiftCard; now: number }) {
  const hasExpired = isExpired(card, now);
  const status = GIFT_CARD_STATUS[hasExpired ? 'EXPIRED' : card.status];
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
