/*
 * Heads the card of one part with its number, a line about its state and, where the parent allows
 * it, a button that removes it. It holds no state and decides nothing itself.
 */
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space, withAlpha } from '@/ui/tokens';

type SplitLineHeaderProps = {
  /** Counted from 1. */
  position: number;
  subtitle: string;
  /**
   * Left out, there is no bin. The card leaves it out for the last remaining part and for one that
   * has been sent.
   */
  onRemove?: () => void;
};

/**
 * The badge is hidden from screen readers, since the title beside it says the same number. The bin
 * has no text, so its label names the part it removes.
 */
export function SplitLineHeader({ position, subtitle, onRemove }: SplitLineHeaderProps) {
  const appColor = useAppColor();
  return (
    <View style={styles.header}>
      <View aria-hidden style={[styles.badge, { backgroundColor: withAlpha(appColor, 0.16) }]}>
        <Text style={[styles.strong, { color: appColor }]}>{position}</Text>
      </View>
      <View style={styles.texts}>
        <Text style={styles.strong}>{`Parte ${position}`}</Text>
        <Text variant="caption" tone="muted">
          {subtitle}
        </Text>
      </View>
      {onRemove ? (
        <Pressable
          role="button"
          aria-label={`Eliminar la parte ${position}`}
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <Trash2 size={18} color={colors.danger} />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * Badge and bin are circles: each radius is half the side, 16 of 32 and 22 of 44, and has to
 * change with it.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  badge: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
  },
  texts: { flex: 1 },
  strong: { fontWeight: font.weight.bold },
  remove: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  pressed: { opacity: 0.7 },
});
