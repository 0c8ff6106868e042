import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '../tokens';
import { BrightnessBar } from './BrightnessBar';
import { HueDisc } from './HueDisc';
import { normalizeHex } from './hexColor';
import { type Hsv, hexToHsv, hsvToHex } from './hsv';

const DEFAULT_COLOR = '#16A34A';

type ColorWheelProps = {
  value: string;
  /** Shown while `value` is no colour. */
  fallback?: string;
  disabled?: boolean;
  /** Gets a "#RRGGBB" colour in capitals. */
  onChange: (hex: string) => void;
};

export function ColorWheel({ value, fallback = '', disabled = false, onChange }: ColorWheelProps) {
  const hex = normalizeHex(value) || normalizeHex(fallback) || DEFAULT_COLOR;
  // Black and grey have lost their hue as a hexadecimal colour: it is kept from the last pick.
  const [picked, setPicked] = useState({ hex, color: hexToHsv(hex) });
  const color = picked.hex === hex ? picked.color : hexToHsv(hex);
  const pick = (next: Hsv) => {
    const nextHex = hsvToHex(next);
    setPicked({ hex: nextHex, color: next });
    onChange(nextHex);
  };
  return (
    <View style={[styles.wheel, disabled && styles.disabled]}>
      <HueDisc color={color} disabled={disabled} onChange={pick} />
      <BrightnessBar color={color} disabled={disabled} onChange={pick} />
    </View>
  );
}

const styles = StyleSheet.create({
  wheel: { alignItems: 'center', gap: space.md, paddingVertical: space.md },
  disabled: { opacity: 0.5 },
});
