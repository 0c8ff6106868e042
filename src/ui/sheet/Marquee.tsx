import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import Animated, { type CSSAnimationProperties, useReducedMotion } from 'react-native-reanimated';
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
  return (
    <View style={styles.box} onLayout={({ nativeEvent }) => setBoxWidth(nativeEvent.layout.width)}>
      <Animated.View style={scrolls && [{ width: textWidth }, scrollingBy(textWidth - boxWidth)]}>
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

/** Sheets stay open for long, so that no script moves it. */
function scrollingBy(distance: number): CSSAnimationProperties {
  const start = { transform: [{ translateX: 0 }] };
  const end = { transform: [{ translateX: -distance }] };
  const oneWay = PAUSE_MS + MS_PER_PIXEL * distance;
  const pause = (50 * PAUSE_MS) / oneWay;
  return {
    animationName: {
      '0%': start,
      [`${pause}%`]: start,
      '50%': end,
      [`${50 + pause}%`]: end,
      '100%': start,
    },
    animationDuration: 2 * oneWay,
    animationTimingFunction: 'ease-in-out',
    animationIterationCount: 'infinite',
  };
}

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', overflow: 'hidden' },
  centred: { textAlign: 'center' },
  // Wide enough for any text to take its natural width.
  ruler: { position: 'absolute', flexDirection: 'row', width: 4000, opacity: 0 },
});
