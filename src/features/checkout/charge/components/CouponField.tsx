/*
 * Takes a promotional code and shows what the preview says of it. The code is cleaned on its way
 * up to the parent, and comes back as the field's value.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { withoutBlanks } from '@/core/text/typedCodes';
import { Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { minus } from '../chargeTexts';
import type { PromotionPreview } from '../usePromotionPreview';

type CouponFieldProps = {
  code: string;
  onChange: (code: string) => void;
  promotion: PromotionPreview;
};

export function CouponField({ code, onChange, promotion }: CouponFieldProps) {
  // The default covers only a missing reason; whatever reason the preview gives is shown instead.
  const { discount, couponValid, couponReason = 'Cupón no válido' } = promotion;
  // `couponValid` has three states: `false` shows the error, `true` the confirmation, and
  // `undefined` neither. A valid coupon may come with a discount of 0, and then no amount is
  // printed beside it.
  return (
    <View style={styles.coupon}>
      <TextField
        label="Cupón o código promocional"
        placeholder="Ingresar código"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={40}
        value={code}
        onChangeText={(text) => onChange(withoutBlanks(text).toUpperCase())}
        error={couponValid === false ? couponReason : undefined}
      />
      {couponValid ? (
        <View accessible aria-live="polite" style={styles.applied}>
          <CircleCheck size={16} color={colors.success} />
          <Text variant="caption" tone="success">
            {discount > 0 ? `Cupón aplicado · ${minus(discount)}` : 'Cupón aplicado'}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  coupon: { gap: space.sm },
  applied: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
