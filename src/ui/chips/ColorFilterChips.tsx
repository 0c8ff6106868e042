/*
 * Lays out filter chips in a fading sideways row and keeps the active one in sight. The places of
 * the chips and the sizes of the row flow into `useCenteredChip`, which scrolls the row; a tap
 * goes straight to the owner through `onSelect`, and the new choice comes back as `activeId`.
 */
import { colors, space } from '../tokens';
import { FadingRow } from './FadingRow';
import { FilterChip, type FilterChipItem, type FilterChipLook } from './FilterChip';
import { type ChipId, useCenteredChip } from './useCenteredChip';

type ColorFilterChipsProps = {
  /**
   * An id is the key of its chip and of its remembered place, so none may come twice. The null
   * chip takes the key "all", which no other id may use.
   */
  items: readonly FilterChipItem[];
  /** Null is the chip that stands for all. */
  activeId: ChipId;
  onSelect: (id: ChipId) => void;
  edgeInset?: number;
  /**
   * Follows `edgeInset` when left out: 20 there gives 20 at both ends.
   */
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
  // `FadingRow` takes the ref under another name; the two measuring handlers pass on as they are.
  const { ref, ...measures } = row;
  const look = chipLook(appearance, compact);
  // The 46 high pill stands out by 1 above and below its 44 high chip, so a 44 high row would cut
  // it; 56 leaves 5 free on both sides.
  const height = look === 'pill' ? 56 : 44;
  return (
    <FadingRow
      scrollViewRef={ref}
      bg={colors.bg}
      endSpace={endInset}
      style={{ height, alignItems: 'center', gap: space.sm, paddingLeft: edgeInset }}
      {...measures}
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
    </FadingRow>
  );
}

/**
 * Tabs have one size, so `isCompact` counts for pills alone.
 */
function chipLook(appearance: 'pill' | 'tabs', isCompact: boolean): FilterChipLook {
  if (appearance === 'tabs') return 'tab';
  return isCompact ? 'compactPill' : 'pill';
}
