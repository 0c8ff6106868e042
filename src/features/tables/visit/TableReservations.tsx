/*
 * Lists the reservations it is given as rows that can be pressed, under a heading that counts
 * them. The rows keep the order of the list; nothing is sorted or filtered here. A press goes
 * through the caller's onClose and then to the page of that reservation. Each row works out its
 * own texts, with the start time in the zone that useZoneHere gives.
 */
import { useRouter } from 'expo-router';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { paidDepositText } from '@/domain/room/reservations/paidDepositText';
import type { Reservation } from '@/domain/room/reservations/types';
import { TABLE_STATUS } from '@/domain/room/tables/tableStatus';
import { listSummary, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';

type TableReservationsProps = {
  /** Today's, the earliest first. */
  reservations: readonly Reservation[];
  /**
   * Called at each press on a row, before the reservation's page opens.
   */
  onClose: () => void;
};

export function TableReservations({ reservations, onClose }: TableReservationsProps) {
  const router = useRouter();
  // Without reservations the heading goes too, so a count of 0 is never shown.
  if (reservations.length === 0) return null;
  return (
    <View>
      <Text variant="label" tone="muted" role="heading">
        {`Reservas de hoy · ${reservations.length}`}
      </Text>
      {reservations.map((reservation) => (
        <ReservationRow
          key={reservation.id}
          reservation={reservation}
          onPress={() => {
            // Closing comes first, so that whatever holds this list is not left open over the page
            // that is pushed.
            onClose();
            router.push({ pathname: '/reservations/[id]', params: { id: reservation.id } });
          }}
        />
      ))}
    </View>
  );
}

type ReservationRowProps = { reservation: Reservation; onPress: () => void };

function ReservationRow({ reservation, onPress }: ReservationRowProps) {
  const timeZone = useZoneHere();
  const { customerName, startAt, partySize, status } = reservation;
  // The second argument is left undefined only to reach the third, the zone. The row and its
  // spoken label share this one text.
  const time = formatTime(startAt, undefined, timeZone);
  // A party of four gives "4 personas"; the last word is the singular.
  const people = listSummary(partySize, null, 'personas', 'persona');
  // When this comes back empty, the row has no third line.
  const paid = paidDepositText(reservation);
  return (
    <Pressable
      role="button"
      aria-label={`Ver reserva de ${customerName}, ${time}, ${people}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text style={styles.time}>{time}</Text>
      <View style={styles.texts}>
        <Text numberOfLines={1}>{customerName}</Text>
        <Text variant="caption" tone="muted">
          {`${people}${STATUS_NOTES[status] ?? ''}`}
        </Text>
        {paid ? <Text variant="caption">{paid}</Text> : null}
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </Pressable>
  );
}

/**
 * Statuses without an entry add nothing, since the row falls back to an empty text. A party of
 * four that is seated reads "4 personas · Ya sentados". The separator belongs to the note, so it
 * never stands alone. Being declared below the component is fine, as a render comes after the
 * module has loaded.
 */
const STATUS_NOTES: Partial<Record<Reservation['status'], string>> = {
  SEATED: ' · Ya sentados',
  PENDING: ' · Por confirmar',
};

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
  },
  pressed: { opacity: 0.6 },
  time: { fontWeight: font.weight.bold, color: TABLE_STATUS.RESERVED.color },
  texts: { flex: 1, gap: 2 },
});
