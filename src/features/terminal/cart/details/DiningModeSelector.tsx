/*
 * Draws the dining modes as a row of radio buttons and reports the pressed one through `onChange`.
 * The choice isn't kept here: `value` comes from the parent, and a button counts as chosen when
 * its mode equals it. `ModeButton` takes icon and label from tables keyed by the mode, and the
 * label serves both as visible text and as accessible name.
 */
import Bike from 'lucide-react-native/icons/bike';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Utensils from 'lucide-react-native/icons/utensils';
import { StyleSheet, View } from 'react-native';
import {
  DINING_MODE_LABELS,
  DINING_MODES,
  type DiningMode,
} from '@/domain/orders/labels/diningModeLabels';
import { Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, font, radius, space } from '@/ui/tokens';

/**
 * Keyed by `DiningMode`, so a mode that joins the type doesn't compile here until it has an icon.
 */
const ICONS: Record<DiningMode, Icon> = {
  DINE_IN: Utensils,
  TAKEAWAY: ShoppingBag,
  DELIVERY: Bike,
};

type DiningModeSelectorProps = {
  /**
   * With null no button is checked, since no mode equals it.
   */
  value: DiningMode | null;
  /** Also called for the mode that is chosen already. */
  onChange: (mode: DiningMode) => void;
};

export function DiningModeSelector({ value, onChange }: DiningModeSelectorProps) {
  // No sale goes on without it, and without a network a notice stays over many of them.
  const view = useKeptClear();
  return (
    <View ref={view} role="radiogroup" aria-label="Modo de consumo" style={styles.row}>
      {DINING_MODES.map((mode) => (
        <ModeButton
          key={mode}
          mode={mode}
          isChosen={mode === value}
          onPress={() => onChange(mode)}
        />
      ))}
    </View>
  );
}

type ModeButtonProps = { mode: DiningMode; isChosen: boolean; onPress: () => void };

function ModeButton({ mode, isChosen, onPress }: ModeButtonProps) {
  const appColor = useAppColor();
  const Glyph = ICONS[mode];
  // Icon and text share this colour. It has to change together with the background, which turns
  // into the app colour when the mode is chosen.
  const color = isChosen ? colors.onAccent : colors.text;
  return (
    <Pressable
      role="radio"
      aria-label={DINING_MODE_LABELS[mode]}
      aria-checked={isChosen}
      aria-selected={isChosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.mode,
        isChosen && { backgroundColor: appColor },
        pressed && styles.pressed,
      ]}
    >
      <Glyph size={22} color={color} />
      <Text variant="caption" style={[styles.label, { color }]}>
        {DINING_MODE_LABELS[mode]}
      </Text>
    </Pressable>
  );
}

/**
 * `flex: 1` gives the modes equal widths, whatever the length of their labels.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  mode: {
    flex: 1,
    minHeight: 72,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingVertical: space.sm,
    paddingHorizontal: space.xs,
    borderRadius: radius.md,
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  label: { textAlign: 'center', fontWeight: font.weight.medium },
  pressed: { opacity: 0.8 },
});
