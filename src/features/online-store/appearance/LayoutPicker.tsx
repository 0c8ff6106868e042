/*
 * Offers the menu layouts as a row of radio cards, each with a miniature drawn from plain blocks.
 * The choice belongs to the caller: a press reports the option's value, and the mark moves once
 * that value comes back in the props. A new layout needs only an entry in the options, since cards
 * and miniatures are drawn from that table.
 */
import { StyleSheet, View } from 'react-native';
import type { StoreMenu } from '@/domain/online-store/branch-store/onlineConfigQueries';
import { PressableScale, Text, useAppColor } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/**
 * Taken from the stored menu's type, so an option with an unknown value doesn't compile. The
 * reverse isn't checked: a layout added to that type can't be chosen until it has an entry in
 * `OPTIONS`.
 */
type Layout = StoreMenu['menuLayoutStyle'];

/**
 * The width is a share of the miniature, the height is in layout units. Two blocks of 47% fit on
 * one row and leave 6% between them.
 */
type Block = { width: `${number}%`; height: number };

type Option = {
  value: Layout;
  label: string;
  hint: string;
  /** The blocks of its miniature. */
  blocks: readonly Block[];
};

/**
 * Repeats one and the same object, so the blocks must only be read.
 */
const times = (count: number, block: Block) => Array.from({ length: count }, () => block);

const LABEL = 'Estilo de presentación';
/**
 * The rows of blocks have to fit the miniature's height of 36, and what is left becomes the gaps.
 * The grid has two rows of 14, leaving 8; the list four rows of 6, leaving 12 as three gaps of 4;
 * the magazine a block of 18 and a row of 8, leaving 10.
 */
const OPTIONS: readonly Option[] = [
  {
    value: 'GRID',
    label: 'Grilla',
    hint: 'Tarjetas con foto',
    blocks: times(4, { width: '47%', height: 14 }),
  },
  {
    value: 'LIST',
    label: 'Lista',
    hint: 'Compacta, más ítems',
    blocks: times(4, { width: '100%', height: 6 }),
  },
  {
    value: 'MAGAZINE',
    label: 'Revista',
    hint: 'Foto grande por sección',
    blocks: [{ width: '100%', height: 18 }, ...times(2, { width: '47%', height: 8 })],
  },
];

type LayoutPickerProps = { value: Layout; onChange: (layout: Layout) => void; disabled: boolean };

/**
 * A `value` that matches no option leaves every card unmarked.
 */
export const LayoutPicker = ({ value, onChange, disabled }: LayoutPickerProps) => (
  <View style={styles.picker}>
    <Text variant="label" tone="muted">
      {LABEL}
    </Text>
    <View role="radiogroup" aria-label={LABEL} style={styles.cards}>
      {OPTIONS.map((option) => (
        <LayoutCard
          key={option.value}
          option={option}
          isChosen={option.value === value}
          disabled={disabled}
          onPress={() => onChange(option.value)}
        />
      ))}
    </View>
  </View>
);

type LayoutCardProps = {
  option: Option;
  isChosen: boolean;
  disabled: boolean;
  onPress: () => void;
};

function LayoutCard({ option, isChosen, disabled, onPress }: LayoutCardProps) {
  const { label, hint, blocks } = option;
  const appColor = useAppColor();
  // Stands after the base card style in the list, so it replaces fill and border colour only. The
  // border keeps its width, and choosing a card doesn't shift the layout.
  const chosen = { backgroundColor: withAlpha(appColor, 0.12), borderColor: appColor };
  return (
    <PressableScale
      role="radio"
      aria-label={`${label}. ${hint}`}
      aria-checked={isChosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.card, isChosen && chosen, disabled && styles.disabled]}
    >
      <View style={styles.miniature}>
        {blocks.map((block, index) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: the blocks of a miniature never change
            key={index}
            style={[
              styles.block,
              block,
              { backgroundColor: isChosen ? appColor : withAlpha(colors.textFaint, 0.55) },
            ]}
          />
        ))}
      </View>
      <Text numberOfLines={1} style={[styles.label, isChosen && { color: appColor }]}>
        {label}
      </Text>
      <Text variant="caption" tone="faint" numberOfLines={2}>
        {hint}
      </Text>
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  picker: { gap: space.sm },
  cards: { flexDirection: 'row', gap: space.sm },
  card: {
    flex: 1,
    minWidth: 0,
    gap: 2,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  disabled: { opacity: 0.5 },
  miniature: {
    height: 36,
    marginBottom: space.sm,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignContent: 'space-between',
  },
  block: { borderRadius: 3 },
  label: { fontWeight: font.weight.bold },
});
