/*
 * Draws a bordered card with a diagonal gradient and a thin line of light along its top, and lays
 * the children over both. Highlighting changes the border colour and strengthens that line.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { colors } from '@/ui/tokens';

type PremiumSurfaceProps = {
  radius?: number;
  highlight?: boolean;
  /**
   * Applied last, so it can override the radius and border colour set by the other props.
   */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A card of the navigation, lit from above. */
export function PremiumSurface({
  radius = 18,
  highlight = false,
  style,
  children,
}: PremiumSurfaceProps) {
  const borderColor = highlight ? colors.navHighlight : colors.navBorder;
  return (
    <View style={[styles.surface, { borderRadius: radius, borderColor }, style]}>
      <LinearGradient
        colors={[colors.navGlassTop, colors.navGlassBottom]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={styles.glass}
      />
      <View style={[styles.topLight, { opacity: highlight ? 0.7 : 0.45 }]} />
      {children}
    </View>
  );
}

/**
 * The line of light is inset by 18, the default radius, which keeps it clear of the default
 * corners.
 */
const styles = StyleSheet.create({
  surface: { borderWidth: 1, backgroundColor: colors.navCard, overflow: 'hidden' },
  glass: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  topLight: {
    position: 'absolute',
    top: 0,
    left: 18,
    right: 18,
    height: 1,
    backgroundColor: colors.navHighlight,
    pointerEvents: 'none',
  },
});
