/*
 * Draws a band with the name of the chosen thing, an optional detail and a button for choosing
 * another. It holds no choice itself: the caller passes what is shown, and a press goes through
 * the form's leave check before the caller hears of it.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import { StyleSheet, View } from 'react-native';
import { ProductMonogram, Text, tabularNums, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { useLeaveForm } from '@/ui/sheet/typedWork';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type PickedContextBarProps = {
  name: string;
  detail?: string;
  /** The app's colour without it. */
  tone?: string;
  /** It can't be exchanged right now. */
  disabled?: boolean;
  onChange: () => void;
};

/** Heads a screen that is about one chosen thing, with the way back to choosing. */
export function PickedContextBar({
  name,
  detail,
  tone,
  disabled = false,
  onChange,
}: PickedContextBarProps) {
  const appColor = useAppColor();
  // One colour serves twice: at a tenth of its strength behind the band, and in full for the
  // detail.
  const color = tone ?? appColor;
  // The press hands onChange to this instead of calling it, so typed work has its say before the
  // choice is given up.
  const leaveForm = useLeaveForm();
  return (
    <View style={[styles.band, { backgroundColor: withAlpha(color, 0.1) }]}>
      <ProductMonogram name={name} size={40} />
      <View style={styles.texts}>
        <Text numberOfLines={3} style={styles.strong}>
          {name}
        </Text>
        {detail ? (
          <Text variant="caption" style={[tabularNums, { color }]}>
            {detail}
          </Text>
        ) : null}
      </View>
      <Pressable
        role="button"
        aria-label="Elegir otro"
        aria-disabled={disabled}
        disabled={disabled}
        hitSlop={6}
        onPress={() => leaveForm(onChange)}
        style={({ pressed }) => [styles.change, (pressed || disabled) && styles.faded]}
      >
        <ArrowLeftRight size={14} color={colors.text} />
        <Text variant="caption" style={styles.strong}>
          Cambiar
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * With minWidth 0 the texts can shrink, so a long name wraps within its three lines and leaves the
 * button its room. The button is at least 36 high, and its hitSlop of 6 above and below makes that
 * 48 to the finger.
 */
const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  change: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 36,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    backgroundColor: colors.fieldFocus,
  },
  faded: { opacity: 0.6 },
});
