/*
 * Turns the entered tender into the inputs its method needs, with `tender.details` deciding which
 * appear: an undefined entry has no field, while an empty string still shows one to fill in.
 */
import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { PaymentDetailFields } from './PaymentDetailFields';
import type { EnteredTender } from './useTender';

type TenderDetailsProps = {
  tender: EnteredTender;
  /** With surcharge and tip. */
  total: number;
  /**
   * Gets no code and returns none, so whoever passes it has to put the scanned code into `tender`.
   */
  onScanGiftCard?: () => void;
};

/** What has to be known of a payment with the chosen method. `CashReceived` asks for the cash. */
export const TenderDetails = ({ tender, total, onScanGiftCard }: TenderDetailsProps) => (
  <>
    {tender.details.giftCardCode === undefined ? null : (
      <GiftCardCode tender={tender} onScanGiftCard={onScanGiftCard} />
    )}
    <PaymentDetailFields {...tender} total={total} onChange={tender.setDetails} />
  </>
);

/**
 * Typed text is stored in upper case, so "ab12" becomes "AB12"; spaces stay as typed.
 */
const GiftCardCode = ({ tender, onScanGiftCard }: Omit<TenderDetailsProps, 'total'>) => (
  <View style={{ gap: space.xs }}>
    <TextField
      label={tender.kind?.asksFor}
      placeholder="Código impreso en la tarjeta"
      autoCapitalize="characters"
      autoCorrect={false}
      value={tender.giftCardCode}
      onChangeText={(code) => tender.setGiftCardCode(code.toUpperCase())}
    />
    <Button
      title="Escanear código"
      accessibilityLabel="Escanear el QR de la gift card"
      variant="ghost"
      size="md"
      fullWidth={false}
      onPress={onScanGiftCard}
    />
  </View>
);
