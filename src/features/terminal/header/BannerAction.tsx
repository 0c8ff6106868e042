/*
 * Draws a small text button for a banner, with a spoken label of its own because the visible title
 * may be a single word.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius } from '@/ui/tokens';

type BannerActionProps = { title: string; label: string; color?: string; onPress: () => void };

export function BannerAction({
  title,
  label,
  color = colors.textMuted,
  onPress,
}: BannerActionProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && styles.pressed]}
    >
      <Text variant="caption" style={[styles.title, { color }]}>
        {title}
      </Text>
    </Pressable>
  );
}

/**
 * The height of 44 and a hitSlop of 8 above and below ask for a touch area 60 high, though the
 * text is only a caption.
 */
const styles = StyleSheet.create({
  action: { height: 44, justifyContent: 'center', borderRadius: radius.sm },
  title: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.6 },
});
