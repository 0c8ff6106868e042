/*
 * Draws one filter chip as a pill or an underlined tab, with an optional count and, on a chosen
 * pill, a button that removes the filter. The chip holds no state: `look` and `isSelected` settle
 * its sizes and colours, and taps go out through `onSelect`. It also reports its place in the row
 * and asks to be centred while it is selected, in that order, because centring reads the place
 * reported last.
 */
import { Image } from 'expo-image';
import X from 'lucide-react-native/icons/x';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { innerFocusRing } from './innerFocusRing';
import type { ChipId } from './useCenteredChip';

/**
 * Without `count` the label stands alone. Null adds "…" and is read out as "cargando", while 0 is
 * a real count and shows as 0.
 */
export type FilterChipItem = {
  /** Null for the chip that stands for all. */
  id: ChipId;
  label: string;
  /** A "#RRGGBB" text. */
  color: string;
  icon: Icon;
  /** A picture in place of the icon. */
  uri?: string | null;
  /** Null while nobody knows. */
  count?: number | null;
};

export type FilterChipLook = 'pill' | 'compactPill' | 'tab';

/** The touch area: as high as a finger needs, however flat the pill in it. */
const TOUCH_HEIGHT = 44;

/**
 * `side` is the padding beside the content and `clear` the width of the remove button. The zeros
 * of `tab` go unused, as a tab draws no pill, icon or remove button.
 */
const SIZES = {
  pill: { pill: 46, side: 16, text: 12, icon: 17, clear: 44, clearIcon: 16 },
  compactPill: { pill: 34, side: 10, text: 11, icon: 14, clear: 32, clearIcon: 13 },
  tab: { pill: 0, side: 10, text: 11, icon: 0, clear: 0, clearIcon: 0 },
};

type FilterChipProps = FilterChipItem & {
  look: FilterChipLook;
  isSelected: boolean;
  /**
   * Gets the chip's own id from a tap on the label, and null from the remove button, which chooses
   * the chip that stands for all.
   */
  onSelect: (id: ChipId) => void;
  /**
   * The place is measured within the row's content, so scrolling doesn't change it.
   */
  onPlace: (id: ChipId, place: { x: number; width: number }) => void;
  onCenter: (id: ChipId) => void;
};

/** A choice redraws the two chips that it changes and leaves the others alone. */
export const FilterChip = memo(function FilterChip({
  id,
  label,
  color,
  icon,
  uri,
  count,
  look,
  isSelected,
  onSelect,
  onPlace,
  onCenter,
}: FilterChipProps) {
  const size = SIZES[look];
  const isTab = look === 'tab';
  // The chosen null chip is filled with its colour; other chosen pills get a faint tint of it, by
  // an alpha of "24" added to the six-digit colour.
  const isFilled = isSelected && !isTab && id === null;
  // The null chip has nothing to remove: its button would choose the chip itself.
  const canClear = isSelected && !isTab && id !== null;
  const tint = contentColor(color, isSelected, isFilled);
  return (
    <View
      onLayout={({ nativeEvent }) => {
        // Must come before `onCenter`, which would otherwise work with the old place.
        onPlace(id, nativeEvent.layout);
        // A chosen pill grows by its remove button, so its middle moves after the choice was made;
        // this new layout centres it again.
        if (isSelected) onCenter(id);
      }}
      style={styles.chip}
    >
      {isTab ? (
        <View style={[styles.underline, isSelected && { backgroundColor: color }]} />
      ) : (
        <View
          style={[
            styles.pill,
            { height: size.pill, top: (TOUCH_HEIGHT - size.pill) / 2 },
            isSelected && { borderColor: color, backgroundColor: isFilled ? color : `${color}24` },
          ]}
        />
      )}
      <Pressable
        role="button"
        aria-label={count === undefined ? label : `${label}, ${count ?? 'cargando'}`}
        aria-selected={isSelected}
        aria-pressed={isSelected}
        onPress={() => {
          onSelect(id);
          // A tap on the chosen chip may leave the active id as it is, and then no effect would
          // bring a chip that was scrolled aside back to the middle.
          if (isSelected) onCenter(id);
        }}
        style={({ pressed }) => [
          styles.choice,
          { paddingLeft: size.side, paddingRight: canClear ? space.xs : size.side },
          pressed && styles.pressed,
        ]}
      >
        {isTab ? null : <Mark icon={icon} uri={uri} size={size.icon} color={tint} />}
        <Text numberOfLines={1} style={[styles.label, { color: tint, fontSize: size.text }]}>
          {count === undefined ? label : `${label} ${count ?? '…'}`}
        </Text>
      </Pressable>
      {canClear ? (
        <Pressable
          role="button"
          aria-label={`Quitar filtro de ${label}`}
          onPress={() => onSelect(null)}
          style={({ pressed }) => [styles.clear, { width: size.clear }, pressed && styles.pressed]}
        >
          <X size={size.clearIcon} color={tint} />
        </Pressable>
      ) : null}
    </View>
  );
});

/**
 * On a filled pill the chip's own colour would vanish into the background, so that case is tested
 * first.
 */
function contentColor(color: string, isSelected: boolean, isFilled: boolean) {
  if (isFilled) return colors.onAccent;
  return isSelected ? color : colors.textMuted;
}

type MarkProps = Pick<FilterChipItem, 'icon' | 'uri'> & { size: number; color: string };

/**
 * An absent, null or empty `uri` falls back to the icon. A picture keeps its own size and colours,
 * so `size` and `color` reach the icon alone.
 */
function Mark({ icon: Glyph, uri, size, color }: MarkProps) {
  if (!uri) return <Glyph size={size} color={color} />;
  return <Image accessibilityLabel="" source={uri} contentFit="cover" style={styles.picture} />;
}

/**
 * `pill` and `underline` are laid absolutely behind the content, so they span the label and the
 * remove button together and take no room. That lets a flat 34 high pill sit in a 44 high chip, 5
 * from its top.
 */
const styles = StyleSheet.create({
  chip: { height: TOUCH_HEIGHT, flexDirection: 'row', alignItems: 'center' },
  pill: {
    position: 'absolute',
    left: 0,
    right: 0,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.controlBorder,
    backgroundColor: colors.controlSurface,
  },
  underline: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 2 },
  choice: {
    ...innerFocusRing,
    height: TOUCH_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: radius.pill,
  },
  label: { fontWeight: font.weight.medium },
  picture: { width: 20, height: 20, borderRadius: 5 },
  clear: {
    ...innerFocusRing,
    height: TOUCH_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  pressed: { opacity: 0.7 },
});
