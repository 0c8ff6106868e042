/*
 * Draws a brightness slider for an HSV colour and reports changes from touches, keys and screen
 * reader actions. All three end in `onChange` with the same hue and saturation and a `value` kept
 * within 0 to 1. The bar stores nothing, so the thumb moves when the owner passes the new colour
 * back.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, Line, LinearGradient, Stop } from 'react-native-svg';
import { Text } from '../text/Text';
import { space } from '../tokens';
import { type Hsv, hsvToHex } from './hsv';
import { TouchPad } from './TouchPad';

const SIZE = { width: 232, height: 36 };
/**
 * The drawing is 12 + 208 + 12 = 232 wide. The thumb reaches 10 from its centre, radius 9 and half
 * its stroke, so it stays whole at both ends.
 */
const TRACK = { start: 12, length: 208, y: 18, thickness: 12 };
const STEP = 0.05;

/**
 * Key names and accessibility action names share one table, as `step` takes either.
 */
const STEPS: Record<string, number> = {
  increment: STEP,
  ArrowRight: STEP,
  ArrowUp: STEP,
  decrement: -STEP,
  ArrowLeft: -STEP,
  ArrowDown: -STEP,
};

/**
 * A touch beside the track gives a value out of range: x 5 gives about -0.03 and becomes 0, while
 * x 116 gives (116 - 12) / 208 = 0.5.
 */
const clamp = (value: number) => Math.min(1, Math.max(0, value));

type KeyPress = { nativeEvent: { key: string }; preventDefault: () => void };

type BrightnessBarProps = { color: Hsv; disabled: boolean; onChange: (color: Hsv) => void };

export function BrightnessBar({ color, disabled, onChange }: BrightnessBarProps) {
  const step = (cause: string) => {
    const change = STEPS[cause];
    // A key that is not in the table has no change, and false leaves it to the page.
    if (disabled || !change) return false;
    // At an end the value stays put but the key still counts as used, so an arrow doesn't suddenly
    // scroll the page.
    onChange({ ...color, value: clamp(color.value + change) });
    return true;
  };
  // Every view has key events, but React Native's types don't name them yet.
  const keyboard = {
    onKeyDown: (event: KeyPress) => {
      if (step(event.nativeEvent.key)) event.preventDefault();
    },
  };
  return (
    <View style={styles.bar}>
      <Text variant="caption" tone="muted">
        Brillo
      </Text>
      <TouchPad
        accessible
        role="slider"
        aria-label="Brillo"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(color.value * 100)}
        aria-disabled={disabled}
        tabIndex={disabled ? -1 : 0}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) => void step(nativeEvent.actionName)}
        {...keyboard}
        disabled={disabled}
        onTouch={(x) => onChange({ ...color, value: clamp((x - TRACK.start) / TRACK.length) })}
      >
        <Drawing color={color} />
      </TouchPad>
    </View>
  );
}

/**
 * The gradient is set in the drawing's own coordinates, because a level line has a bounding box
 * without height, on which a gradient sized by the box would not be painted.
 */
function Drawing({ color }: { color: Hsv }) {
  // Several bars can be on one page, and each needs a gradient id of its own.
  const shade = useId();
  const end = TRACK.start + TRACK.length;
  return (
    <Svg {...SIZE}>
      <Defs>
        <LinearGradient id={shade} gradientUnits="userSpaceOnUse" x1={TRACK.start} x2={end}>
          <Stop offset="0" stopColor="#000000" />
          <Stop offset="1" stopColor={hsvToHex({ ...color, value: 1 })} />
        </LinearGradient>
      </Defs>
      <Line
        x1={TRACK.start}
        x2={end}
        y1={TRACK.y}
        y2={TRACK.y}
        stroke={`url(#${shade})`}
        strokeWidth={TRACK.thickness}
        strokeLinecap="round"
      />
      <Circle
        cx={TRACK.start + color.value * TRACK.length}
        cy={TRACK.y}
        r={9}
        fill={hsvToHex(color)}
        stroke="#FFFFFF"
        strokeWidth={2}
      />
    </Svg>
  );
}

const styles = StyleSheet.create({ bar: { gap: space.xs } });
