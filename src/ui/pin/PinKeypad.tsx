/*
 * Lets people type a numeric code and hands it to the owner for checking. Screen keys and the
 * keyboard hook feed the same functions, which change one string of digits; the dots and the
 * confirm button follow from its length. The owner answers through props: `isVerifying` disables
 * the keys and both buttons' use meanwhile, and `error` tells of a refusal. The digits stay here
 * after a submit, which is how the next key can tell a refused code from one that is being
 * changed.
 */
import Delete from 'lucide-react-native/icons/delete';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import { Button } from '../button/Button';
import { useBreakpoint } from '../layout/useBreakpoint';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { usePinKeyboard } from './usePinKeyboard';

type PinKeypadProps = {
  title: string | null;
  subtitle: string;
  /** What the code stands for, where that is more than the subtitle says. */
  subject?: string | null;
  /**
   * From this length on the code can be confirmed; with 4 and 6, codes of 4, 5 or 6 digits will
   * do.
   */
  minLength: number;
  maxLength: number;
  confirmLabel: string;
  isVerifying?: boolean;
  /** Null keeps the room for one: keys that move when it comes or goes are missed. */
  error?: string | null;
  /**
   * Gets a string, so a code such as 0123 keeps its leading zero.
   */
  onSubmit: (digits: string) => void;
  onCancel: () => void;
};

const ROWS = [
  ['1', '2', '3'],
  ['4', '5', '6'],
  ['7', '8', '9'],
];

/** A code typed with big keys or a keyboard. A refused one stays until the next digit, which starts anew. */
export function PinKeypad({
  title,
  subtitle,
  subject,
  minLength,
  maxLength,
  confirmLabel,
  isVerifying = false,
  error,
  onSubmit,
  onCancel,
}: PinKeypadProps) {
  const { isLow } = useBreakpoint();
  const [digits, setDigits] = useState('');
  // The code last confirmed. Null before that equals no typed text, so an error shown earlier
  // doesn't make a digit start anew.
  const [submitted, setSubmitted] = useState<string | null>(null);
  // Works on the latest digits, not the drawn ones, so quick keys between two renders all count.
  // With a maximum of 4, a refused 1234 followed by 5 becomes 5. The next digit, 6, gives 56 even
  // while the error still shows, since 5 is no longer what was submitted. A digit beyond the
  // maximum is cut off.
  const type = (digit: string) =>
    setDigits((typed) =>
      error && typed === submitted ? digit : (typed + digit).slice(0, maxLength),
    );
  // Erasing from a refused 1234 leaves 123, which differs from the submitted code, so the next
  // digit is added instead of starting anew. On an empty code it changes nothing.
  const erase = () => setDigits((typed) => typed.slice(0, -1));
  const isComplete = digits.length >= minLength;
  // Remembers what is being sent, for `type` to compare with, and leaves the digits in place while
  // the owner checks them.
  function confirm() {
    setSubmitted(digits);
    onSubmit(digits);
  }
  // The hook is given the same functions as the screen keys. Its confirm doesn't pass through the
  // button, whose `disabled` can't stop it, so a code that is too short gets a function that does
  // nothing.
  const pad = usePinKeyboard({
    isWaiting: !isVerifying,
    digits,
    onDigit: type,
    onErase: erase,
    onConfirm: isComplete ? confirm : () => undefined,
    onRestore: setDigits,
  });
  // Stands below the texts in the low layout and below the keys otherwise. Turning the device
  // moves the buttons to another parent and mounts them anew; the digits live in `PinKeypad` and
  // are kept.
  const actions = (
    <View style={styles.actions}>
      <View style={styles.action}>
        <Button title="Cancelar" variant="secondary" disabled={isVerifying} onPress={onCancel} />
      </View>
      <View style={styles.action}>
        <Button
          title={confirmLabel}
          loading={isVerifying}
          disabled={!isComplete}
          onPress={confirm}
        />
      </View>
    </View>
  );
  // An undefined `error` leaves its line out, while null draws it empty at its minimum height.
  return (
    <View ref={pad} style={[styles.pad, isLow && styles.lowPad]}>
      <View style={[styles.side, isLow && styles.lowSide]}>
        <View style={styles.texts}>
          {title ? (
            <Text variant="subtitle" style={styles.centered}>
              {title}
            </Text>
          ) : null}
          {subject ? <Text style={[styles.centered, styles.subject]}>{subject}</Text> : null}
          <Text variant="caption" tone="muted" style={styles.centered}>
            {subtitle}
          </Text>
        </View>
        <CodeDots count={Math.max(minLength, digits.length)} filled={digits.length} />
        {error === undefined ? null : (
          <Text variant="caption" tone="danger" aria-live="polite" style={styles.error}>
            {error}
          </Text>
        )}
        {isLow ? actions : null}
      </View>
      <View style={[styles.keys, isLow && styles.lowKeys]}>
        {ROWS.map((row) => (
          <View key={row[0]} style={styles.row}>
            {row.map((digit) => (
              <DigitKey key={digit} digit={digit} disabled={isVerifying} onPress={type} />
            ))}
          </View>
        ))}
        <View style={styles.row}>
          <View style={styles.key} />
          <DigitKey digit="0" disabled={isVerifying} onPress={type} />
          <PressableScale
            role="button"
            aria-label="Borrar"
            disabled={isVerifying}
            haptic
            onPress={erase}
            style={styles.key}
          >
            <Delete size={24} color={colors.textMuted} />
          </PressableScale>
        </View>
      </View>
      {isLow ? null : actions}
    </View>
  );
}

/**
 * Shows how many digits are typed, never which, and the label tells screen readers the same. With
 * a minimum of 4, two digits give four dots with two filled, and five digits give five filled
 * ones.
 */
function CodeDots({ count, filled }: { count: number; filled: number }) {
  const backgroundColor = useAppColor();
  return (
    <View role="img" aria-label={`${filled} dígitos escritos`} style={styles.dots}>
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a dot is nothing but its place
        <View key={index} style={[styles.dot, index < filled && { backgroundColor }]} />
      ))}
    </View>
  );
}

type DigitKeyProps = { digit: string; disabled: boolean; onPress: (digit: string) => void };

/**
 * Passes its own digit on, so all number keys can share one handler.
 */
function DigitKey({ digit, disabled, onPress }: DigitKeyProps) {
  return (
    <PressableScale
      role="button"
      disabled={disabled}
      haptic
      onPress={() => onPress(digit)}
      style={[styles.key, styles.digitKey]}
    >
      <Text style={styles.digit}>{digit}</Text>
    </PressableScale>
  );
}

/**
 * Cells in a key row share its width through `flex: 1`. The empty one before the zero takes its
 * third too, which keeps 0 below 8.
 */
const styles = StyleSheet.create({
  pad: { alignSelf: 'center', width: '100%', maxWidth: 360, gap: space.lg },
  // Beside each other on a turned phone, where all of it fits without scrolling.
  lowPad: { maxWidth: 640, flexDirection: 'row', alignItems: 'center', gap: space.xl },
  side: { gap: space.lg },
  lowSide: { flex: 1 },
  // Into the sheet's own padding, or the last row would be cut.
  lowKeys: { flex: 1, maxWidth: 240, marginVertical: -space.md },
  texts: { gap: space.xs },
  centered: { textAlign: 'center' },
  subject: { fontWeight: font.weight.bold },
  error: { minHeight: 54, textAlign: 'center' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: space.md },
  dot: { width: 14, height: 14, borderRadius: 7, backgroundColor: colors.surfaceAlt },
  keys: { gap: space.sm },
  row: { flexDirection: 'row', gap: space.sm },
  key: { flex: 1, height: 60, alignItems: 'center', justifyContent: 'center' },
  digitKey: { borderRadius: radius.md, backgroundColor: colors.field },
  digit: { fontSize: font.size.xl, fontWeight: font.weight.medium },
  actions: { flexDirection: 'row', gap: space.sm },
  action: { flex: 1 },
});
