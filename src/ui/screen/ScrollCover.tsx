import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { withAlpha } from '../tokens';

/** The soft edge, where what scrolls can already be seen and touched. */
export const COVER_FADE = 12;

type ScrollCoverProps = {
  color: string;
  /** The end of the screen that it fills. */
  end?: 'top' | 'bottom';
  /** How high the soft edge is. */
  fade?: number;
};

/**
 * Fills a header, or what floats at the lower end, that content scrolls under. What can't be read there
 * can't be touched either, or a tap meant for one of the two would reach the other.
 */
export const ScrollCover = ({ color, end = 'top', fade = COVER_FADE }: ScrollCoverProps) => (
  <View style={[styles.cover, end === 'bottom' && styles.upsideDown]}>
    <View style={[styles.solid, { backgroundColor: color }]} />
    <LinearGradient colors={[color, withAlpha(color, 0)]} style={[styles.fade, { height: fade }]} />
  </View>
);

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  upsideDown: { transform: [{ scaleY: -1 }] },
  solid: { flex: 1 },
  fade: { pointerEvents: 'none' },
});
