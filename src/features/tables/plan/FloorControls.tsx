/*
 * Floats two glass bars over the floor plan: one frames all tables, the other zooms out, resets
 * and zooms in. The buttons call what the parent passes and hold no camera logic. The camera is
 * read on the animation thread, and a rounded percentage is carried from there into React state
 * for the label between the zoom buttons.
 */
import Maximize from 'lucide-react-native/icons/maximize';
import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { Glass } from '@/ui/state/Glass';
import { colors, font, radius, space } from '@/ui/tokens';
import type { FloorCamera } from './floorGeometry';

type FloorControlsProps = {
  camera: SharedValue<FloorCamera>;
  /**
   * Moves the zoom bar from the middle to the left.
   */
  isNarrow: boolean;
  fit: () => void;
  zoomIn: () => void;
  zoomOut: () => void;
  reset: () => void;
};

export function FloorControls({
  camera,
  isNarrow,
  fit,
  zoomIn,
  zoomOut,
  reset,
}: FloorControlsProps) {
  const percent = usePercent(camera);
  return (
    <>
      <Glass style={[styles.bar, styles.top]}>
        <Control label="Encuadrar todas las mesas" onPress={fit}>
          <Maximize size={16} color={colors.text} />
          <Text style={styles.word}>Ver todo</Text>
        </Control>
      </Glass>
      <Glass style={[styles.bar, styles.bottom, isNarrow && styles.aside]}>
        <Control label="Alejar plano" onPress={zoomOut}>
          <Minus size={20} color={colors.text} />
        </Control>
        <Control
          label={`Zoom ${percent} por ciento. Restablecer a cien por ciento`}
          onPress={reset}
        >
          <Text style={[styles.word, styles.percent]}>{`${percent}%`}</Text>
        </Control>
        <Control label="Acercar plano" onPress={zoomIn}>
          <Plus size={20} color={colors.text} />
        </Control>
      </Glass>
    </>
  );
}

/** In steps of five: it is the only thing that is drawn again during a pinch. */
function usePercent(camera: SharedValue<FloorCamera>) {
  // Stands until the first reaction reports the real scale.
  const [percent, setPercent] = useState(100);
  // A scale of 0.876 gives 20 × 0.876 = 17.52, rounded to 18, so 90 %. The reaction runs as a
  // worklet and can't set React state directly, hence the scheduling; comparing with the step
  // before keeps most frames of a pinch from crossing threads.
  useAnimatedReaction(
    () => 5 * Math.round(20 * camera.value.scale),
    (next, before) => {
      if (next !== before) scheduleOnRN(setPercent, next);
    },
  );
  return percent;
}

type ControlProps = { label: string; onPress: () => void; children: ReactNode };

/**
 * The label is needed for screen readers, since the plus and minus buttons show just an icon.
 */
const Control = ({ label, onPress, children }: ControlProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.control, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

/**
 * The least width of `percent` keeps a short number from narrowing the bar and shifting the
 * buttons beside it.
 */
const styles = StyleSheet.create({
  bar: { position: 'absolute', flexDirection: 'row', borderRadius: radius.md },
  top: { top: space.sm, right: space.sm },
  bottom: { bottom: space.sm, alignSelf: 'center' },
  aside: { left: space.sm },
  control: {
    minWidth: 48,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.6 },
  word: { fontSize: font.size.sm, fontWeight: font.weight.medium },
  percent: { minWidth: 44, textAlign: 'center' },
});
