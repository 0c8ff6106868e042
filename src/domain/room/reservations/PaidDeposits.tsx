import { useQuery } from '@tanstack/react-query';
import { StyleSheet } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { orderQuery } from '@/domain/orders/orderQueries';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { Callout, Text } from '@/ui';
import { font } from '@/ui/tokens';
import { useTables } from '../tables/tableQueries';
import { paidDepositText } from './paidDepositText';
import type { TableOrder } from './seatedParty';
import { useIsOnBill } from './useIsOnBill';
import { type SeatedParty, useSeatedParties, useWhoSits } from './useSeatedParties';
import { useTakenOff } from './useTakenOff';

/**
 * The drawer is right with that, whatever it was paid with, and whatever pays the rest. By the name, others know that
 * it came off.
 */
const TAKE_IT_OFF =
  'Si todavía no se descontó, cobrá esa parte en efectivo, sin recibirla, y anotá el egreso en la caja con su nombre.';
const TAKE_IT_OFF_IN_CASH =
  'Para descontarlo, cobrá en efectivo, recibí solo el resto y anotá el egreso en la caja con su nombre.';
const ON_BILL =
  'La cuenta ya tiene esa suma pagada o descontada: si es el abono, no lo descuentes otra vez.';
const MAY_BE_ON_BILL = 'Fijate si ya está en lo pagado o descontado.';

type PaidDepositsProps = {
  /** What the guests are about to pay. */
  orders: readonly TableOrder[];
  /** For the end of a charge sheet, which has to leave the ways to pay in sight. */
  isBrief?: boolean;
  /** How it comes off where all is paid with one tender. */
  wayOff?: string;
};

/** What guests have paid when they reserved, for whoever charges them: the service may leave it to people. */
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
  const { parties, ...room } = useSeatedParties(orders, (party) => paidDepositText(party) !== '');
  return parties.map((one) => <Deposit key={one.party.id} seated={one} {...place} {...room} />);
}

type DepositProps = Omit<PaidDepositsProps, 'orders'> &
  Omit<ReturnType<typeof useSeatedParties>, 'parties'> & { seated: SeatedParty };

function Deposit({ seated, reservations, tableOf, isBrief, wayOff }: DepositProps) {
  const zone = useZoneHere();
  const { party } = seated;
  const guests = useWhoSits(seated, tableOf);
  const { takenOff, isLoading: isReadingTills } = useTakenOff(party, reservations);
  const isOnBill = useIsOnBill(seated, tableOf);
  const isAwaited = guests.isLoading || isReadingTills;
  // Over a silent line, guests would pay in full before anybody reads of it.
  const isInVain = useWaitsInVain(isAwaited);
  if (isAwaited && !isInVain) return null;
  // The next guests at their table have paid nothing yet.
  if (guests.areOthers || (takenOff && !guests.isKnown)) return null;
  const paid = paidDepositText(party);
  const toTakeOff = wayOff ?? TAKE_IT_OFF;
  const advice = {
    'it is': ON_BILL,
    'it may be': `${MAY_BE_ON_BILL} ${toTakeOff}`,
    'it is not': toTakeOff,
  }[isOnBill];
  const whatToDo = takenOff
    ? `Ya se descontó: el egreso está en la caja desde las ${formatTime(takenOff.createdAt, LOCALE, zone)}.`
    : advice;
  const texts = `${guests.whose} ${whatToDo}`;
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
