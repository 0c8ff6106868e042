/*
 * Draws a hue ring around a saturation disc and turns touches on them into a new colour. HueDisc
 * takes places from TouchPad, measures their distance and angle from the centre, and hands
 * onChange a copy of the colour with one part replaced. The knobs move when that colour returns as
 * a prop. The direction of the saturation knob is local state, since a colour has no room for it.
 */
import { useId, useRef, useState } from 'react';
import Svg, { Circle, Defs, G, Path, RadialGradient, Stop } from 'react-native-svg';
import { type Hsv, hsvToHex } from './hsv';
import { TouchPad } from './TouchPad';

const SIZE = 232;
const CENTER = SIZE / 2;
const RING = { radius: 97, width: 22 };
const DISC_RADIUS = 73;
/**
 * 72 arcs of 5 degrees close the circle of 360, so the two numbers have to change together. The
 * overlap runs each arc 0.15 degrees into the next to cover the seam.
 */
const ARC = { count: 72, degrees: 5, overlap: 0.15 };

/** Degrees run clockwise on screen and start at the right. */
const pointAt = (degrees: number, radius: number) => {
  const angle = (degrees * Math.PI) / 180;
  return { x: CENTER + radius * Math.cos(angle), y: CENTER + radius * Math.sin(angle) };
};

type HueDiscProps = { color: Hsv; disabled: boolean; onChange: (color: Hsv) => void };

/** The hue on the ring, the saturation on the disc inside it. */
export function HueDisc({ color, disabled, onChange }: HueDiscProps) {
  // Saturation tells how far out the knob sits, not in which direction. 225 puts it to the upper
  // left until the disc is touched.
  const [saturationAngle, setSaturationAngle] = useState(225);
  const isOnDisc = useRef(false);
  const follow = (x: number, y: number, isStart: boolean) => {
    const distance = Math.hypot(x - CENTER, y - CENTER);
    // atan2 answers from -180 to 180, and the remainder brings that to 0 up to 360: straight above
    // the centre, -90 becomes 270.
    const angle = ((Math.atan2(y - CENTER, x - CENTER) * 180) / Math.PI + 360) % 360;
    // Decided when the finger comes down and held in a ref for the moves after it. A start in the
    // gap between the disc, which ends at 73, and the ring, which begins at 86, counts for the
    // hue.
    if (isStart) isOnDisc.current = distance <= DISC_RADIUS;
    if (!isOnDisc.current) {
      onChange({ ...color, hue: angle });
      return;
    }
    setSaturationAngle(angle);
    // A finger that slides off the disc stays at full saturation: 97 / 73 is cut to 1.
    onChange({ ...color, saturation: Math.min(1, distance / DISC_RADIUS) });
  };
  return (
    <TouchPad
      accessible
      role="img"
      aria-label="Rueda de color"
      disabled={disabled}
      onTouch={follow}
    >
      <Svg width={SIZE} height={SIZE}>
        <Ring />
        <Disc hue={color.hue} value={color.value} />
        <HueKnob hue={color.hue} />
        <SaturationKnob color={color} angle={saturationAngle} />
      </Svg>
    </TouchPad>
  );
}

function Ring() {
  return (
    <G fill="none" strokeWidth={RING.width}>
      {Array.from({ length: ARC.count }, (_, index) => {
        const hue = index * ARC.degrees;
        const start = pointAt(hue, RING.radius);
        const end = pointAt(hue + ARC.degrees + ARC.overlap, RING.radius);
        return (
          <Path
            key={hue}
            d={`M${start.x} ${start.y}A${RING.radius} ${RING.radius} 0 0 1 ${end.x} ${end.y}`}
            stroke={hsvToHex({ hue, saturation: 1, value: 1 })}
          />
        );
      })}
    </G>
  );
}

function Disc({ hue, value }: { hue: number; value: number }) {
  // The gradient is found by its id, so two discs on one screen need different ones.
  const shade = useId();
  return (
    <>
      <Defs>
        <RadialGradient id={shade} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor={hsvToHex({ hue, saturation: 0, value })} />
          <Stop offset="1" stopColor={hsvToHex({ hue, saturation: 1, value })} />
        </RadialGradient>
      </Defs>
      <Circle cx={CENTER} cy={CENTER} r={DISC_RADIUS} fill={`url(#${shade})`} />
    </>
  );
}

function HueKnob({ hue }: { hue: number }) {
  const { x, y } = pointAt(hue, RING.radius);
  const pureHue = hsvToHex({ hue, saturation: 1, value: 1 });
  return <Circle cx={x} cy={y} r={11} fill={pureHue} stroke="#FFFFFF" strokeWidth={3} />;
}

function SaturationKnob({ color, angle }: { color: Hsv; angle: number }) {
  const { x, y } = pointAt(angle, color.saturation * DISC_RADIUS);
  return (
    <>
      <Circle cx={x} cy={y} r={7} fill={hsvToHex(color)} stroke="#111827" strokeWidth={4} />
      <Circle cx={x} cy={y} r={7} fill="none" stroke="#FFFFFF" strokeWidth={2} />
    </>
  );
}
