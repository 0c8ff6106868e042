import { useId } from 'react';
import Svg, { Defs, LinearGradient, Polygon, Polyline, Stop } from 'react-native-svg';
import type { LineGeometry } from './lineGeometry';

type AreaLineProps = {
  shape: LineGeometry;
  /** The box that the shape was laid out in. It is stretched to the full width. */
  box: { width: number; height: number };
  height: number;
  color: string;
  strokeWidth: number;
  /** Of the area right below the line; it fades towards the bottom. */
  opacity: number;
};

export function AreaLine({ shape, box, height, color, strokeWidth, opacity }: AreaLineProps) {
  const fade = useId();
  return (
    <Svg
      width="100%"
      height={height}
      viewBox={`0 0 ${box.width} ${box.height}`}
      preserveAspectRatio="none"
    >
      <Defs>
        <LinearGradient id={fade} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={color} stopOpacity={opacity} />
          <Stop offset="1" stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Polygon points={shape.area} fill={`url(#${fade})`} />
      <Polyline
        points={shape.line}
        fill="none"
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        vectorEffect="non-scaling-stroke"
      />
    </Svg>
  );
}
