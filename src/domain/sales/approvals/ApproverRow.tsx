/*
 * Shows one person as a pressable row, for a list that closes on a tap as well as for one that
 * keeps the choice visible.
 */
import Check from 'lucide-react-native/icons/check';
import { StyleSheet } from 'react-native';
import { PersonAvatar, PressableScale, productInitial, Text, useAppColor } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

type ApproverRowProps = {
  name: string;
  /** Only where the choice stays on screen. */
  isPicked?: boolean;
  onPress: () => void;
};

/**
 * Leaving out `isPicked` differs from passing false: undefined makes a plain button, while false
 * makes an unchecked radio. The picked background appends two alpha digits to the app colour,
 * which needs that colour to be a six-digit hex string.
 */
export function ApproverRow({ name, isPicked, onPress }: ApproverRowProps) {
  const appColor = useAppColor();
  return (
    <PressableScale
      role={isPicked === undefined ? 'button' : 'radio'}
      aria-label={`Autoriza ${name}`}
      aria-checked={isPicked}
      onPress={onPress}
      style={[styles.row, isPicked && { borderColor: appColor, backgroundColor: `${appColor}14` }]}
    >
      <PersonAvatar name={name} initials={productInitial(name)} size={36} />
      <Text style={styles.name}>{name}</Text>
      {isPicked ? <Check size={20} color={appColor} /> : null}
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  name: { flex: 1, fontWeight: font.weight.medium },
});
