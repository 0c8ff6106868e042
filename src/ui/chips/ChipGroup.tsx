/*
 * Lets the user choose one of several options shown as chips. The choice lives either with the
 * owner, through `value`, or in the group's own state; `choose` is the one path by which a press
 * changes it. From the choice follow the look of each chip and whether the group collapses to the
 * chosen one. `Arrangement` then places the chips, and for the scrolling layout it hands them a
 * callback to report where the chosen one lies.
 */
import { type ReactNode, startTransition, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';
import { useAppControlColors } from '../appColor';
import type { Icon } from '../icon';
import { Text } from '../text/Text';
import { space } from '../tokens';
import { ChangeChoiceButton } from './ChangeChoiceButton';
import { type ChipStyle, chipLooks } from './chipLooks';
import { GroupChip } from './GroupChip';
import { SidewaysChips } from './SidewaysChips';

/**
 * 'wrap' breaks into more lines, 'row' stays on one, and 'horizontal' scrolls.
 */
type Layout = 'horizontal' | 'wrap' | 'row' | 'vertical';
type Align = 'start' | 'center' | 'end';

export type ChipGroupProps<Value extends string> = ChipStyle & {
  label?: string;
  /** Once given, even as null, the group shows this choice and keeps none of its own. */
  value?: Value | null;
  /**
   * Read at the first render only; a later change has no effect.
   */
  defaultValue?: Value | null;
  /**
   * Values have to be unique, as they serve as keys and a choice is found by its value.
   */
  options: readonly { value: Value; label: string; icon?: Icon }[];
  /** Also called for the option that is already chosen. */
  onChange: (value: Value) => void;
  disabled?: boolean;
  layout?: Layout;
  /** The horizontal layout, where `layout` doesn't say otherwise. */
  scroll?: boolean;
  align?: Align;
  /**
   * Given to each chip alike.
   */
  itemWidth?: number;
  /** After a choice only the chosen chip stays, with a button to change it. */
  collapseOnSelect?: boolean;
  /**
   * Matters only together with `collapseOnSelect`, and like `defaultValue` it counts at the first
   * render only.
   */
  initialExpanded?: boolean;
};

export function ChipGroup<Value extends string>({
  label,
  value,
  defaultValue = null,
  options,
  onChange,
  disabled = false,
  scroll = false,
  layout = scroll ? 'horizontal' : 'wrap',
  align = 'start',
  itemWidth,
  collapseOnSelect = false,
  initialExpanded = true,
  variant,
  shape,
  selectionAppearance,
  borderWidth,
  borderStyle,
  borderColor,
  inactiveBackground,
}: ChipGroupProps<Value>) {
  const controls = useAppControlColors();
  const looks = chipLooks(
    {
      variant,
      shape,
      selectionAppearance,
      borderWidth,
      borderStyle,
      borderColor,
      inactiveBackground,
    },
    controls,
  );
  const [ownValue, setOwnValue] = useState(defaultValue);
  const [isExpanded, setExpanded] = useState(initialExpanded);
  // Undefined alone means that the group keeps the choice. Null is an owner saying that nothing is
  // chosen.
  const isControlled = value !== undefined;
  const chosen = isControlled ? value : ownValue;
  // Undefined when nothing is chosen or the value is not among the options, such as 'xl' for s, m
  // and l.
  const chosenOption = options.find((option) => option.value === chosen);
  // `choose` closes the group whether or not it may collapse, so `collapseOnSelect` has to be
  // tested here too. Without a known choice it stays open, or there would be no chip left to show.
  const isCollapsed = collapseOnSelect && !isExpanded && chosenOption !== undefined;
  const shown = isCollapsed ? [chosenOption] : options;
  const choose = (next: Value) => {
    // With an owner, the chip changes only once a new `value` comes back; an owner that ignores
    // the call keeps the old choice on screen.
    if (!isControlled) setOwnValue(next);
    onChange(next);
    // An owner outside the sheet tells its choice a moment later. The pressed chip has to stay until
    // then, or it loses the keyboard's focus.
    startTransition(() => setExpanded(false));
  };
  return (
    <View role="group" aria-label={label} style={styles.group}>
      {label ? (
        <Text variant="label" tone="muted" style={[styles.label, { textAlign: TEXT_ALIGN[align] }]}>
          {label}
        </Text>
      ) : null}
      <View style={[looks.track, looks.track && TRACK_ALIGN[align]]}>
        <Arrangement
          // Where chips come or go, a scrolling row opens anew at its choice.
          key={layout === 'horizontal' ? options.length : undefined}
          layout={isCollapsed ? 'row' : layout}
          align={align}
          hasChoice={chosenOption !== undefined}
        >
          {(onPlace) => (
            <>
              {shown.map((option) => (
                <GroupChip
                  key={option.value}
                  value={option.value}
                  label={option.label}
                  icon={option.icon}
                  isChosen={option.value === chosen}
                  disabled={disabled}
                  look={option.value === chosen ? looks.chosen : looks.resting}
                  width={itemWidth}
                  isBounded={layout !== 'horizontal'}
                  onChoose={choose}
                  onPlace={option.value === chosen ? onPlace : undefined}
                />
              ))}
              {isCollapsed && !disabled ? (
                <ChangeChoiceButton
                  label={`Cambiar ${label ?? 'selección'}`}
                  onPress={() => setExpanded(true)}
                />
              ) : null}
            </>
          )}
        </Arrangement>
      </View>
    </View>
  );
}

type ArrangementProps = {
  layout: Layout;
  align: Align;
  hasChoice: boolean;
  /**
   * A function, so that the scrolling layout can pass `onPlace` in. The other layouts call it with
   * nothing, as they have no need to know where the chosen chip lies.
   */
  children: (onPlace?: (place: LayoutRectangle) => void) => ReactNode;
};

/**
 * A collapsed group arrives here as 'row', whatever layout was asked for, so its chip and the
 * change button stay side by side.
 */
function Arrangement({ layout, align, hasChoice, children }: ArrangementProps) {
  const justifyContent = JUSTIFY[align];
  if (layout === 'horizontal') {
    // Room after the last chip is wanted only when the row starts at the left; for the other
    // alignments it would push the chips off their place.
    const endSpace = align === 'start' ? space.lg : 0;
    return (
      <SidewaysChips hasChoice={hasChoice} justifyContent={justifyContent} endSpace={endSpace}>
        {children}
      </SidewaysChips>
    );
  }
  if (layout === 'vertical') {
    // At 'start' the chips fill the column's width; 'center' and 'end' leave them at their own.
    const alignItems = align === 'start' ? 'stretch' : justifyContent;
    return <View style={[styles.column, { alignItems }]}>{children()}</View>;
  }
  // What is left is 'wrap' and 'row', which differ only in this.
  const flexWrap = layout === 'wrap' ? 'wrap' : 'nowrap';
  return <View style={[styles.line, { flexWrap, justifyContent }]}>{children()}</View>;
}

/**
 * Text knows left and right where flex layouts know start and end.
 */
const TEXT_ALIGN = { start: 'left', center: 'center', end: 'right' } as const;
/**
 * Also serves as `alignItems` in a column, where the cross axis is the horizontal one.
 */
const JUSTIFY = { start: 'flex-start', center: 'center', end: 'flex-end' } as const;
/**
 * Used only for looks with a track: 'start' lets it span the group, the others shrink it to its
 * chips.
 */
const TRACK_ALIGN = {
  start: { alignSelf: 'stretch' },
  center: { alignSelf: 'center' },
  end: { alignSelf: 'flex-end' },
} as const;

const styles = StyleSheet.create({
  group: { gap: space.sm },
  label: { marginHorizontal: 2 },
  column: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.xs },
});
