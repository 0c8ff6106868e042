import { ScrollView, StyleSheet } from 'react-native';
import { space } from '../tokens';
import { FilterChip, type FilterChipItem, type FilterChipLook } from './FilterChip';
import { type ChipId, useCenteredChip } from './useCenteredChip';

type ColorFilterChipsProps = {
  items: readonly FilterChipItem[];
  /** Null is the chip that stands for all. */
  activeId: ChipId;
  onSelect: (id: ChipId) => void;
  edgeInset?: number;
  endInset?: number;
  /** Another filter rules: no chip shows as chosen, and the row stays where it is. */
  inactive?: boolean;
  compact?: boolean;
  appearance?: 'pill' | 'tabs';
};

export function ColorFilterChips({
  items,
  activeId,
  onSelect,
  edgeInset = 16,
  endInset = edgeInset,
  inactive = false,
  compact = false,
  appearance = 'pill',
}: ColorFilterChipsProps) {
  const { row, place, center } = useCenteredChip(activeId, inactive);
  const look = chipLook(appearance, compact);
  return (
    <ScrollView
      {...row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.row, { height: look === 'pill' ? 56 : 44 }]}
      contentContainerStyle={[styles.chips, { paddingLeft: edgeInset, paddingRight: endInset }]}
    >
      {items.map((item) => (
        <FilterChip
          key={item.id ?? 'all'}
          {...item}
          isSelected={!inactive && item.id === activeId}
          look={look}
          onSelect={onSelect}
          onPlace={place}
          onCenter={center}
        />
      ))}
    </ScrollView>
  );
}

function chipLook(appearance: 'pill' | 'tabs', isCompact: boolean): FilterChipLook {
  if (appearance === 'tabs') return 'tab';
  return isCompact ? 'compactPill' : 'pill';
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { alignItems: 'center', gap: space.sm },
});
