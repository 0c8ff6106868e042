/*
 * Draws a row of zones to filter by, of which one is chosen, with a chip for all of them in front.
 * The row keeps no state: a press hands the zone to the parent, which passes the new choice back
 * in.
 */
import { StyleSheet, View } from 'react-native';
import { ChipRow, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { ALL_ZONE } from './tableZones';

type ZoneChipsProps = {
  zones: readonly string[];
  /**
   * `ALL_ZONE` or one of `zones`: with anything else, no chip is checked.
   */
  zone: string;
  onChange: (zone: string) => void;
  /** The "#RRGGBB" colour behind the row. */
  background?: string;
};

/**
 * Adds `ALL_ZONE` itself, so callers list only real zones but have to handle it in `onChange`.
 * Zones serve as keys and must not repeat.
 */
export function ZoneChips({ zones, zone, onChange, background }: ZoneChipsProps) {
  // Without zones, “Todas” would stand alone with nothing to filter.
  if (zones.length === 0) return null;
  return (
    <View role="radiogroup" aria-label="Filtrar por zona">
      <ChipRow bg={background}>
        {[ALL_ZONE, ...zones].map((one) => (
          <ZoneChip key={one} zone={one} isChosen={one === zone} onPress={() => onChange(one)} />
        ))}
      </ChipRow>
    </View>
  );
}

type ZoneChipProps = { zone: string; isChosen: boolean; onPress: () => void };

function ZoneChip({ zone, isChosen, onPress }: ZoneChipProps) {
  const appColor = useAppColor();
  const isAll = zone === ALL_ZONE;
  return (
    <Pressable
      role="radio"
      aria-label={isAll ? 'Todas las zonas' : `Zona ${zone}`}
      aria-checked={isChosen}
      aria-selected={isChosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        isChosen && { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
      ]}
    >
      <Text variant="caption" style={[styles.label, isChosen && { color: appColor }]}>
        {isAll ? 'Todas' : zone}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    // The row would cut off a ring around it.
    outlineOffset: -2,
  },
  label: { fontWeight: font.weight.medium, color: colors.textMuted },
  pressed: { opacity: 0.8 },
});
