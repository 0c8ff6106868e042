/*
 * Draws the mark from three vector paths: the deep green arms, the lighter receipt, and dark
 * strokes for its printed lines.
 */
import { useId } from 'react';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';

/**
 * The drawing is scaled to fit and is not stretched. At 72 by 78 the width decides: 72 / 656 is
 * about 0.11, which makes it some 77 high.
 */
type LogoProps = { width?: number; height?: number };

/** The product's mark: a K whose stem is a printed receipt. */
export function LogoKovaPos1({ width = 72, height = 78 }: LogoProps) {
  // On the web, ids belong to the whole document, so two logos on a page must not share a
  // gradient's id.
  const light = useId();
  const deep = useId();
  return (
    <Svg width={width} height={height} viewBox="0 0 656 701">
      <Defs>
        <LinearGradient id={light} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#6EF0BE" />
          <Stop offset="1" stopColor="#12B886" />
        </LinearGradient>
        <LinearGradient id={deep} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#10B981" />
          <Stop offset="1" stopColor="#04704F" />
        </LinearGradient>
      </Defs>
      <Path
        d="M478 30 H604 Q646 30 622 66 L446 350 L622 635 Q646 671 604 671 H478 Q456 671 444 652 L276 380 Q258 350 276 321 L444 49 Q456 30 478 30 Z"
        fill={`url(#${deep})`}
      />
      <Path
        d="M66 30 H224 Q266 30 266 72 V671 L206 623 L145 671 L84 623 L24 671 V72 Q24 30 66 30 Z"
        fill={`url(#${light})`}
      />
      <Path
        d="M92 166 H198 M92 260 H198 M92 354 H150"
        stroke="#04120F"
        strokeWidth={34}
        strokeLinecap="round"
      />
    </Svg>
  );
}
