/*
 * Looks up a gift card by its code and shows its balance, with a waiting or error text until there
 * is a card to show.
 */
import { StyleSheet } from 'react-native';
import { errorText } from '@/core/errors/errorText';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { GiftCardBalance } from '@/domain/guests/gift-cards/GiftCardBalance';
import { useGiftCardBalance } from '@/domain/guests/gift-cards/giftCardQueries';
import { FormSheet, Text } from '@/ui';

type GiftCardBalanceSheetProps = { code: string; onClose: () => void };

export function GiftCardBalanceSheet({ code, onClose }: GiftCardBalanceSheetProps) {
  // " ab12 " becomes "AB12". The query and the caption use this same form, so the user sees
  // exactly the code that was looked up.
  const cardCode = code.trim().toUpperCase();
  const { data: card, error } = useGiftCardBalance(cardCode);
  return (
    <FormSheet title="Gift card" onClose={onClose}>
      <Text variant="caption" tone="muted" style={styles.centred}>
        {cardCode}
      </Text>
      {card ? <GiftCardBalance card={card} /> : <Waiting error={error} />}
    </FormSheet>
  );
}

/**
 * Stands in only while there is no card, so an error beside an already loaded card isn't shown.
 */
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

/**
 * A 404 means here that the code is unknown, which the user can correct; other failures get the
 * general text.
 */
const balanceErrorText = (error: Error) =>
  httpStatusOf(error) === 404 ? 'No existe una gift card con este código.' : errorText(error);

const styles = StyleSheet.create({
  centred: { alignSelf: 'stretch', textAlign: 'center' },
});
