/*
 * Turns four kinds of records into one list of events, ready to be drawn as rows. buildActivity
 * sends each source through a function of its own, joins the results and sorts them by time. Those
 * functions put a prefix before the record's id, because a closing and a shift may have the same
 * id while the events need different ones.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import Landmark from 'lucide-react-native/icons/landmark';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import { formatCLP } from '@/core/money/money';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type {
  ActiveStaffShift,
  HomeSummary,
  TillClosure,
  TodayReservation,
} from '@/domain/reports/homeSummaryQuery';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

export type ActivityEvent = {
  id: string;
  /**
   * Compared as text when sorting, so the sources have to write their times in the same form and
   * the same zone.
   */
  at: string;
  title: string;
  subtitle?: string;
  amount?: string;
  icon: Icon;
  tint: string;
};

/** The latest first. What is still to come today stands above what has happened. */
export function buildActivity(
  orders: readonly OnlineOrder[],
  { recentClosures, reservationsToday, activeShifts }: HomeSummary = {},
  uncheckedIds: readonly string[] = [],
): ActivityEvent[] {
  // flatMap lets a closing without a closing time add nothing to the list.
  const events = [
    ...orders.map(eventOfOrder),
    ...(recentClosures ?? []).flatMap((closure) =>
      eventsOfClosure(closure, uncheckedIds.includes(closure.id)),
    ),
    ...(reservationsToday ?? []).map(eventOfReservation),
    ...(activeShifts ?? []).map(eventOfShift),
  ];
  // The later text goes first: if b is later, 1 - 0 puts it ahead of a. Equal times give 0 and
  // keep the order in which the sources were joined. The array is a new one, so the caller's lists
  // stay as they are.
  return events.sort((a, b) => Number(b.at > a.at) - Number(b.at < a.at));
}

/**
 * An empty name or short code is passed over just like a missing one.
 */
const eventOfOrder = (order: OnlineOrder): ActivityEvent => ({
  id: `oo-${order.id}`,
  at: order.createdAt,
  title: order.customerName || `Pedido #${order.shortCode || order.id.slice(0, 6)}`,
  subtitle: 'Pedido online',
  amount: formatCLP(order.total),
  icon: ShoppingBag,
  tint: '#3BA0F0',
});

const eventsOfClosure = (
  { id, closedAt, difference }: TillClosure,
  isUnchecked: boolean,
): ActivityEvent[] =>
  closedAt
    ? [
        {
          id: `cc-${id}`,
          at: closedAt,
          title: 'Cierre de caja',
          subtitle: hasDifference(difference)
            ? `Diferencia ${formatCLP(difference)}${isUnchecked ? ', sin comprobar' : ''}`
            : 'Sin diferencia',
          icon: Landmark,
          tint: colors.accent,
        },
      ]
    : [];

/**
 * A difference of "0.00" is a known one and reads "Diferencia $0". With null or undefined the text
 * is "Sin diferencia", and whether the closing is unchecked isn't told.
 */
const hasDifference = (difference: TillClosure['difference']) =>
  difference !== null && difference !== undefined;

const eventOfReservation = ({
  id,
  startAt,
  customerName,
  partySize,
}: TodayReservation): ActivityEvent => ({
  id: `rv-${id}`,
  at: startAt,
  title: customerName || 'Reserva',
  subtitle: `${partySize} ${partySize === 1 ? 'persona' : 'personas'}`,
  icon: CalendarDays,
  tint: '#A278FF',
});

const eventOfShift = ({ id, userName, clockedInAt }: ActiveStaffShift): ActivityEvent => ({
  id: `sh-${id}`,
  at: clockedInAt,
  title: `${userName} entró a trabajar`,
  icon: Clock,
  tint: '#2FB6A8',
});
