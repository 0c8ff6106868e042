import X from 'lucide-react-native/icons/x';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, type PanGesture } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Pressable } from '../motion/Pressable';
import { COVER_FADE, ScrollCover } from '../screen/ScrollCover';
import { Glass } from '../state/Glass';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';
import { Marquee } from './Marquee';
import { HEADER_TEXT_CAP, SHEET_HEADER_HEIGHT, SHEET_SCRIM } from './sheetTokens';

const GRABBER_REST_W = 36;
const GRABBER_ACTIVE_W = 52;
const TOUCH_SIZE = 44;
/** In letters. Two lines of a longer title need a smaller type. */
const LONG_TITLE = 40;

type SheetHeaderProps = {
  title?: string;
  description?: string;
  onClose: () => void;
  left?: ReactNode;
  /** 0 at rest, 1 while the sheet is dragged. */
  dragging: SharedValue<number>;
  dragGesture: PanGesture;
  /** Of what stands under the title. */
  accessoryHeight: number;
};

/** The band over the top of a sheet: whatever is no control in it drags the sheet. */
export function SheetHeader({
  title,
  description,
  onClose,
  left,
  dragging,
  dragGesture,
  accessoryHeight,
}: SheetHeaderProps) {
  return (
    <View style={[styles.band, { height: SHEET_HEADER_HEIGHT + accessoryHeight }]}>
      <ScrollCover color={SHEET_SCRIM} />
      <GestureDetector gesture={dragGesture}>
        <View style={styles.dragArea}>
          <Grabber dragging={dragging} />
        </View>
      </GestureDetector>
      <View style={styles.titles}>
        {title ? (
          <Text
            role="heading"
            aria-level={1}
            numberOfLines={description ? 1 : 2}
            maxFontSizeMultiplier={HEADER_TEXT_CAP}
            style={[styles.title, !description && title.length > LONG_TITLE && styles.longTitle]}
          >
            {title}
          </Text>
        ) : null}
        {description ? <Marquee text={description} style={styles.description} /> : null}
      </View>
      <View style={styles.controls}>
        {left ?? <View style={styles.noLeft} />}
        <CloseButton onPress={onClose} />
      </View>
    </View>
  );
}

function Grabber({ dragging }: { dragging: SharedValue<number> }) {
  const look = useAnimatedStyle(() => ({
    width: GRABBER_REST_W + (GRABBER_ACTIVE_W - GRABBER_REST_W) * dragging.value,
    opacity: 0.28 + 0.32 * dragging.value,
  }));
  return <Animated.View style={[styles.grabber, look]} />;
}

function CloseButton({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Cerrar"
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Glass style={styles.close}>
        <X size={20} color={colors.text} />
      </Glass>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  dragArea: {
    position: 'absolute',
    inset: 0,
    bottom: COVER_FADE,
    alignItems: 'center',
    paddingTop: 10,
  },
  grabber: { height: 5, borderRadius: 3, backgroundColor: '#FFFFFF' },
  titles: {
    position: 'absolute',
    top: 12,
    left: 60,
    right: 60,
    height: 44,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  title: { fontSize: font.size.md, fontWeight: font.weight.black, textAlign: 'center' },
  longTitle: { fontSize: font.size.xs },
  description: { fontSize: font.size.xs },
  controls: {
    position: 'absolute',
    top: 12,
    left: space.md,
    right: space.md,
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  noLeft: { width: TOUCH_SIZE, pointerEvents: 'none' },
  close: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    borderRadius: TOUCH_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
});
