import { useQuery } from '@tanstack/react-query';
import { StyleSheet } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { orderQuery, useOrders } from '@/domain/orders/orderQueries';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { Callout, Text } from '@/ui';
import { font } from '@/ui/tokens';
import { mainTableOf } from '../tables/joinedTables';
import { useTables } from '../tables/tableQueries';
import { paidDepositText } from './paidDepositText';
import {
  isNamedAfter,
  isOfVisit,
  ordersInNameOf,
  seatedParty,
  type TableOrder,
} from './seatedParty';
import type { Reservation } from './types';
import { useReservationsAroundNow } from './useReservationsAroundNow';
import { useTakenOff } from './useTakenOff';

/**
 * The drawer is right with that, whatever it was paid with, and whatever pays the rest. By the name, others know that
 * it came off.
 */
const TAKE_IT_OFF =
  'Si todavía no se descontó, cobrá esa parte en efectivo, sin recibirla, y anotá el egreso en la caja con su nombre.';
const TAKE_IT_OFF_IN_CASH =
  'Para descontarlo, cobrá en efectivo, recibí solo el resto y anotá el egreso en la caja con su nombre.';

type PaidDepositsProps = {
  /** What the guests are about to pay. */
  orders: readonly TableOrder[];
  /** For the end of a charge sheet, which has to leave the ways to pay in sight. */
  isBrief?: boolean;
  /** How it comes off where all is paid with one tender. */
  wayOff?: string;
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

type QrOrder = { tableCode?: string | null; createdAt: string };

/** For guests who have ordered by their table's code, and pay before it is made. */
export function PaidDepositsOfQrOrder({ tableCode, createdAt }: QrOrder) {
  const { data: tables } = useTables(Boolean(tableCode));
  const table = tables?.find(({ code }) => code === tableCode);
  const orders = [{ tableId: table?.id ?? null, orderName: null, createdAt }];
  return <PaidDeposits isBrief orders={orders} wayOff={TAKE_IT_OFF_IN_CASH} />;
}

function Deposits({ orders, ...place }: PaidDepositsProps) {
  // Who sat down before midnight pays afterwards.
  const reservations = useReservationsAroundNow(useMinute()) ?? [];
  const { data: tables } = useTables();
  const tableOf = mainTableOf(tables);
  const found = orders.flatMap((order) => {
    const seated = seatedParty(order, reservations, tableOf);
    return seated && paidDepositText(seated.party) ? { ...seated, order } : [];
  });
  // Guests may have several orders, of which one bears their name, and have paid once.
  const parties = new Map(
    found
      .sort((one, other) => Number(one.isCertain) - Number(other.isCertain))
      .map((one) => [one.party.id, one]),
  );
  return [...parties.values()].map((one) => (
    <Deposit key={one.party.id} {...one} {...place} reservations={reservations} tableOf={tableOf} />
  ));
}

type DepositProps = NonNullable<ReturnType<typeof seatedParty>> &
  Omit<PaidDepositsProps, 'orders'> & {
    order: TableOrder;
    reservations: readonly Reservation[];
    tableOf: (tableId: string) => string;
  };

function Deposit({
  party,
  isCertain,
  order,
  reservations,
  tableOf,
  isBrief,
  wayOff,
}: DepositProps) {
  const zone = useZoneHere();
  const wasCheckedIn = party.status === 'SEATED';
  const { data, isLoading } = useOrders(ordersInNameOf(party), { enabled: wasCheckedIn });
  const isTheirs = isOfVisit(order, party, data?.items ?? [], tableOf);
  const { takenOff, isLoading: isReadingTills } = useTakenOff(party, reservations);
  const isKnown = isCertain || (isTheirs && !isNamedAfter(party.customerName, order.orderName));
  const isAwaited = isLoading || isReadingTills;
  // Over a silent line, guests would pay in full before anybody reads of it.
  const isInVain = useWaitsInVain(isAwaited);
  if (isAwaited && !isInVain) return null;
  // The next guests at their table have paid nothing yet.
  if (isTheirs === false || (takenOff && !isKnown)) return null;
  const paid = paidDepositText(party);
  const whose = `la reserva de ${party.customerName}, ${formatTime(party.startAt, LOCALE, zone)}`;
  const whatToDo = takenOff
    ? `Ya se descontó: el egreso está en la caja desde las ${formatTime(takenOff.createdAt, LOCALE, zone)}.`
    : (wayOff ?? TAKE_IT_OFF);
  const texts = `${isKnown ? `Es de ${whose}.` : `¿Son los de ${whose}?`} ${whatToDo}`;
  return isBrief ? (
    <Text variant="caption" tone="muted">
      <Text variant="caption" style={styles.paid}>
        {paid}
      </Text>
      {`. ${texts}`}
    </Text>
  ) : (
    <Callout title={paid} description={texts} />
  );
}

const styles = StyleSheet.create({ paid: { fontWeight: font.weight.bold } });
