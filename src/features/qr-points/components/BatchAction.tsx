import { useWindowDimensions } from 'react-native';
import { Button } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, space } from '@/ui/tokens';

/** Below it, icons would push the counts of two buttons onto a second line. */
const ICONS_FROM = 380;

type BatchActionProps = {
  icon: Icon;
  label: string;
  /** Of the points that take part. */
  count: number;
  blocked?: boolean;
  onPress: () => void;
};

export function BatchAction({
  icon: Glyph,
  label,
  count,
  blocked = false,
  onPress,
}: BatchActionProps) {
  const isDisabled = blocked || count === 0;
  const hasIcon = useWindowDimensions().width >= ICONS_FROM;
  return (
    <Button
      title={`${label} (${count})`}
      accessibilityLabel={`${label}, ${count}`}
      variant="secondary"
      size="md"
      leading={hasIcon && <Glyph size={18} color={isDisabled ? colors.textFaint : colors.text} />}
      disabled={isDisabled}
      onPress={onPress}
      // Two stand side by side on a phone, with a count each: the longer label needs the wider one.
      style={{ flexGrow: 1, flexShrink: 1, paddingHorizontal: space.sm }}
    />
  );
}
