/*
 * Shows the parts of a division as a row of chips, with a button that adds one and a line that
 * tells how far the sharing has come. The drawing passed in owns the state: a tap calls its
 * activate, remove or add, and the changed parts and progress come back with the next render. The
 * chips report their layouts to useCenteredChip, so that the active one can be brought into view.
 */
import Plus from 'lucide-react-native/icons/plus';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { ChipRow, Text } from '@/ui';
import { useCenteredChip } from '@/ui/chips/useCenteredChip';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import type { SplitDrawing } from '../useSplitDrawing';
import { PartChip } from './PartChip';
import { SplitProgressLine } from './SplitProgressLine';

/** Who gets the lines that are tapped. */
export function SplitPartsBar({ drawing }: { drawing: SplitDrawing }) {
  const { parts, progress, canAdd, canRemove, isCreating } = drawing;
  // The drawing ignores changes while it is being sent, so the button is disabled then too instead
  // of taking taps that do nothing.
  const isAddable = canAdd && !isCreating;
  // The first three count order lines and the last is money. With 3 of 5 lines assigned the texts
  // read "3 de 5 asignados" and "faltan" with the pending amount; at 0 pending the second text is
  // dropped.
  const { lines, assigned, pending, pendingAmount } = progress;
  // The drawing doesn't hand out its active id, so it is found again through isActive.
  const activeId = parts.find(({ isActive }) => isActive)?.localId ?? null;
  const { row, place, center } = useCenteredChip(activeId, false);
  return (
    <View style={styles.bar}>
      <View style={styles.row}>
        <View role="radiogroup" aria-label="Parte que recibe los ítems" style={styles.chips}>
          <ChipRow row={row}>
            {parts.map((part) => (
              <PartChip
                key={part.localId}
                part={part}
                onLayout={({ nativeEvent }) => {
                  // center gets nothing but an id, so the layout has to be recorded before it is
                  // called. This runs again whenever a chip moves or changes size, as when an
                  // earlier part is removed.
                  place(part.localId, nativeEvent.layout);
                  // A new part is the active one before it has a place.
                  if (part.isActive) center(part.localId);
                }}
                onChoose={() => drawing.activate(part.localId)}
                onRemove={canRemove ? () => drawing.remove(part.localId) : undefined}
              />
            ))}
          </ChipRow>
        </View>
        <Pressable
          role="button"
          aria-label="Agregar una parte"
          aria-disabled={!isAddable}
          disabled={!isAddable}
          onPress={drawing.add}
          style={({ pressed }) => [
            styles.add,
            pressed && styles.pressed,
            !isAddable && styles.disabled,
          ]}
        >
          <Plus size={18} color={colors.text} />
          <Text variant="caption" style={styles.strong}>
            Agregar
          </Text>
        </Pressable>
      </View>
      <SplitProgressLine
        now={assigned}
        max={lines}
        left={pending === 0 ? 'Todo asignado' : `${assigned} de ${lines} asignados`}
        right={pending === 0 ? undefined : `faltan ${formatCLP(pendingAmount)}`}
        isDone={pending === 0}
      />
    </View>
  );
}

/**
 * In the button's style list disabled comes after pressed, so its opacity wins when both apply.
 */
const styles = StyleSheet.create({
  bar: { gap: space.md, paddingTop: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  chips: { flex: 1 },
  add: {
    minHeight: 56,
    paddingHorizontal: space.md,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.surfaceAlt,
  },
  strong: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.8 },
  disabled: { opacity: 0.45 },
});
