/*
 * Draws the switch itself: a track that changes colour and a thumb that slides. A press reports
 * the opposite of the current value and changes nothing here, so the thumb moves once the caller
 * passes the new value in.
 */
import { StyleSheet } from 'react-native';
import Animated, { type CSSTransitionProperties, useReducedMotion } from 'react-native-reanimated';
import { useOnColor } from '../appColor';
import { Pressable } from '../motion/Pressable';
import { useJob } from '../toast/useJob';
import { colors } from '../tokens';

/**
 * Smaller than a comfortable target, so the pressable's hitSlop adds 10 on each side: 70 by 50.
 */
const TRACK = { width: 50, height: 30 };
const GAP = 3;
/**
 * 30 - 2 * 3 = 24, which leaves the same gap above and below the thumb. Switched on, it moves by
 * 50 - 24 - 6 = 20.
 */
const THUMB_SIZE = TRACK.height - 2 * GAP;

type ToggleProps = {
  label: string;
  hint?: string;
  value: boolean;
  disabled: boolean;
  onValueChange: (value: boolean) => void;
};

export function Toggle({ label, hint, value, disabled, onValueChange }: ToggleProps) {
  const onColor = useOnColor();
  // With reduced motion the transitions are left out, and the switch jumps to its new state.
  const isStill = useReducedMotion();
  const job = useJob();
  return (
    <Pressable
      role="switch"
      aria-label={label}
      accessibilityHint={hint}
      aria-checked={value}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={10}
      onPress={() => {
        // Comes first, so the job has begun by the time onValueChange runs.
        job.begin();
        onValueChange(!value);
      }}
    >
      <Animated.View
        style={[
          styles.track,
          !isStill && TRACK_BLEND,
          { backgroundColor: value ? onColor : colors.border },
        ]}
      >
        <Animated.View
          style={[
            styles.thumb,
            !isStill && THUMB_SLIDE,
            { transform: [{ translateX: value ? TRACK.width - THUMB_SIZE - 2 * GAP : 0 }] },
          ]}
        />
      </Animated.View>
    </Pressable>
  );
}

const TRACK_BLEND: CSSTransitionProperties = {
  transitionProperty: 'backgroundColor',
  transitionDuration: 180,
};

/**
 * Lasts as long as the track's blend, so both end together.
 */
const THUMB_SLIDE: CSSTransitionProperties = {
  transitionProperty: 'transform',
  transitionDuration: 180,
  transitionTimingFunction: 'ease-out',
};

const styles = StyleSheet.create({
  track: { ...TRACK, padding: GAP, borderRadius: TRACK.height / 2 },
  thumb: {
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    backgroundColor: '#FFFFFF',
  },
});
