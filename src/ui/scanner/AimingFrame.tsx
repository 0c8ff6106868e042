/*
 * Draws four corner marks, centred over whatever lies behind them. The outer view fills its parent
 * and lets touches through; the inner one takes 68% of the width and gets its height from the
 * aspect ratio. Over a parent 400 wide, that is 272 by about 201.
 */
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';

const ARM = 28;
const THICKNESS = 3;
/**
 * Negative, so each mark starts 2 outside the frame; of its line, 3 thick, 1 falls inside.
 */
const OUTSET = -2;
const ROUNDING = 12;

/** Four corner marks where the code should be held. */
export function AimingFrame() {
  return (
    <View style={styles.window}>
      <View style={styles.frame}>
        <Corner vertical="top" horizontal="left" />
        <Corner vertical="top" horizontal="right" />
        <Corner vertical="bottom" horizontal="left" />
        <Corner vertical="bottom" horizontal="right" />
      </View>
    </View>
  );
}

type CornerProps = { vertical: 'top' | 'bottom'; horizontal: 'left' | 'right' };

/**
 * One vertical and one horizontal style give two borders that meet, and only the corner where they
 * meet is rounded. The other three conditions yield false, which a style list skips.
 */
function Corner({ vertical, horizontal }: CornerProps) {
  const borderColor = useAppColor();
  return (
    <View
      style={[
        styles.corner,
        { borderColor },
        vertical === 'top' ? styles.top : styles.bottom,
        horizontal === 'left' ? styles.left : styles.right,
        vertical === 'top' && horizontal === 'left' && { borderTopLeftRadius: ROUNDING },
        vertical === 'top' && horizontal === 'right' && { borderTopRightRadius: ROUNDING },
        vertical === 'bottom' && horizontal === 'left' && { borderBottomLeftRadius: ROUNDING },
        vertical === 'bottom' && horizontal === 'right' && { borderBottomRightRadius: ROUNDING },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  window: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  frame: { width: '68%', aspectRatio: 1.35 },
  corner: { position: 'absolute', width: ARM, height: ARM },
  top: { top: OUTSET, borderTopWidth: THICKNESS },
  bottom: { bottom: OUTSET, borderBottomWidth: THICKNESS },
  left: { left: OUTSET, borderLeftWidth: THICKNESS },
  right: { right: OUTSET, borderRightWidth: THICKNESS },
});
