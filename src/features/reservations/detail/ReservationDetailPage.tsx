/*
 * Shows one reservation by its id: a hero with the time, a card of facts and the steps it can
 * still take. One query feeds the page frame, which hands the loaded reservation to these three
 * parts. The zone is read once for the hero and the facts, so that both write times alike.
 */
import Armchair from 'lucide-react-native/icons/armchair';
import Banknote from 'lucide-react-native/icons/banknote';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Radio from 'lucide-react-native/icons/radio';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { useZoneHere } from '@/domain/branches/branchZone';
import {
  reservationChannelLabel,
  reservationStatusTone,
} from '@/domain/room/reservations/reservationLabels';
import type { Reservation } from '@/domain/room/reservations/types';
import { RecordPage } from '@/shell/pages/RecordPage';
import { ContactRow, DetailCard, DetailRow } from '@/ui';
import { ReservationActions } from './components/ReservationActions';
import { ReservationHero } from './components/ReservationHero';
import { describirCargo } from './describirCargo';
import { useReservationDetail } from './useReservationDetail';

export function ReservationDetailPage({ id }: { id: string }) {
  const { query, tableText } = useReservationDetail(id);
  const timeZone = useZoneHere();
  // Undefined until the query has data. The title falls back to "Reserva" and the description
  // stays out, while the parts below wait for the loaded reservation.
  const { data } = query;
  return (
    <RecordPage
      title={data?.customerName ?? 'Reserva'}
      description={
        data && `${data.partySize} personas · ${reservationStatusTone(data.status).label}`
      }
      create={false}
      query={query}
      errorLabel="No se pudo cargar la reserva."
    >
      {(reservation) => (
        <>
          <ReservationHero reservation={reservation} timeZone={timeZone} />
          <ReservationFacts reservation={reservation} timeZone={timeZone} tableText={tableText} />
          <ReservationActions reservation={reservation} />
        </>
      )}
    </RecordPage>
  );
}

type ReservationFactsProps = {
  reservation: Reservation;
  timeZone: string;
  /**
   * Null where no text for the table is known. A reservation with a table then still gets its row,
   * with a dash in it.
   */
  tableText: string | null;
};

/**
 * Only the channel has a row in every case. The others drop out when their value is empty, so no
 * label stands alone.
 */
function ReservationFacts({ reservation, timeZone, tableText }: ReservationFactsProps) {
  const { customerPhone, channel, tableId, notes } = reservation;
  // The amount goes in together with the moment it was charged, and one text covers both. Without
  // a text there is no row.
  const deposit = describirCargo(reservation.depositAmount, reservation.depositChargedAt, timeZone);
  const noShowFee = describirCargo(
    reservation.noShowFeeAmount,
    reservation.noShowFeeChargedAt,
    timeZone,
  );
  return (
    <DetailCard>
      {customerPhone ? <ContactRow label="Teléfono" phone={customerPhone} /> : null}
      <DetailRow label="Canal" value={reservationChannelLabel(channel)} icon={Radio} />
      {tableId ? <DetailRow label="Mesa" value={tableText ?? '—'} icon={Armchair} /> : null}
      {deposit ? <DetailRow label="Depósito" value={deposit} icon={Banknote} /> : null}
      {noShowFee ? (
        <DetailRow label="Cargo por no-show" value={noShowFee} icon={ReceiptText} />
      ) : null}
      {notes ? <DetailRow label="Notas" value={notes} icon={MessageSquare} /> : null}
    </DetailCard>
  );
}
