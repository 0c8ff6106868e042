/*
 * Shows one slot with its time and either the places left or the reason why it can't be taken. The
 * state is worked out from the slot, the party size and the given moment, and it decides the note,
 * the colours and whether the tile can be pressed.
 */
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import { estadoSlot } from '@/domain/room/reservations/reservationSlots';
import type { ReservationSlot } from '@/domain/room/reservations/types';
import { PressableScale, Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/** Three side by side on the narrowest phones, where "Fuera de plazo" needs all of the width. */
export const SLOT_WIDTH = 104;

type SlotTileProps = {
  slot: ReservationSlot;
  partySize: number;
  timeZone: string;
  /**
   * Handed in by the list, so that its tiles are judged by the same moment.
   */
  now: number;
  /** Reserves it. Missing for people who may not. */
  onPress?: () => void;
};

/**
 * Has a text for each state but "disponible". A further state needs its entry here, or its tile
 * has no note.
 */
const REASONS = { pasado: 'Ya pasó', 'fuera-de-plazo': 'Fuera de plazo', lleno: 'Completo' };

export function SlotTile({ slot, partySize, timeZone, now, onPress }: SlotTileProps) {
  const time = formatTime(slot.start, undefined, timeZone);
  const state = estadoSlot(slot, partySize, now);
  const isFree = state === 'disponible';
  const note = isFree ? `${slot.remainingCapacity} libres` : REASONS[state];
  const texts = (
    <>
      <Text numberOfLines={1} style={[styles.time, tabularNums, !isFree && styles.dim]}>
        {time}
      </Text>
      <Text variant="caption" tone={isFree ? 'success' : 'faint'} style={styles.note}>
        {note}
      </Text>
    </>
  );
  // A free slot stays green for people who may not reserve, but it is a plain view and not a
  // button.
  if (!isFree || !onPress) {
    return <View style={[styles.tile, isFree && styles.free]}>{texts}</View>;
  }
  return (
    <PressableScale
      role="button"
      aria-label={`${time}, ${note}`}
      onPress={onPress}
      style={[styles.tile, styles.free]}
    >
      {texts}
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexBasis: SLOT_WIDTH,
    minHeight: 60,
    marginBottom: space.sm,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  free: {
    borderColor: withAlpha(colors.success, 0.5),
    backgroundColor: withAlpha(colors.success, 0.1),
  },
  time: { fontWeight: font.weight.bold },
  dim: { color: colors.textFaint },
  note: { textAlign: 'center' },
});
