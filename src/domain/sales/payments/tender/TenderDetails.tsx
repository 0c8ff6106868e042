import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { ReferenceField } from './ReferenceField';
import type { EnteredTender } from './useTender';

type TenderDetailsProps = {
  tender: EnteredTender;
  onScanGiftCard?: () => void;
};

/** What has to be known of a payment with the chosen method. `CashReceived` asks for the cash. */
export const TenderDetails = (props: TenderDetailsProps) => {
  const { giftCardCode, reference } = props.tender.details;
  return (
    <>
      {giftCardCode === undefined ? null : <GiftCardCode {...props} />}
      {reference === undefined ? null : <Reference {...props} />}
    </>
  );
};

const GiftCardCode = ({ tender, onScanGiftCard }: TenderDetailsProps) => (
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

const Reference = ({ tender }: TenderDetailsProps) => (
  <ReferenceField
    kind={tender.kind}
    reference={tender.reference}
    onChange={tender.setReference}
    isKept={tender.alwaysTakesReference}
  />
);
