/*
 * Draws progress through a row of steps, as dots joined by lines or as bars, and lets people
 * return to a finished one. Each step gets its status from its index against currentIndex, and
 * that status decides colours, mark and whether its cell can be pressed. The position itself
 * belongs to the owner: a press can only ask for another through onGoTo. For screen readers, an
 * element without content carries the progress, apart from the cells.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppControlColors } from '../appColor';
import type { Icon } from '../icon';
import { useShowUnread } from '../money/unreadNumbers';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, space, withAlpha } from '../tokens';
import { StepDot } from './StepDot';
import { type StepStatus, stepIndicatorStatus } from './stepIndicatorStatus';

export type Step = { id: string; label: string; icon?: Icon };

type StepIndicatorProps = {
  steps: readonly Step[];
  currentIndex: number;
  /** Leads back to a step that is done. */
  onGoTo?: (index: number) => void;
  /**
   * With compact set, 'all' shows no labels, but 'current' still does.
   */
  labels?: 'all' | 'current' | 'none';
  /** Bars instead of dots. */
  compact?: boolean;
};

export function StepIndicator({
  steps,
  currentIndex,
  onGoTo,
  labels = 'all',
  compact = false,
}: StepIndicatorProps) {
  const currentLabel = steps[currentIndex]?.label ?? '';
  const showUnread = useShowUnread();
  // The progress element is a sibling of the cells. Were the outer view the accessible one, its
  // children would merge into it and the buttons couldn't be reached one by one.
  return (
    <View style={styles.indicator}>
      <View
        accessible
        role="progressbar"
        aria-label={`Paso ${currentIndex + 1} de ${steps.length}: ${currentLabel}`}
        aria-valuemin={0}
        aria-valuemax={steps.length}
        aria-valuenow={Math.min(currentIndex + 1, steps.length)}
        style={styles.progress}
      />
      <View style={[styles.cells, compact && styles.bars]}>
        {steps.map(({ id, label, icon }, index) => {
          const status = stepIndicatorStatus(index, currentIndex);
          // showUnread goes first, and a truthy answer from it stops the way back. Steps that
          // aren't done get no handler, which makes their cell a plain group.
          const goBack =
            status === 'done' && onGoTo ? () => showUnread() || onGoTo(index) : undefined;
          // Each line between two dots is made of two halves from neighbouring cells. With
          // currentIndex 1 of three steps, the right half of step 0 and the left half of step 1
          // are filled, and both halves after step 1 are not.
          return (
            <Cell key={id} label={label} onPress={goBack}>
              {compact ? (
                <Bar status={status} />
              ) : (
                <View style={styles.line}>
                  <Connector isHidden={index === 0} isFilled={index <= currentIndex} />
                  <StepDot status={status} index={index} icon={icon} />
                  <Connector
                    isHidden={index === steps.length - 1}
                    isFilled={index < currentIndex}
                  />
                </View>
              )}
              {labels === 'all' && !compact ? <StepLabel label={label} status={status} /> : null}
            </Cell>
          );
        })}
      </View>
      {labels === 'current' ? (
        <Text variant="caption" style={styles.currentLabel}>
          {currentLabel}
        </Text>
      ) : null}
    </View>
  );
}

type CellProps = { label: string; onPress?: () => void; children: ReactNode };

/**
 * Both forms share the cell style, so a step keeps its size when it becomes a button. The least
 * height of 28 and 8 above and below give 44 points to touch.
 */
function Cell({ label, onPress, children }: CellProps) {
  if (!onPress) {
    return (
      <View accessible role="group" aria-label={label} style={styles.cell}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={`Volver a ${label}`}
      hitSlop={{ top: 8, bottom: 8 }}
      onPress={onPress}
      style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

function Bar({ status }: { status: StepStatus }) {
  const { accent } = useAppControlColors();
  const fills = { current: accent, done: withAlpha(accent, 0.4), pending: colors.border };
  return <View style={[styles.bar, { backgroundColor: fills[status] }]} />;
}

/**
 * A hidden half still takes its share of the width, which keeps the first and last dot in the
 * middle of their cells.
 */
function Connector({ isHidden, isFilled }: { isHidden: boolean; isFilled: boolean }) {
  const { accent } = useAppControlColors();
  const fill = isFilled ? withAlpha(accent, 0.4) : colors.border;
  return <View style={[styles.connector, !isHidden && { backgroundColor: fill }]} />;
}

function StepLabel({ label, status }: { label: string; status: StepStatus }) {
  const { accent } = useAppControlColors();
  const looks = {
    done: { color: accent },
    current: { color: colors.text, fontWeight: font.weight.bold },
    pending: { color: colors.textFaint },
  };
  return (
    <Text variant="caption" numberOfLines={1} style={[styles.label, looks[status]]}>
      {label}
    </Text>
  );
}

const styles = StyleSheet.create({
  indicator: { gap: space.xs },
  progress: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  cells: { flexDirection: 'row' },
  bars: { gap: 4 },
  cell: { flex: 1, minHeight: 28, justifyContent: 'center', gap: space.xs },
  pressed: { opacity: 0.7 },
  line: { flexDirection: 'row', alignItems: 'center' },
  connector: { flex: 1, height: 2 },
  bar: { height: 3, borderRadius: 2 },
  label: { fontSize: 11, textAlign: 'center', paddingHorizontal: 2 },
  currentLabel: { fontWeight: font.weight.bold, textAlign: 'center' },
});
