import { Button } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, space } from '@/ui/tokens';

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
  return (
    <Button
      title={`${label} (${count})`}
      accessibilityLabel={`${label}, ${count}`}
      variant="secondary"
      size="md"
      leading={<Glyph size={18} color={isDisabled ? colors.textFaint : colors.text} />}
      disabled={isDisabled}
      onPress={onPress}
      // Two stand side by side on a phone, with a count each: the longer label needs the wider one.
      style={{ flexGrow: 1, flexShrink: 1, paddingHorizontal: space.sm }}
    />
  );
}
