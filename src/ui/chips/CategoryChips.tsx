/*
 * Shows a bar of category chips that scrolls sideways, with an optional round launcher laid over
 * its end. The owner holds the choice: it comes in as `activeId`, a press goes out through
 * `onSelect`, and nothing is remembered here. The launcher opens the picker while no category is
 * active and otherwise clears the filter. The constants for the heights and the launcher's room
 * depend on each other and have to change together.
 */
import { Image } from 'expo-image';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import X from 'lucide-react-native/icons/x';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { Glass } from '../state/Glass';
import { Text } from '../text/Text';
import { colors, font, radius, space, withAlpha } from '../tokens';
import { cldSquare } from '../visuals/pictureUrl';
import { FadingRow } from './FadingRow';
import { useSidewaysScroll } from './useSidewaysScroll';

export const CHIPS_HEIGHT = 48;

/**
 * In a bar of 48 this leaves 18, so `TOUCH_MARGIN` is 9 on either side: 9 + 30 + 9 fills the bar.
 */
const CHIP_HEIGHT = 30;
/** A chip takes touches over the whole height of the bar. */
const TOUCH_MARGIN = {
  top: (CHIPS_HEIGHT - CHIP_HEIGHT) / 2,
  bottom: (CHIPS_HEIGHT - CHIP_HEIGHT) / 2,
};

/**
 * Placed (48 - 40) / 2 = 4 from the top, which centres it in the bar.
 */
const LAUNCHER_SIZE = 40;
/** What the launcher takes from the end of the row. */
const LAUNCHER_ROOM = 44;
/**
 * For the chosen chip's text and the picker's icon, which both lie on the caller's `color`.
 */
const ON_COLOR = '#000506';

/**
 * A chip shows one mark at most: the icon comes before the image, and either of them before the
 * dot in `color`.
 */
type Category = {
  id: string;
  name: string;
  iconUrl?: string | null;
  imageUrl?: string | null;
  color?: string | null;
};

type CategoryChipsProps = {
  categories: readonly Category[];
  /** Null stands for all categories. */
  activeId: string | null;
  /**
   * Fills the chosen chip and the launcher that opens the picker; a category's own `color` only
   * paints its dot.
   */
  color: string;
  onSelect: (id: string | null) => void;
  onOpenPicker?: () => void;
  /** The list shows the frequent products, so that "Todos" isn't the choice either. */
  frequentsActive?: boolean;
  /**
   * Kept free at both ends of the row. With the default of 8 the end gets 8 + 44 = 52 beside a
   * launcher, so the last chip can scroll out from under it, and 8 without one.
   */
  edgeInset?: number;
};

export function CategoryChips({
  categories,
  activeId,
  color,
  onSelect,
  onOpenPicker,
  frequentsActive = false,
  edgeInset = 8,
}: CategoryChipsProps) {
  // The same ref has to reach the scroll view inside `FadingRow`, or the hook has nothing to act
  // on.
  const scrollView = useSidewaysScroll();
  return (
    <View style={styles.bar}>
      <FadingRow
        scrollViewRef={scrollView}
        bg={colors.bg}
        endSpace={edgeInset + (onOpenPicker ? LAUNCHER_ROOM : 0)}
        style={{ ...styles.chips, paddingLeft: edgeInset }}
      >
        <CategoryChip
          id={null}
          name="Todos"
          isChosen={activeId === null && !frequentsActive}
          chosenColor={color}
          onSelect={onSelect}
        />
        {categories.map(({ id, name, iconUrl, imageUrl, color: dotColor }) => (
          <CategoryChip
            key={id}
            id={id}
            name={name}
            pictureUrl={iconUrl || imageUrl}
            dotColor={dotColor}
            isChosen={activeId === id}
            chosenColor={color}
            onSelect={onSelect}
          />
        ))}
      </FadingRow>
      {onOpenPicker ? (
        <View style={[styles.launcher, { right: edgeInset }]}>
          {activeId === null ? (
            <OpenPicker color={color} onPress={onOpenPicker} />
          ) : (
            <ClearFilter onPress={() => onSelect(null)} />
          )}
        </View>
      ) : null}
    </View>
  );
}

type CategoryChipProps = {
  id: string | null;
  name: string;
  pictureUrl?: string | null;
  dotColor?: string | null;
  isChosen: boolean;
  chosenColor: string;
  /**
   * Handed down as it came and joined with the id inside the chip. A new function for each chip
   * would differ at every render and defeat `memo`; for the same reason an owner should pass a
   * stable one.
   */
  onSelect: (id: string | null) => void;
};

/** A choice redraws the two chips that it changes and leaves the others alone. */
const CategoryChip = memo(function CategoryChip({
  id,
  name,
  pictureUrl,
  dotColor,
  isChosen,
  chosenColor,
  onSelect,
}: CategoryChipProps) {
  // The chosen chip is a flat view, as its colour fills it. The change of component makes React
  // mount the mark and the text anew, while the `Pressable` around them stays.
  const Surface = isChosen ? View : Glass;
  return (
    <Pressable
      role="button"
      aria-label={name}
      aria-selected={isChosen}
      aria-pressed={isChosen}
      hitSlop={TOUCH_MARGIN}
      onPress={() => onSelect(id)}
      style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
    >
      <Surface style={[styles.chip, isChosen && { backgroundColor: chosenColor }]}>
        <CategoryMark pictureUrl={pictureUrl} dotColor={dotColor} />
        <Text
          variant="caption"
          tone="muted"
          numberOfLines={1}
          style={[styles.label, isChosen && styles.chosenLabel]}
        >
          {name}
        </Text>
      </Surface>
    </Pressable>
  );
});

/**
 * The mark before a chip's name: a picture, a dot or nothing.
 */
function CategoryMark({
  pictureUrl,
  dotColor,
}: Pick<CategoryChipProps, 'pictureUrl' | 'dotColor'>) {
  // Asks for a size of 36, twice the 18 at which the picture is drawn, so that it stays sharp on
  // dense screens.
  if (pictureUrl) {
    return (
      <Image
        accessibilityLabel=""
        source={cldSquare(pictureUrl, 36)}
        contentFit="cover"
        style={styles.picture}
      />
    );
  }
  return dotColor ? <View style={[styles.dot, { backgroundColor: dotColor }]} /> : null;
}

/**
 * Its glow is made from the same `color` through `withAlpha`, so it follows whatever colour the
 * caller gives.
 */
function OpenPicker({ color, onPress }: { color: string; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Ver todas las categorías"
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [
        styles.round,
        { backgroundColor: color, boxShadow: `0px 0px 14px ${withAlpha(color, 0.45)}` },
        pressed && styles.pressed,
      ]}
    >
      <LayoutGrid size={18} color={ON_COLOR} />
    </Pressable>
  );
}

/**
 * Takes the place of `OpenPicker` while a category is active, so the picker can't be opened from
 * here until the filter is cleared.
 */
function ClearFilter({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Quitar filtro de categoría"
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.round, styles.clear, pressed && styles.pressed]}
    >
      <X size={18} color={colors.surface} strokeWidth={2.6} />
    </Pressable>
  );
}

/**
 * The launcher is positioned absolutely and takes no room in the row; `endSpace` makes up for
 * that.
 */
const styles = StyleSheet.create({
  bar: { height: CHIPS_HEIGHT },
  chips: { height: CHIPS_HEIGHT, alignItems: 'center', gap: space.sm },
  chip: {
    height: CHIP_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
  },
  label: { fontSize: 13, fontWeight: font.weight.medium },
  chosenLabel: { fontWeight: font.weight.bold, color: ON_COLOR },
  picture: { width: 18, height: 18, borderRadius: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  choice: { borderRadius: radius.pill },
  launcher: { position: 'absolute', top: (CHIPS_HEIGHT - LAUNCHER_SIZE) / 2 },
  round: {
    width: LAUNCHER_SIZE,
    height: LAUNCHER_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: LAUNCHER_SIZE / 2,
  },
  clear: { backgroundColor: colors.danger },
  pressed: { opacity: 0.8 },
});
