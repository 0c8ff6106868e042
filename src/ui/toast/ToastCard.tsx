/*
 * Draws one notice as a tinted card with its icon, texts, an optional action and a close button,
 * and has it spoken and felt once when it appears. The close button and the action report to
 * `onDismiss` with the notice's id, while swiping and the way in and out are left to
 * `useToastMotion`. A notice with a timeout shows a ring that runs down around its icon. One
 * without a timeout stays, and is marked as read after it has been on screen for a while.
 */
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
import { ToastTexts, type ToldToast } from './ToastTexts';
import { TOAST_LOOKS, toastHaptic } from './toastLooks';
import { markRead } from './toasts';
import { useToastMotion } from './useToastMotion';

/**
 * The disc and the countdown ring share this size, so that the ring runs along the disc's edge.
 */
const DISC = 34;
/** As long as a failure that passes. */
const READ_AFTER_MS = 6000;

/**
 * `depth` is the card's place in the column, 0 for the first. `onExited` is not called in this
 * component but handed on to `useToastMotion`.
 */
type ToastCardProps = ToldToast & {
  depth: number;
  onDismiss: (id: string) => void;
  onExited: (id: string) => void;
};

export function ToastCard({
  item,
  depth,
  isBrief,
  isOneLine,
  onDismiss,
  onExited,
}: ToastCardProps) {
  const { id, title, description, timeout, since, action } = item;
  // `item.color` is a key into the looks, not a colour to draw with. The drawn one is `color`, and
  // each tint of the card is made from it.
  const { color, icon: Glyph } = TOAST_LOOKS[item.color];
  const { swipe, dragStyle, passageStyle } = useToastMotion({ item, depth, onDismiss, onExited });
  // Title and description are read as two sentences: "Guardado" and "Mesa 4" become "Guardado.
  // Mesa 4".
  const spoken = description ? `${title}. ${description}` : title;
  // As an effect event it sees the latest item without making the effect depend on it. So the
  // notice speaks on mounting and when its colour or words change, but a new `isRead` or timeout
  // alone does not repeat it.
  const announce = useEffectEvent(() => {
    // It only comes back, after a sheet.
    if (item.isRead) return;
    toastHaptic(item.color);
    AccessibilityInfo.announceForAccessibility(spoken);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each notice is announced once
  useEffect(() => announce(), [item.color, spoken]);
  // While it has to wait for a place, nobody reads it.
  useEffect(() => {
    // A passing notice needs no mark, as its own time ends it. For one that stays, the time counts
    // from when the card is mounted: a card taken away after four seconds clears its timer, and
    // has the full six again when it comes back.
    if (timeout > 0) return;
    const timer = setTimeout(markRead, READ_AFTER_MS, id);
    return () => clearTimeout(timer);
  }, [id, timeout]);
  return (
    <Animated.View style={passageStyle}>
      <GestureDetector gesture={swipe}>
        <Animated.View
          role="alert"
          aria-label={spoken}
          style={[
            styles.card,
            isOneLine && styles.flat,
            {
              borderColor: withAlpha(color, 0.18),
              boxShadow: `0px 10px 24px ${withAlpha(color, 0.24)}`,
            },
            dragStyle,
          ]}
        >
          <LinearGradient
            colors={[withAlpha(color, 0.15), withAlpha(color, 0.05), withAlpha(color, 0)]}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 1 }}
            style={styles.wash}
          />
          {isOneLine ? null : (
            <View style={[styles.disc, { backgroundColor: withAlpha(color, 0.12) }]}>
              {timeout > 0 ? (
                <ToastCountdown timeout={timeout} since={since} color={color} size={DISC} />
              ) : null}
              <Glyph size={17} color={color} />
            </View>
          )}
          <ToastTexts item={item} isBrief={isBrief} isOneLine={isOneLine}>
            {action ? (
              <ActionPill
                label={action.label}
                color={color}
                isBeside={isOneLine}
                onPress={() => {
                  // The action runs before the notice goes. If it throws, `onDismiss` is not
                  // reached and the notice stays; a promise it returns is not waited for.
                  action.onPress();
                  onDismiss(id);
                }}
              />
            ) : null}
          </ToastTexts>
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
    </Animated.View>
  );
}

/**
 * `isBeside` is set for a card of one line, where the button has no row of its own.
 */
type ActionPillProps = {
  label: string;
  color: string;
  /** In the line of the title. */
  isBeside: boolean;
  /**
   * The pill knows nothing of the notice. That a press also dismisses it is up to the card.
   */
  onPress: () => void;
};

/**
 * One colour serves for the label, the fill and the border, at rising strength from fill to label.
 * `beside` has to come after `action` in the list, as it takes back the margin on top and narrows
 * the padding.
 */
function ActionPill({ label, color, isBeside, onPress }: ActionPillProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [
        styles.action,
        isBeside && styles.beside,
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

/**
 * The wash has a radius of 21 because it lies inside the card's border: 22 less the border's width
 * of 1. With the same radius as the card, its corners would not follow the inner edge.
 */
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
  flat: { gap: space.xs, paddingVertical: space.sm },
  wash: { position: 'absolute', inset: 0, borderRadius: 21, pointerEvents: 'none' },
  disc: {
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  action: {
    alignSelf: 'flex-start',
    marginTop: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 5,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  beside: { marginTop: 0, paddingHorizontal: space.sm },
  actionLabel: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
  close: { width: 28, height: 28, marginTop: 3, alignItems: 'center', justifyContent: 'center' },
});
