/*
 * Draws the sheet that charges the cart, from the sum and the ways to pay down to the footer with
 * its button. The checkout and the promotion preview go into one set of totals, and the form,
 * breakdown, footer and upper sheets all read from it, so they agree on the sum. A press in the
 * footer hands the shown totals to the checkout along with onDone. Discounts, loyalty, the scanner
 * and the split open on top, one at a time. Much of the rest decides where things go when the
 * screen is tight or low.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { PaidDepositsAtTable } from '@/domain/room/reservations/PaidDeposits';
import { CartNameDebtNote } from '@/domain/room/tables/NameDebtNote';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { ChargeAmountHero } from '@/domain/sales/payments/blocks/ChargeAmountHero';
import { includedNote } from '@/domain/sales/payments/includedNote';
import { TenderForm } from '@/domain/sales/payments/tender/TenderForm';
import { Callout, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { AsItWas } from '@/ui/screen/AsItWas';
import { colors, space } from '@/ui/tokens';
import { CheckoutSheet, useIsTight } from '../CheckoutSheet';
import { useBegunSplit, useBegunTip } from '../split/begunSplit';
import { isSplitOffered, SplitButton } from '../split/SplitButton';
import { EARLIER_CHARGE, itemsCaption, SPLIT_BEGUN } from './chargeTexts';
import { ChargeAdditionalOptions } from './components/ChargeAdditionalOptions';
import { ChargeBreakdown } from './components/ChargeBreakdown';
import { ChargeFooter } from './components/ChargeFooter';
import { ChargeSecondarySheets, type SecondarySheet } from './components/ChargeSecondarySheets';
import { PromotionsMissingNote } from './components/PromotionsMissingNote';
import { useChargeTotals } from './useChargeTotals';
import { useEarlierCharge } from './useEarlierCharge';
import { usePromotionPreview } from './usePromotionPreview';

type CartChargeSheetProps = {
  checkout: PosCheckout;
  headerLeft?: ReactNode;
  /**
   * Left out on a tight screen, where the header carries the sum.
   */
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
  // Needs the preview from the line above, so the order of these two calls matters.
  const totals = useChargeTotals(checkout, promotion);
  // A begun split changes more than the button: the caption, the note under the sum and the footer
  // follow it, and the warning about an earlier charge stays away.
  const isSplitBegun = useBegunSplit() !== null;
  useBegunTip(isSplitBegun, checkout);
  // Null when there is nothing to tell. 'paid' marks the footer as paid with or without network,
  // the two "BeforeChange" cases only while online.
  const earlierCharge = useEarlierCharge(checkout);
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  // Null while no sheet lies on top. As it is a single value, opening one replaces another.
  const [upper, setUpper] = useState<SecondarySheet>(null);
  const isTight = useIsTight();
  const { isLow } = useBreakpoint();
  const { fontScale } = useWindowDimensions();
  const isOnline = useIsOnline();
  // Without network, the press may charge what is on the screen.
  const isSettledFirst =
    isOnline && (earlierCharge === 'paidBeforeChange' || earlierCharge === 'partPaidBeforeChange');
  // The grand total is what people see as the sum. The form gets it next to totals.total, which it
  // takes as its base.
  const { surcharge, tip, grandTotal } = totals.breakdown;
  const caption = itemsCaption(totals.itemCount, isSplitBegun || earlierCharge !== null);
  // In the footer, the cash takes its place.
  const isBreakdownBelow = isTight || checkout.isCashMethod;
  // What is sent is what was in sight at the press.
  const heldStill = {
    gap: space.md,
    pointerEvents: checkout.isProcessing ? 'none' : 'auto',
  } as const;

  // With a single method, or a tender that offers no split, this is null and each place below
  // stays empty.
  const splitButton =
    checkout.methods.length > 1 && isSplitOffered(checkout.tender) ? (
      <SplitButton disabled={checkout.isProcessing} onPress={() => setUpper('split')} />
    ) : null;
  // A row less keeps the options below in sight. Large letters have no room there.
  const fitsBesideMethods =
    fontScale < 1.2 && !checkout.methodPicked && checkout.methods.length % 2 === 1;
  // The button has exactly one place at a time. With three methods, none picked and normal
  // letters, 3 % 2 is 1 and it sits beside them. With four, or once one is picked, it goes into
  // the form on a roomy screen; on a tight one it ends the column, or follows the form if the
  // screen is low as well. A change to one of these conditions has to keep the others in step, or
  // the button shows twice or not at all.
  const isSplitBelow = isTight && !fitsBesideMethods;

  /** They come and go while somebody aims at a way to pay. On a turned phone, a footer that grows covers those. */
  const notes = (
    <>
      <PaidDepositsAtTable tableId={tableId} />
      <CartNameDebtNote style={styles.centered} />
      <PromotionsMissingNote promotion={totals.promotion} />
    </>
  );

  // The warning about an earlier charge also gives way to an error of the checkout, so the two
  // don't compete. It doesn't depend on the network, unlike what the footer is told.
  return (
    // What was sold has left the cart before its sheet is out of sight.
    <AsItWas isKept={totals.itemCount === 0}>
      <CheckoutSheet
        title="Cobrar"
        headerLeft={headerLeft}
        description={isTight ? caption : undefined}
        figure={isTight ? formatCLP(grandTotal) : undefined}
        headerAccessory={!isTight && headerAccessory}
        onBack={onBack}
        onClose={onClose}
        footer={
          <>
            {isLow ? null : notes}
            {isTight && isSplitBegun ? (
              <Text variant="caption" style={styles.missing}>
                {SPLIT_BEGUN}
              </Text>
            ) : null}
            <ChargeFooter
              checkout={checkout}
              totals={totals}
              hasBreakdown={!isBreakdownBelow}
              isPaid={earlierCharge === 'paid' || isSettledFirst}
              onCharge={() => void checkout.checkout(totals.shown, onDone)}
              onContinueSplit={isSplitBegun ? () => setUpper('split') : undefined}
            />
          </>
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
            note={isSplitBegun ? SPLIT_BEGUN : includedNote(surcharge, tip)}
          />
        )}
        {earlierCharge && !isSplitBegun && !checkout.error ? (
          <Callout variant="warning" {...EARLIER_CHARGE[earlierCharge]} />
        ) : null}
        <View style={heldStill}>
          <TenderForm
            tender={checkout.tender}
            base={totals.total}
            total={grandTotal}
            tipLabel={checkout.tipMandatory ? 'Propina obligatoria' : undefined}
            onScanGiftCard={() => setUpper('scanner')}
            besideMethods={fitsBesideMethods && splitButton}
            lastInColumn={
              <>
                {isSplitBelow && !isLow ? splitButton : null}
                {/* At the same place on a phone that is turned, or a coupon is gone while it is typed. */}
                <ChargeAdditionalOptions
                  checkout={checkout}
                  totals={totals}
                  onOpenDiscount={() => setUpper('discount')}
                  onOpenLoyalty={() => setUpper('loyalty')}
                />
                {isLow ? notes : null}
              </>
            }
          >
            {isTight || fitsBesideMethods ? null : splitButton}
          </TenderForm>
          {isSplitBelow && isLow ? splitButton : null}
        </View>
        {isBreakdownBelow ? <ChargeBreakdown {...totals.breakdown} /> : null}
      </CheckoutSheet>
    </AsItWas>
  );
}

const styles = StyleSheet.create({
  centered: { textAlign: 'center' },
  missing: { color: colors.warning, textAlign: 'center' },
});
