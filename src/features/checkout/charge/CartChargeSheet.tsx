import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { ChargeAmountHero } from '@/domain/sales/payments/blocks/ChargeAmountHero';
import { includedNote } from '@/domain/sales/payments/includedNote';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { CheckoutSheet, useIsTight } from '../CheckoutSheet';
import { useBegunSplit } from '../split/begunSplit';
import { itemsCaption } from './chargeTexts';
import { ChargeAdditionalOptions } from './components/ChargeAdditionalOptions';
import { ChargeBreakdown } from './components/ChargeBreakdown';
import { ChargeFooter } from './components/ChargeFooter';
import { ChargeMethodDetails } from './components/ChargeMethodDetails';
import { ChargeMethods } from './components/ChargeMethods';
import { ChargeSecondarySheets, type SecondarySheet } from './components/ChargeSecondarySheets';
import { ChargeTip } from './components/ChargeTip';
import { useChargeTotals } from './useChargeTotals';
import { usePromotionPreview } from './usePromotionPreview';

type CartChargeSheetProps = {
  checkout: PosCheckout;
  headerLeft?: ReactNode;
  headerAccessory?: ReactNode;
  onBack?: () => void;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

export function CartChargeSheet({
  checkout,
  headerLeft,
  headerAccessory,
  onBack,
  onClose,
  onDone,
}: CartChargeSheetProps) {
  const promotion = usePromotionPreview(checkout.couponCode, checkout.error);
  const totals = useChargeTotals(checkout, promotion);
  const isSplitBegun = useBegunSplit() !== null;
  const [upper, setUpper] = useState<SecondarySheet>(null);
  const isTight = useIsTight();
  const { isLow } = useBreakpoint();
  const { surcharge, tip, grandTotal } = totals.breakdown;
  const caption = itemsCaption(totals.itemCount);
  // In the footer it would cover the change.
  const isBreakdownBelow = isTight || checkout.isCashMethod;
  // What is sent is what was in sight at the press.
  const heldStill = { pointerEvents: checkout.isProcessing ? 'none' : 'auto' } as const;
  const column = isLow ? styles.half : styles.whole;

  async function charge() {
    if (await checkout.checkout(totals.shown)) onDone();
  }

  return (
    <CheckoutSheet
      title="Cobrar"
      headerLeft={headerLeft}
      description={isTight ? `${caption}: ${formatCLP(grandTotal)}` : undefined}
      headerAccessory={!isTight && headerAccessory}
      onBack={onBack}
      onClose={onClose}
      footer={
        <ChargeFooter
          checkout={checkout}
          totals={totals}
          hasBreakdown={!isBreakdownBelow}
          onCharge={() => void charge()}
          onContinueSplit={isSplitBegun ? () => setUpper('split') : undefined}
        />
      }
      sheets={
        <ChargeSecondarySheets
          open={upper}
          onClose={() => setUpper(null)}
          checkout={checkout}
          totals={totals}
          onDone={onDone}
        />
      }
    >
      {isTight ? null : (
        <ChargeAmountHero
          caption={caption}
          amount={grandTotal}
          note={includedNote(surcharge, tip)}
        />
      )}
      <View style={[styles.payment, heldStill]}>
        <View style={column}>
          <ChargeMethods checkout={checkout} onSplit={() => setUpper('split')} />
        </View>
        <View style={column}>
          <ChargeTip checkout={checkout} base={totals.total} />
          <ChargeMethodDetails
            checkout={checkout}
            cash={totals.cash}
            total={grandTotal}
            onScanGiftCard={() => setUpper('scanner')}
          />
        </View>
      </View>
      <View style={heldStill}>
        <ChargeAdditionalOptions
          checkout={checkout}
          totals={totals}
          onOpenDiscount={() => setUpper('discount')}
          onOpenLoyalty={() => setUpper('loyalty')}
        />
      </View>
      {isBreakdownBelow ? <ChargeBreakdown {...totals.breakdown} /> : null}
    </CheckoutSheet>
  );
}

const styles = StyleSheet.create({
  payment: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: space.md,
  },
  whole: { width: '100%', gap: space.md },
  half: { width: '48.5%', gap: space.md },
});
