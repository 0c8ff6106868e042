import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { CashPaymentSection } from '../blocks/CashPaymentSection';
import { cashField, isFreeInCash } from '../exactCash';
import { ReferenceField } from './ReferenceField';
import type { EnteredTender } from './useTender';

type TenderDetailsProps = {
  tender: EnteredTender;
  total: number;
  onScanGiftCard?: () => void;
};

/** What has to be known of a payment with the chosen method. */
export function TenderDetails({ tender, total, onScanGiftCard }: TenderDetailsProps) {
  const { amountReceived: chosen, setAmountReceived: choose } = tender;
  const cash = cashField({ total, chosen, choose });
  return (
    <>
      {tender.isCashMethod && !isFreeInCash(total) ? (
        <CashPaymentSection
          total={total}
          amountReceived={cash.amountReceived}
          onChange={cash.setAmountReceived}
        />
      ) : null}
      {tender.isGiftCardMethod ? (
        <View style={{ gap: space.xs }}>
          <TextField
            label="Código de la gift card"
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
      ) : null}
      {tender.asksForReference ? (
        <ReferenceField
          reference={tender.reference}
          onChange={tender.setReference}
          isKept={tender.alwaysTakesReference}
        />
      ) : null}
    </>
  );
}
