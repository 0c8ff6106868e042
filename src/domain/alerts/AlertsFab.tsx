/*
 * Draws a round button with the icon of the worst alert, a badge that counts what needs attention,
 * and a ring that spreads behind it while the tone is danger. Tone and total are worked out anew
 * on each render and handed to the motion hooks, whose styles colour the circle, shake it and move
 * the badge. Where people ask for reduced motion, the entrance and the ring are left out. Without
 * alerts nothing is drawn.
 */
import { StyleSheet } from 'react-native';
import Animated, { css, FadeOut, useReducedMotion } from 'react-native-reanimated';
import { PressableScale, Text } from '@/ui';
import { colors, font } from '@/ui/tokens';
import { alertIcon, onToneColor, type TerminalAlert, worstTone } from './terminalAlerts';
import { useBadgePop, useShake, useToneFill } from './useAlertsFabMotion';

const ALERTS_FAB_SIZE = 44;
/**
 * Caps the badge only: 100 shows as "99+", while the label for screen readers keeps the full
 * total.
 */
const MAX_SHOWN = 99;

type AlertsFabProps = { alerts: readonly TerminalAlert[]; onPress: () => void };

/** How many things need attention on this terminal, and how badly the worst of them does. */
export function AlertsFab({ alerts, onPress }: AlertsFabProps) {
  // An alert with a count of zero still stands for one thing: counts of 0 and 3 make 1 + 3 = 4.
  const total = alerts.reduce((sum, { count }) => sum + Math.max(count, 1), 0);
  const tone = worstTone(alerts);
  const isStill = useReducedMotion();
  const fill = useToneFill(tone, isStill);
  const shake = useShake(isStill);
  const pop = useBadgePop(total);
  const [first] = alerts;
  const worst = alerts.find((alert) => alert.tone === tone);
  // Has to stay below the hooks: React needs the same ones called on every render, also when the
  // list becomes empty.
  if (!first || !worst) return null;
  const Glyph = alertIcon(worst.id);
  return (
    <Animated.View style={isStill ? null : APPEAR} exiting={FadeOut.duration(160)}>
      <PressableScale
        haptic
        scaleTo={0.9}
        hitSlop={10}
        role="button"
        aria-label={`${total} aviso(s). ${first.label}`}
        onPress={onPress}
      >
        {tone === 'danger' && !isStill ? <Animated.View style={[styles.halo, HALO]} /> : null}
        <Animated.View style={[styles.circle, fill, shake]}>
          <Glyph size={20} strokeWidth={2.4} color={onToneColor(tone)} />
        </Animated.View>
        {total > 1 ? (
          <Animated.View style={[styles.badge, { borderColor: colors[tone] }, pop]}>
            <Text style={[styles.total, { color: colors[tone] }]}>
              {total > MAX_SHOWN ? `${MAX_SHOWN}+` : total}
            </Text>
          </Animated.View>
        ) : null}
      </PressableScale>
    </Animated.View>
  );
}

const APPEAR = {
  animationName: css.keyframes({ from: { opacity: 0 }, to: { opacity: 1 } }),
  animationDuration: 220,
} as const;

/**
 * Spreads from 44 to 66 points across while it fades out, then starts over.
 */
const HALO = {
  animationName: css.keyframes({
    from: { opacity: 0.5, transform: [{ scale: 1 }] },
    to: { opacity: 0, transform: [{ scale: 1.5 }] },
  }),
  animationDuration: 1600,
  animationIterationCount: 'infinite',
} as const;

/**
 * Halo and badge are placed absolutely, so neither shifts the circle when it comes or goes.
 */
const styles = StyleSheet.create({
  circle: {
    width: ALERTS_FAB_SIZE,
    height: ALERTS_FAB_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ALERTS_FAB_SIZE / 2,
    borderWidth: 2,
    borderColor: colors.bg,
  },
  halo: {
    position: 'absolute',
    width: ALERTS_FAB_SIZE,
    height: ALERTS_FAB_SIZE,
    borderRadius: ALERTS_FAB_SIZE / 2,
    backgroundColor: colors.danger,
  },
  badge: {
    position: 'absolute',
    top: -4,
    right: -4,
    minWidth: 21,
    height: 21,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: 11,
    borderWidth: 2,
    backgroundColor: colors.bg,
    pointerEvents: 'none',
  },
  total: { fontSize: font.size.xs, lineHeight: 15, fontWeight: font.weight.bold },
});
