/*
 * Draws the logo on a round glow, with the name and a small line below. To screen readers the
 * whole is one image with one label, so the pieces of text aren't read one by one.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { LogoKovaPos1 } from '@/shell/LogoKovaPos1';
import { Text } from '@/ui';
import { authColors, font, space } from '@/ui/tokens';

/**
 * Larger than the logo, so the light spreads around it.
 */
const GLOW_SIZE = 220;

export function Brand() {
  return (
    <View role="img" aria-label="Kova POS" style={styles.brand}>
      <View style={styles.logo}>
        <LogoGlow />
        <LogoKovaPos1 width={72} height={78} />
      </View>
      <Text style={styles.wordMark}>
        KOVA<Text style={[styles.wordMark, styles.accent]}>POS</Text>
      </Text>
      <Text style={[styles.kind, styles.accent]}>ERP</Text>
    </View>
  );
}

/**
 * Fades from 0.3 in the centre through 0.09 halfway to nothing at the rim, so the circle shows no
 * edge.
 */
function LogoGlow() {
  const id = useId();
  return (
    <Svg width={GLOW_SIZE} height={GLOW_SIZE} style={styles.glow}>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" rx="50%" ry="50%" fx="50%" fy="50%">
          <Stop offset="0" stopColor={authColors.accent} stopOpacity={0.3} />
          <Stop offset="0.5" stopColor={authColors.accent} stopOpacity={0.09} />
          <Stop offset="1" stopColor={authColors.accent} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx="50%" cy="50%" r="50%" fill={`url(#${id})`} />
    </Svg>
  );
}

/**
 * The glow is positioned absolutely and takes no room. Its offsets centre it on the logo: (72 -
 * 220) / 2 = -74 and (78 - 220) / 2 = -71. The logo's size stands here and in Brand, and both must
 * agree.
 */
const styles = StyleSheet.create({
  brand: { alignItems: 'center' },
  logo: { width: 72, height: 78, marginBottom: space.md },
  glow: {
    position: 'absolute',
    left: (72 - GLOW_SIZE) / 2,
    top: (78 - GLOW_SIZE) / 2,
    pointerEvents: 'none',
  },
  wordMark: { fontSize: font.size.lg, fontWeight: font.weight.black, color: authColors.text },
  accent: { color: authColors.accent },
  // The spacing also follows the last letter.
  kind: { fontSize: 10, fontWeight: font.weight.bold, letterSpacing: 6, marginRight: -6 },
});
