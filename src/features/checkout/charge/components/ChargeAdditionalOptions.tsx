/*
 * Draws a card that folds away the discount, the loyalty redemption and the coupon, and sums them
 * up in its header. The sums come from the breakdown and the coupon's verdict from the promotion
 * preview, while what is entered is written back through the checkout. Discount and loyalty open
 * sheets that the parent owns, so only the folding is kept here. The header stays visible in both
 * states, so a refused coupon or a running preview shows without unfolding.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Star from 'lucide-react-native/icons/star';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveLoyaltyProgram } from '@/domain/guests/loyalty/loyaltyQueries';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useDiscountButton } from '@/domain/sales/discounts/useDiscountButton';
import { Card, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { useShownWhole } from '@/ui/sheet/shownWhole';
import { colors, font, space } from '@/ui/tokens';
import { minus, optionsSummary } from '../chargeTexts';
import type { ChargeTotals } from '../useChargeTotals';
import { CouponField } from './CouponField';
import { OptionRow } from './OptionRow';

type ChargeAdditionalOptionsProps = {
  checkout: PosCheckout;
  totals: ChargeTotals;
  onOpenDiscount: () => void;
  onOpenLoyalty: () => void;
};

/** Whatever lowers the bill. Most sales do without, so it is folded. */
export function ChargeAdditionalOptions({
  checkout,
  totals: { breakdown, promotion },
  onOpenDiscount,
  onOpenLoyalty,
}: ChargeAdditionalOptionsProps) {
  // The hook decides whether this person gets a discount button and what it says. Without a result
  // the row is left out.
  const discount = useDiscountButton(onOpenDiscount);
  const mayRedeem = useCan('LOYALTY_REDEEM');
  // Undefined until the program is read, so the loyalty row may appear a moment after the card.
  const program = useActiveLoyaltyProgram().data;
  const [isExpanded, setExpanded] = useState(false);
  const { couponCode, setCouponCode, setLoyaltyDraft, isProcessing } = checkout;
  // The credit that counts in the total is what decides about the loyalty row, not the draft in
  // the checkout.
  const { discountAmount, loyaltyCredit } = breakdown;
  // Only `false` turns the header's caption red. While the verdict is undefined the caption keeps
  // its faint tone.
  const { couponValid } = promotion;
  // What was entered by somebody else, or before the program was switched off, can still be taken back.
  const showsLoyalty = loyaltyCredit > 0 || (mayRedeem && Boolean(program));
  // Kept under a capitalised name because JSX takes a lowercase tag for a built-in element.
  const Chevron = isExpanded ? ChevronUp : ChevronDown;
  // The ref sits on a View with `collapsable` off, since Android may otherwise flatten a View that
  // only does layout and leave the ref without a native view.
  const card = useShownWhole(isExpanded);
  // The loyalty row has two uses. Who may redeem gets the sheet; who may not sees the row only
  // while a credit is in place, and pressing it puts the empty draft back. A credit of 1000 then
  // reads "Quitar canje" with "− $1.000" beside it, and the row goes once the credit is zero.
  return (
    <View ref={card} collapsable={false}>
      <Card style={[styles.card, isExpanded && styles.expanded]}>
        <Pressable
          role="button"
          aria-label="Opciones adicionales de cobro"
          aria-expanded={isExpanded}
          onPress={() => setExpanded(!isExpanded)}
          style={({ pressed }) => [styles.header, pressed && styles.pressed]}
        >
          <View style={styles.texts}>
            <Text style={styles.title}>Opciones adicionales</Text>
            <Text
              variant="caption"
              tone={couponValid === false ? 'danger' : 'faint'}
              numberOfLines={1}
            >
              {optionsSummary({ ...breakdown, couponCode, couponValid })}
            </Text>
          </View>
          {promotion.loading ? <ActivityIndicator size="small" color={colors.textMuted} /> : null}
          <Chevron size={18} color={colors.textMuted} />
        </Pressable>
        {isExpanded ? (
          <>
            {discount ? (
              <OptionRow
                icon={BadgePercent}
                label={discount.label}
                value={discountAmount > 0 ? minus(discountAmount) : 'Aplicar'}
                disabled={isProcessing}
                onPress={discount.onPress}
              />
            ) : null}
            {showsLoyalty ? (
              <OptionRow
                icon={Star}
                label={mayRedeem ? 'Fidelización' : 'Quitar canje'}
                value={loyaltyCredit > 0 ? minus(loyaltyCredit) : 'Canjear'}
                onPress={mayRedeem ? onOpenLoyalty : () => setLoyaltyDraft(EMPTY_LOYALTY_DRAFT)}
              />
            ) : null}
            <CouponField code={couponCode} onChange={setCouponCode} promotion={promotion} />
          </>
        ) : null}
      </Card>
    </View>
  );
}

/**
 * `minWidth: 0` lets the text column get narrower than its caption, so a long summary is cut to
 * one line and does not push the chevron out.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm, paddingVertical: space.sm },
  expanded: { paddingBottom: space.lg },
  header: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    outlineOffset: 4,
  },
  texts: { flex: 1, minWidth: 0 },
  title: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.7 },
});
