import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { CashPaymentSection } from '../blocks/CashPaymentSection';
import { cashField, isFreeInCash } from '../exactCash';
import { ReferenceField } from './ReferenceField';
import type { EnteredDetails } from './tenderFields';
import type { EnteredTender } from './useTender';

type TenderDetailsProps = {
  tender: EnteredTender;
  total: number;
  onScanGiftCard?: () => void;
};

/** What has to be known of a payment with the chosen method. */
export const TenderDetails = (props: TenderDetailsProps) =>
  (Object.keys(props.tender.details) as (keyof EnteredDetails)[]).map((field) => {
    const Field = FIELDS[field];
    return <Field key={field} {...props} />;
  });

function CashReceived({ tender, total }: TenderDetailsProps) {
  const { amountReceived: chosen, setAmountReceived: choose } = tender;
  const cash = cashField({ total, chosen, choose });
  if (!tender.kind || isFreeInCash(total)) return null;
  return (
    <CashPaymentSection
      label={tender.kind.asksFor}
      total={total}
      amountReceived={cash.amountReceived}
      onChange={cash.setAmountReceived}
    />
  );
}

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

const FIELDS: Record<keyof EnteredDetails, (props: TenderDetailsProps) => ReactNode> = {
  amountReceived: CashReceived,
  giftCardCode: GiftCardCode,
  reference: Reference,
};
