import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { Text } from '../text/Text';
import { HEADER_TEXT_CAP } from './sheetTokens';

const PAUSE_MS = 1200;
const MS_PER_PIXEL = 22;
const TOLERANCE = 2;

type MarqueeProps = { text: string; style?: StyleProp<TextStyle> };

/** One line of caption text that scrolls to and fro when it doesn't fit. */
export function Marquee({ text, style }: MarqueeProps) {
  const [boxWidth, setBoxWidth] = useState(0);
  const [textWidth, setTextWidth] = useState(0);
  const isStill = useReducedMotion();
  const scrolls = !isStill && boxWidth > 0 && textWidth > boxWidth + TOLERANCE;
  const scrolled = useMarqueeStyle(scrolls ? textWidth - boxWidth : 0);
  return (
    <View style={styles.box} onLayout={({ nativeEvent }) => setBoxWidth(nativeEvent.layout.width)}>
      <Animated.View style={[scrolls && { width: textWidth }, scrolled]}>
        <Text
          variant="caption"
          tone="muted"
          numberOfLines={1}
          maxFontSizeMultiplier={HEADER_TEXT_CAP}
          style={[style, scrolls ? null : styles.centred]}
        >
          {text}
        </Text>
      </Animated.View>
      <View aria-hidden style={styles.ruler}>
        <Text
          variant="caption"
          numberOfLines={1}
          maxFontSizeMultiplier={HEADER_TEXT_CAP}
          style={style}
          // Browsers report a rounded width, and would cut the end for want of a fraction.
          onLayout={({ nativeEvent }) => setTextWidth(Math.ceil(nativeEvent.layout.width) + 1)}
        >
          {text}
        </Text>
      </View>
    </View>
  );
}

function useMarqueeStyle(distance: number) {
  const shift = useSharedValue(0);
  useEffect(() => {
    if (distance === 0) {
      shift.set(0);
      return;
    }
    const moveTo = (x: number) =>
      withDelay(PAUSE_MS, withTiming(x, { duration: MS_PER_PIXEL * distance }));
    shift.set(0);
    shift.set(withRepeat(withSequence(moveTo(-distance), moveTo(0)), -1));
  }, [distance, shift]);
  return useAnimatedStyle(() => ({ transform: [{ translateX: shift.value }] }));
}

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', overflow: 'hidden' },
  centred: { textAlign: 'center' },
  // Wide enough for any text to take its natural width.
  ruler: { position: 'absolute', flexDirection: 'row', width: 4000, opacity: 0 },
});
