/*
 * Draws a shop front as one static SVG on a 200 by 130 canvas: wall, door, window, a sign with an
 * awning below it, and a round badge with a check mark at the lower right. The accent colour is
 * read through a hook, the other colours from the shared tokens. The wrapping view hides the
 * picture from screen readers.
 */
import { View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useAppColor } from '@/ui';
import { colors } from '@/ui/tokens';

/**
 * Left edges of the awning's scallops, which also serve as their keys. Each is 20 wide, so they
 * run from 40 to 160 without a gap, just as the sign above them does.
 */
const SCALLOPS = [40, 60, 80, 100, 120, 140];

/** A shop that may open. */
export function ReadyIllustration() {
  const accent = useAppColor();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants">
      <Svg width={200} height={130} viewBox="0 0 200 130">
        <Circle cx={100} cy={68} r={60} fill={accent} opacity={0.08} />
        <Rect x={46} y={52} width={108} height={66} rx={4} fill={colors.surfaceAlt} />
        <Rect x={58} y={72} width={28} height={46} rx={3} fill={colors.border} />
        <Circle cx={80} cy={96} r={2} fill={accent} />
        <Rect x={98} y={72} width={44} height={28} rx={3} fill={accent} opacity={0.22} />
        <Rect x={40} y={28} width={120} height={14} rx={4} fill={accent} />
        {SCALLOPS.map((x, index) => (
          <Path
            key={x}
            d={`M${x} 42h20v10a10 10 0 0 1-20 0z`}
            fill={accent}
            opacity={index % 2 ? 0.45 : 0.85}
          />
        ))}
        <Circle cx={158} cy={108} r={16} fill={colors.success} />
        <Path
          d="M150 108l6 6 10-12"
          stroke={colors.onAccent}
          strokeWidth={3.5}
          strokeLinecap="round"
          strokeLinejoin="round"
          fill="none"
        />
        <Path
          d="M22 40v10M17 45h10M180 30v8M176 34h8M30 92v6M27 95h6"
          stroke={accent}
          strokeWidth={2}
          strokeLinecap="round"
        />
      </Svg>
    </View>
  );
}
