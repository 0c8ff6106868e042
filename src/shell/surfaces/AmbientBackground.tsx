/*
 * Paints a decorative glow in a given colour, either as a band across the top of its parent or as
 * a shape in the lower right corner. The header flag picks the drawing and the box that holds it;
 * both drawings share Fade for their ribbons. The box is positioned absolutely and lets touches
 * through, so it takes no room and blocks nothing.
 */
import { memo, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Path, RadialGradient, Rect, Stop } from 'react-native-svg';
import { colors } from '@/ui/tokens';

/**
 * With quiet set, the same shapes are drawn at less than half their opacity.
 */
type Glow = { color: string; quiet?: boolean };

/** A glow behind a panel, or behind the band at its top. It stretches with the box that it lies in. */
export const AmbientBackground = memo(function AmbientBackground({
  header = false,
  ...glow
}: Glow & { header?: boolean }) {
  return (
    <View aria-hidden style={header ? styles.band : styles.corner}>
      {header ? <BandGlow {...glow} /> : <CornerGlow {...glow} />}
    </View>
  );
});

/**
 * Drawn on a 340 by 160 grid that stretches to the box without keeping its proportions: in a band
 * 680 wide, x = 132 lands at 264 while y stays put. The ids come from useId so that several glows
 * can be mounted without sharing a gradient.
 */
function BandGlow({ color, quiet }: Glow) {
  const glow = useId();
  const ribbon = useId();
  return (
    <Svg width="100%" height="100%" viewBox="0 0 340 160" preserveAspectRatio="none">
      <Defs>
        <RadialGradient id={glow} cx="68%" cy="0%" rx="90%" ry="100%" fx="68%" fy="0%">
          <Stop offset="0" stopColor={color} stopOpacity={quiet ? 0.12 : 0.3} />
          <Stop offset="1" stopColor={color} stopOpacity={0} />
        </RadialGradient>
        <Fade id={ribbon} color={color} opacity={quiet ? 0.17 : 0.48} />
      </Defs>
      <Rect width={340} height={160} fill={`url(#${glow})`} />
      <Path d="M132 0 C176 44 244 30 340 84 L340 0 Z" fill={`url(#${ribbon})`} />
      <Path
        d="M296 0 C276 26 284 58 324 70 C300 50 296 24 312 0 Z"
        fill={color}
        fillOpacity={0.09}
      />
    </Svg>
  );
}

/**
 * The first two paths share one gradient, which is fitted to each path's own bounds and fades from
 * the lower right to the upper left. Where they overlap their opacities build up, which deepens
 * the corner.
 */
function CornerGlow({ color, quiet }: Glow) {
  const shape = useId();
  const ribbon = useId();
  return (
    <Svg width="100%" height="100%" viewBox="0 0 340 520" preserveAspectRatio="none">
      <Defs>
        <LinearGradient id={shape} x1="1" y1="1" x2="0" y2="0">
          <Stop offset="0" stopColor={color} stopOpacity={quiet ? 0.04 : 0.1} />
          <Stop offset="0.55" stopColor={color} stopOpacity={quiet ? 0.018 : 0.045} />
          <Stop offset="1" stopColor={colors.navRail} stopOpacity={0} />
        </LinearGradient>
        <Fade id={ribbon} color={color} opacity={quiet ? 0.045 : 0.11} />
      </Defs>
      <Path d="M340 96 C276 176 132 232 72 520 L340 520 Z" fill={`url(#${shape})`} />
      <Path d="M340 262 C264 300 196 392 178 520 L340 520 Z" fill={`url(#${shape})`} />
      <Path
        d="M340 84 C262 168 150 236 96 420 C166 304 262 226 340 190 Z"
        fill={`url(#${ribbon})`}
      />
    </Svg>
  );
}

/**
 * A gradient from the top right down to nothing. It has to be rendered inside Defs, and the caller
 * fills a path with it through the same id.
 */
function Fade({ id, color, opacity }: { id: string; color: string; opacity: number }) {
  return (
    <LinearGradient id={id} x1="1" y1="0" x2="0.7" y2="1">
      <Stop offset="0" stopColor={color} stopOpacity={opacity} />
      <Stop offset="1" stopColor={color} stopOpacity={0} />
    </LinearGradient>
  );
}

const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: 160, pointerEvents: 'none' },
  corner: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: '100%',
    maxWidth: 420,
    height: 460,
    pointerEvents: 'none',
  },
});
