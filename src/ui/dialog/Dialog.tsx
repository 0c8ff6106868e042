/*
 * Draws a question or a notice as a card over a dimmed backdrop. Dialog animates both from one
 * progress value and lets long texts scroll, while Buttons draws the answers below them. It keeps
 * no answer and does not close itself: a button calls onAnswer, a tap on the backdrop calls
 * onDismiss, and whoever shows the dialog has to take it away.
 */
import { useId } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { modality } from '@/platform/modality';
import { useIsAppRed } from '../appColor';
import { Button } from '../button/Button';
import { Pressable } from '../motion/Pressable';
import { usePresenceProgress } from '../overlay/usePresenceProgress';
import { Text } from '../text/Text';
import { useKeptClear } from '../toast/keptClear';
import { colors, font, space } from '../tokens';

export type DialogOptions = {
  title: string;
  message?: string;
  confirmLabel: string;
  /** Without it the dialog is a notice with one button. */
  cancelLabel?: string;
  /**
   * Changes the confirm button to the danger look and moves the first focus to the cancel button.
   */
  isDestructive?: boolean;
};

const MOTION = { enter: 'dialog', exitMs: 140 } as const;

/**
 * The two ways out stay apart so that a caller can tell a refusal from a tap outside: askEitherOr
 * resolves the first to false and the second to null.
 */
type DialogProps = DialogOptions & {
  onAnswer: (isConfirmed: boolean) => void;
  onDismiss: () => void;
};

/**
 * What is left in `buttons` is the two labels and the destructive flag, and it goes to Buttons as
 * it is. A new option would land there too unless it is taken out here.
 */
export function Dialog({ title, message, onAnswer, onDismiss, ...buttons }: DialogProps) {
  const progress = usePresenceProgress(MOTION);
  // Nobody should answer a question that a notice hides.
  const question = useKeptClear();
  // Ties the card to its message for screen readers. Without a message the attribute stays empty,
  // so it points at no missing element.
  const messageId = useId();
  const backdrop = useAnimatedStyle(() => ({ opacity: progress.value }));
  // The card grows a little while it fades in: its scale is 0.94 at progress 0, 0.97 halfway and 1
  // at the end. The backdrop fades without scaling.
  const card = useAnimatedStyle(() => ({
    opacity: progress.value,
    transform: [{ scale: 0.94 + 0.06 * progress.value }],
  }));
  return (
    <View style={styles.window}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, backdrop]}>
        <Pressable aria-hidden tabIndex={-1} style={styles.fill} onPress={onDismiss} />
      </Animated.View>
      <Animated.View
        ref={question}
        role="alertdialog"
        aria-modal
        aria-label={title}
        aria-describedby={message && messageId}
        style={[styles.card, card]}
      >
        <ScrollView style={styles.texts} contentContainerStyle={styles.textsContent}>
          <Text variant="subtitle" role="heading" aria-level={1} style={styles.title}>
            {title}
          </Text>
          {message ? (
            <Text id={messageId} tone="muted">
              {message}
            </Text>
          ) : null}
        </ScrollView>
        <Buttons {...buttons} onAnswer={onAnswer} />
      </Animated.View>
    </View>
  );
}

/**
 * The first focus goes to the answer that does no harm: cancel for a destructive question, confirm
 * for the others. An Enter pressed too early then deletes nothing.
 */
function Buttons({
  confirmLabel,
  cancelLabel,
  isDestructive = false,
  onAnswer,
}: Omit<DialogProps, 'title' | 'message' | 'onDismiss'>) {
  // Matters just for a confirm button that is not destructive: the accent background is laid over
  // its primary look. A destructive one keeps the danger variant.
  const isRed = useIsAppRed();
  return (
    <View style={styles.buttons}>
      {cancelLabel ? (
        <Button
          {...(isDestructive && modality.initialFocus)}
          title={cancelLabel}
          variant="secondary"
          style={styles.button}
          onPress={() => onAnswer(false)}
        />
      ) : null}
      <Button
        {...(!isDestructive && modality.initialFocus)}
        title={confirmLabel}
        variant={isDestructive ? 'danger' : 'primary'}
        style={[styles.button, isRed && !isDestructive && styles.harmless]}
        onPress={() => onAnswer(true)}
      />
    </View>
  );
}

/**
 * The card is as tall as its content up to the height of the window. `texts` must not grow, or a
 * short message would stretch it; when space runs out it shrinks and scrolls, and the buttons stay
 * in view.
 */
const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
  backdrop: { backgroundColor: 'rgba(0,0,0,0.6)' },
  fill: { flex: 1 },
  card: {
    width: '100%',
    maxWidth: 400,
    maxHeight: '100%',
    padding: space.xl,
    gap: space.xl,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.07)',
    backgroundColor: colors.dockSurface,
    boxShadow: '0px 16px 40px rgba(0,0,0,0.5)',
  },
  texts: { flexGrow: 0 },
  textsContent: { gap: space.sm },
  title: { fontWeight: font.weight.bold },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  button: { flexGrow: 1, maxWidth: '100%' },
  harmless: { backgroundColor: colors.accent },
});
