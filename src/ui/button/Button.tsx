/*
 * Draws a text button and guards what a press may do. The variant and the two flags, disabled and
 * loading, choose one `Look`, whose colours paint the box and the title. A press first begins a
 * job, then asks `showUnread` if the button sends typed numbers, and only then reaches the
 * caller's `onPress`. While loading, the title stays laid out but invisible under the spinner.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, type PressableProps, StyleSheet, View } from 'react-native';
import { type AppControlColors, useAppControlColors } from '../appColor';
import { useShowUnread } from '../money/unreadNumbers';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { useKeptClear } from '../toast/keptClear';
import { useJob } from '../toast/useJob';
import { colors, font, radius, space } from '../tokens';

/** `dangerText` leads to what can't be undone; `danger` is the button that does it. */
type ButtonVariant = 'primary' | 'secondary' | 'ghost' | 'dangerText' | 'danger';

export type ButtonProps = Omit<PressableProps, 'children'> & {
  title: string;
  /**
   * Also decides the default of `sendsTyped`.
   */
  variant?: ButtonVariant;
  size?: 'lg' | 'md';
  /** Blocks presses and shows a spinner in place of the title. */
  loading?: boolean;
  disabled?: boolean;
  /**
   * Stands before the title in the same row, so it is hidden with it while loading.
   */
  leading?: ReactNode;
  /**
   * Stretches over the parent's width; otherwise the button is centred at its own width.
   */
  fullWidth?: boolean;
  /** Waits for numbers that nobody could read. The buttons of other variants lead away, as a rule. */
  sendsTyped?: boolean;
};

/**
 * `fill` is the box and `content` the title. A `leading` node gets neither and brings its own
 * colour.
 */
type Look = { fill: string; content: string };

const inertLook = (variant: ButtonVariant): Look => ({
  // One that is only a text gets no box while it is off.
  fill: variant === 'ghost' || variant === 'dangerText' ? 'transparent' : 'rgba(255,255,255,0.06)',
  content: colors.textFaint,
});

function lookOf(variant: ButtonVariant, controls: AppControlColors): Look {
  // Told by the colour itself. Only a ghost button looks at it, to take the accent of the controls
  // in place of the general one.
  const isCatalog = controls.primary === colors.catalogAction;
  switch (variant) {
    case 'primary':
      return { fill: controls.primary, content: controls.onPrimary };
    case 'secondary':
      return { fill: 'rgba(255,255,255,0.10)', content: colors.text };
    case 'ghost':
      return { fill: 'transparent', content: isCatalog ? controls.accent : colors.accent };
    case 'dangerText':
      return { fill: 'transparent', content: colors.danger };
    case 'danger':
      return { fill: colors.danger, content: colors.onDanger };
  }
}

/**
 * `sendsTyped` reads `variant`, so it has to come after it in the pattern: 'danger' starts at
 * true, 'secondary' at false.
 */
export function Button({
  title,
  variant = 'primary',
  size = 'lg',
  loading = false,
  disabled = false,
  leading,
  fullWidth = true,
  sendsTyped = variant === 'primary' || variant === 'danger',
  style,
  onPress,
  ...rest
}: ButtonProps) {
  const controls = useAppControlColors();
  // Loading wins over disabled: with both set the button keeps its full colours, and only disabled
  // without loading makes it faint.
  const look = disabled && !loading ? inertLook(variant) : lookOf(variant, controls);
  const isBlocked = disabled || loading;
  const view = useKeptClear();
  const job = useJob();
  const showUnread = useShowUnread();
  // `rest` comes after the label, so a caller's `accessibilityLabel` replaces the title. It comes
  // before the ref, `onPress` and the disabled state, so it can't replace those.
  return (
    <Pressable
      role="button"
      accessibilityLabel={title}
      {...rest}
      ref={view}
      onPress={(event) => {
        // Runs before the check below, so also for a press that unread numbers then hold back.
        job.begin();
        // `showUnread` is asked only when `sendsTyped` is true, and its yes drops the press.
        if (!sendsTyped || !showUnread()) onPress?.(event);
      }}
      disabled={isBlocked}
      aria-disabled={isBlocked}
      aria-busy={loading}
      style={(state) => [
        styles.button,
        size === 'lg' ? styles.lg : styles.md,
        fullWidth ? styles.fullWidth : styles.naturalWidth,
        { backgroundColor: look.fill },
        state.pressed && styles.pressed,
        typeof style === 'function' ? style(state) : style,
      ]}
    >
      <View style={[styles.content, loading && styles.hidden]}>
        {leading}
        <Text numberOfLines={2} style={[styles.title, { color: look.content }]}>
          {title}
        </Text>
      </View>
      {loading && (
        <View style={styles.spinner}>
          <ActivityIndicator color={variant === 'primary' ? controls.onPrimary : colors.text} />
        </View>
      )}
    </Pressable>
  );
}

/**
 * In the style array `fullWidth` follows the size, so its side padding replaces that of `lg` and
 * `md`. The caller's style comes last and wins over both.
 */
const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.md },
  lg: { minHeight: 52, paddingHorizontal: space.xl, paddingVertical: space.sm },
  md: { minHeight: 44, paddingHorizontal: space.lg, paddingVertical: space.xs },
  // Long words need the width more than the edges do.
  fullWidth: { alignSelf: 'stretch', paddingHorizontal: space.md },
  naturalWidth: { alignSelf: 'center' },
  pressed: { opacity: 0.85 },
  content: { flexDirection: 'row', alignItems: 'center', gap: space.sm, maxWidth: '100%' },
  // Kept in place while loading, so the button does not change its width.
  hidden: { opacity: 0 },
  title: { flexShrink: 1, fontWeight: font.weight.bold, textAlign: 'center' },
  spinner: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
});
