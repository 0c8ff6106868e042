import { LinearGradient } from 'expo-linear-gradient';
import X from 'lucide-react-native/icons/x';
import { useEffect, useEffectEvent } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, radius, space, withAlpha } from '../tokens';
import { ToastCountdown } from './ToastCountdown';
import { TOAST_LOOKS, toastHaptic } from './toastLooks';
import type { Toast } from './toasts';
import { useToastMotion } from './useToastMotion';

const DISC = 34;

type ToastCardProps = {
  item: Toast;
  depth: number;
  /** Where something has to stay in sight: good news is told by its title alone. */
  isBrief: boolean;
  onDismiss: (id: string) => void;
  onExited: (id: string) => void;
};

export function ToastCard({ item, depth, isBrief, onDismiss, onExited }: ToastCardProps) {
  const { id, title, description, timeout, action } = item;
  const { color, icon: Glyph } = TOAST_LOOKS[item.color];
  const { swipe, progress, cardStyle } = useToastMotion({ item, depth, onDismiss, onExited });
  const spoken = description ? `${title}. ${description}` : title;
  const announce = useEffectEvent(() => {
    // It only comes back, after a sheet.
    if (item.isRead) return;
    toastHaptic(item.color);
    AccessibilityInfo.announceForAccessibility(spoken);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each notice is announced once
  useEffect(() => announce(), [item.color, spoken]);
  return (
    <GestureDetector gesture={swipe}>
      <Animated.View
        role="alert"
        aria-label={spoken}
        style={[
          styles.card,
          {
            borderColor: withAlpha(color, 0.18),
            boxShadow: `0px 10px 24px ${withAlpha(color, 0.24)}`,
          },
          cardStyle,
        ]}
      >
        <LinearGradient
          colors={[withAlpha(color, 0.15), withAlpha(color, 0.05), withAlpha(color, 0)]}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={styles.wash}
        />
        <View style={[styles.disc, { backgroundColor: withAlpha(color, 0.12) }]}>
          {timeout > 0 ? <ToastCountdown progress={progress} color={color} size={DISC} /> : null}
          <Glyph size={17} color={color} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {description && !(isBrief && item.color === 'success') ? (
            <Text variant="caption" tone="muted" numberOfLines={7}>
              {description}
            </Text>
          ) : null}
          {action ? (
            <ActionPill
              label={action.label}
              color={color}
              onPress={() => {
                action.onPress();
                onDismiss(id);
              }}
            />
          ) : null}
        </View>
        <Pressable
          role="button"
          aria-label="Cerrar aviso"
          hitSlop={12}
          onPress={() => onDismiss(id)}
          style={styles.close}
        >
          <X size={14} color={colors.textFaint} />
        </Pressable>
      </Animated.View>
    </GestureDetector>
  );
}

type ActionPillProps = { label: string; color: string; onPress: () => void };

function ActionPill({ label, color, onPress }: ActionPillProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [
        styles.action,
        { backgroundColor: withAlpha(color, 0.14), borderColor: withAlpha(color, 0.24) },
        pressed && styles.pressed,
      ]}
    >
      <Text variant="caption" style={[styles.actionLabel, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.md,
    padding: space.md,
    borderRadius: 22,
    borderWidth: 1,
    backgroundColor: colors.surfaceAlt,
  },
  wash: { position: 'absolute', inset: 0, borderRadius: 21, pointerEvents: 'none' },
  disc: {
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, minHeight: DISC, justifyContent: 'center', gap: 2 },
  title: { fontWeight: font.weight.bold },
  action: {
    alignSelf: 'flex-start',
    marginTop: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 5,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  actionLabel: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
  close: { width: 28, height: 28, marginTop: 3, alignItems: 'center', justifyContent: 'center' },
});
