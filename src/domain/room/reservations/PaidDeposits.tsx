import { useQuery } from '@tanstack/react-query';
import { StyleSheet } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useMinute } from '@/domain/live/clock/useMinute';
import { orderQuery } from '@/domain/orders/orderQueries';
import { Callout, Text } from '@/ui';
import { font } from '@/ui/tokens';
import { mainTableOf } from '../tables/joinedTables';
import { useTables } from '../tables/tableQueries';
import { paidDepositText } from './paidDepositText';
import { seatedParty, type TableOrder } from './seatedParty';
import { useReservationsAroundNow } from './useReservationsAroundNow';

type PaidDepositsProps = {
  /** What the guests are about to pay. */
  orders: readonly TableOrder[];
  /** For the end of a charge sheet, which has to leave the ways to pay in sight. */
  isBrief?: boolean;
};

/** What guests have paid when they reserved, for whoever charges them: the service takes it off no order. */
export const PaidDeposits = (props: PaidDepositsProps) =>
  props.orders.some(({ tableId }) => tableId) ? <Deposits {...props} /> : null;

/** As far as the order was read before: charging it waits for nothing more. */
export function PaidDepositsOfOrder({ orderId }: { orderId: string }) {
  const { data: order } = useQuery({ ...orderQuery(orderId), enabled: false });
  return order ? <PaidDeposits isBrief orders={[order]} /> : null;
}

/** For guests who pay at once, and have no order yet. */
export function PaidDepositsAtTable({ tableId }: { tableId: string | null }) {
  const createdAt = new Date(useMinute()).toISOString();
  return <PaidDeposits isBrief orders={[{ tableId, orderName: null, createdAt }]} />;
}

function Deposits({ orders, isBrief = false }: PaidDepositsProps) {
  const zone = useCurrentUserStore(({ timeZone }) => timeZone);
  // Who sat down before midnight pays afterwards.
  const reservations = useReservationsAroundNow(useMinute()) ?? [];
  const { data: tables } = useTables();
  const tableOf = mainTableOf(tables);
  const found = orders.flatMap((order) => seatedParty(order, reservations, tableOf) ?? []);
  // Guests may have several orders, of which one bears their name, and have paid once.
  const parties = new Map(
    found
      .sort((one, other) => Number(one.isCertain) - Number(other.isCertain))
      .map((one) => [one.party.id, one]),
  );
  return [...parties.values()].map(({ party, isCertain }) => {
    const paid = paidDepositText(party);
    const whose = `la reserva de ${party.customerName}, ${formatTime(party.startAt, LOCALE, zone)}`;
    if (!paid) return null;
    const whatItIs = `${isCertain ? 'Es de' : 'Si son los de'} ${whose}: el total no lo descuenta solo.`;
    return isBrief ? (
      <Text key={party.id} variant="caption" tone="muted">
        <Text variant="caption" style={styles.paid}>
          {paid}
        </Text>
        {`. ${whatItIs}`}
      </Text>
    ) : (
      <Callout key={party.id} title={paid} description={whatItIs} />
    );
  });
}

const styles = StyleSheet.create({ paid: { fontWeight: font.weight.bold } });
