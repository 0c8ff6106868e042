import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDecimalMoneyInput, normalizeMoneyInput } from '@/core/money/moneyInput';
import {
  couldBeThousands,
  isWhole,
  NOT_IN_PARTS,
  plainQuantity,
  quantityKind,
  readQuantity,
  unitAfter,
  withUnit,
} from '@/core/text/quantity';
import { Text } from '../text/Text';
import type { TextFieldProps } from '../text/TextField';
import { colors, space } from '../tokens';
import { GroupedField } from './GroupedField';

type QuantityFieldProps = TextFieldProps & {
  /** As `readQuantity` holds it; `plainQuantity` makes of it what is sent. */
  value: string;
  /** Tells whether it has decimals. */
  unit: string;
  /** Pieces that are also used in parts, like half a lemon. */
  inParts?: boolean;
  /** Read off a scale, where "1.000" is nothing but a kilo. */
  isWeighed?: boolean;
  /** What a typed minus does where something else on the screen tells the sign. */
  onMinus?: () => void;
};

export function QuantityField({
  value,
  unit,
  inParts = false,
  isWeighed = false,
  error,
  onChangeText,
  onFocus,
  onLeave,
  ...rest
}: QuantityFieldProps) {
  const kind = quantityKind(unit, inParts);
  const hasDecimals = kind !== 'pieces';
  // While somebody types, "1.0" may still become a thousand.
  const [isTyping, setTyping] = useState(false);
  const [doubtful, setDoubtful] = useState<string | null>(null);
  const latest = useRef<string | null>(null);
  const change = (typed: string) => {
    latest.current = typed;
    onChangeText?.(typed);
  };
  return (
    <View style={styles.field}>
      <GroupedField
        keyboardType={hasDecimals ? 'decimal-pad' : 'number-pad'}
        {...rest}
        value={value}
        error={error ?? (hasDecimals || isTyping || isWhole(value) ? undefined : NOT_IN_PARTS)}
        format={formatDecimalMoneyInput}
        read={(text, shown) => readQuantity(text, shown, kind)}
        wholeOnly={hasDecimals ? undefined : NOT_IN_PARTS}
        unit={unitAfter(2, unit)}
        onChangeText={(typed, hasPoint) => {
          const isDoubtful = kind === 'measure' && !isWeighed && hasPoint;
          setDoubtful(isDoubtful && couldBeThousands(typed) ? typed : null);
          change(typed);
        }}
        onFocus={(event) => {
          setTyping(true);
          onFocus?.(event);
        }}
        onLeave={() => {
          setTyping(false);
          // "1,000" could pass for a thousand. A key that isn't drawn yet is not to be lost.
          const plain = plainQuantity(value);
          if (latest.current === value && plain !== value) change(plain);
          onLeave?.();
        }}
      />
      {doubtful && plainQuantity(doubtful) === plainQuantity(value) ? (
        <Text variant="caption" aria-live="polite" style={styles.doubt}>
          {`Son ${withUnit(doubtful, unit)}. Para ${normalizeMoneyInput(doubtful)} ${unit}, escribilo sin punto.`}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xs },
  doubt: { marginLeft: 2, color: colors.warning },
});
