/*
 * Changes a table's status from a row that unfolds into four tiles. A tap goes to `mark`, which
 * sends the new status with the joined tables, tells the parent and then folds the tiles away. The
 * marked tile follows `table.status` and not the tap, so it moves only when the parent passes the
 * table with its new status. Until the request ends, the tapped tile shows a spinner, taken from
 * the state of the mutation.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useUpdateTableStatus } from '@/domain/room/tables/tableEditing';
import { TABLE_STATUS } from '@/domain/room/tables/tableStatus';
import type { DiningTable, TableStatus } from '@/domain/room/tables/types';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/**
 * The order of the tiles, two in a row: available and occupied above reserved and cleaning.
 * Without `as const` these would be plain strings, which a tile doesn't accept as a status.
 */
const ORDER = ['AVAILABLE', 'OCCUPIED', 'RESERVED', 'CLEANING'] as const;

/** The second of two quick taps would hit what moves up into the place of the tiles. */
const COLLAPSE_AFTER_MS = 450;

type TableStatusPickerProps = {
  table: DiningTable;
  /** Those joined to it. */
  secondaries: readonly DiningTable[];
  /**
   * Only changes the caption below the tiles; it blocks no status.
   */
  hasReservation: boolean;
  /**
   * Called once the change has succeeded, before the tiles fold.
   */
  onChanged: () => void;
};

export function TableStatusPicker({
  table,
  secondaries,
  hasReservation,
  onChanged,
}: TableStatusPickerProps) {
  const [isExpanded, setExpanded] = useState(false);
  // `variables` is what the latest call was given, so the tile being applied needs no state of its
  // own. It stays there after the request ends, which is why it is read together with `isPending`.
  const { mutateAsync, isPending, variables } = useUpdateTableStatus();
  const current = table.status;
  const { label, color } = TABLE_STATUS[current];
  const Chevron = isExpanded ? ChevronUp : ChevronDown;

  // A failed update ends here in a toast: `onChanged` isn't called and the tiles stay open for
  // another try. That is why the tiles can call this without waiting for its promise.
  async function mark(status: TableStatus) {
    try {
      await mutateAsync({ id: table.id, status, joined: secondaries });
    } catch (error) {
      addToast(errorToast(error, 'No se pudo cambiar el estado de la mesa'));
      return;
    }
    onChanged();
    // The wait counts from the end of the request, not from the tap. It sets false instead of
    // toggling, so a row that was folded by hand meanwhile stays folded.
    setTimeout(() => setExpanded(false), COLLAPSE_AFTER_MS);
  }

  return (
    <View style={styles.box}>
      <Pressable
        role="button"
        aria-label="Cambiar estado de la mesa"
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={({ pressed }) => [styles.row, pressed && styles.faded]}
      >
        <Text style={styles.title}>Cambiar estado</Text>
        <Text style={{ color }}>{label}</Text>
        <Chevron size={18} color={colors.textFaint} />
      </Pressable>
      {isExpanded ? (
        <View style={styles.choice}>
          <View style={styles.tiles}>
            {ORDER.map((status) => (
              <StatusTile
                key={status}
                status={status}
                isCurrent={status === current}
                isApplying={isPending && variables.status === status}
                disabled={isPending}
                onPress={() => void mark(status)}
              />
            ))}
          </View>
          <Text variant="caption" tone="muted">
            {hasReservation
              ? 'Las reservas con cliente y hora se gestionan desde su detalle.'
              : 'Marcar «Reservada» no crea una reserva con cliente y hora.'}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

type StatusTileProps = {
  status: TableStatus;
  isCurrent: boolean;
  isApplying: boolean;
  /**
   * True for all four tiles while a change is under way, also for the one being applied.
   */
  disabled: boolean;
  onPress: () => void;
};

function StatusTile({ status, isCurrent, isApplying, disabled, onPress }: StatusTileProps) {
  const { label, color, icon: Glyph } = TABLE_STATUS[status];
  // The current status can't be chosen again, and no tile takes a press during a change, so two
  // changes from here can't overlap. Going from AVAILABLE to CLEANING, all four are blocked and
  // three fade, while CLEANING stays at full strength with its spinner.
  const isBlocked = isCurrent || disabled;
  // If the new status arrives before the request ends, the tile is current and applying at once.
  // The spinner then takes the place of the check, so the name never shares its row with both.
  return (
    <Pressable
      role="button"
      aria-label={`Marcar la mesa como ${label}`}
      aria-pressed={isCurrent}
      aria-selected={isCurrent}
      aria-busy={isApplying}
      aria-disabled={isBlocked}
      disabled={isBlocked}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        isCurrent && { borderColor: color, backgroundColor: withAlpha(color, 0.12) },
        (pressed || (disabled && !isApplying)) && styles.faded,
      ]}
    >
      <Glyph size={18} color={color} />
      <Text numberOfLines={1} style={styles.name}>
        {label}
      </Text>
      {isApplying ? <ActivityIndicator size="small" color={color} /> : null}
      {isCurrent && !isApplying ? <Check size={16} color={color} /> : null}
    </Pressable>
  );
}

/**
 * Two tiles of 45% and a gap fit in a row, a third would need 135% and wraps, and `flexGrow`
 * shares out what is left.
 */
const styles = StyleSheet.create({
  box: { borderRadius: radius.md, backgroundColor: colors.field },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
  },
  title: { flex: 1, fontWeight: font.weight.medium },
  choice: { gap: space.md, paddingHorizontal: space.md, paddingBottom: space.md },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tile: {
    minHeight: 48,
    // Two in a row.
    flexBasis: '45%',
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  // Beside the check, "Disponible" has little room on a small phone.
  name: { flex: 1, fontSize: font.size.sm, fontWeight: font.weight.medium },
  faded: { opacity: 0.5 },
});
