import type { KnownHouse } from '../places/readHouse';
import { receivesKitchenTickets } from '../server-printers/receivesKitchenTickets';
import { shouldAutoprintForChannel } from './printsByItself';
import { DONE, type Looks, postpone, type Seen, type Step, WAIT, waitLate } from './Step';
import type { Known } from './seeToQueue';
import { papersFor, serversTicketOf } from './serversPapers';
import type { TicketRecord } from './TicketRecord';

/** Cooks may have a screen all the same. `paper`: what the branch wants printed of it. */
export function withoutPrinter(
  ticket: TicketRecord,
  known: Looks['situation'],
  seen: Seen,
  paper: Pick<Known, 'contents' | 'placed'> | null,
): Step {
  const { orderId, wanted, isLate } = ticket;
  const { printers, maySeePrinters } = known;
  if (paper) {
    if (printers.unread) return postpone(ticket, seen, printers.unread);
    if (wanted) return { ...DONE, isNowhere: true };
    // Somebody else will sign in who may send it.
    if (!maySeePrinters) return WAIT;
  }
  // Of a sale that has arrived as well: the next one may be without a network, and this device has to know by then.
  if (!seen.screens) return { do: 'look', at: 'screens' };
  const { exist } = seen.screens;
  const mayExist = exist !== false;
  const isMissed = paper !== null && exist !== true && hasKitchenPrinter(printers);
  if (!orderId) return mayExist || isMissed ? waitLate(ticket) : WAIT;
  if (isMissed) return unlessServicePrints(ticket, paper, seen);
  return isLate && mayExist ? { ...DONE, tell: ['arrived', 'pantalla', ticket] } : DONE;
}

/** Whether cooks read papers, as far as the branch has told. */
const hasKitchenPrinter = ({ registered, assigned, menu }: KnownHouse) =>
  registered.some(
    (one) => one.isActive && receivesKitchenTickets(one, assigned.kitchen, menu?.categories),
  );

/** The branch lets this device print on no other. What the service queues by itself comes out there all the same. */
function unlessServicePrints(
  ticket: TicketRecord,
  { contents: { order }, placed }: Pick<Known, 'contents' | 'placed'>,
  { papers, screens, situation }: Seen,
): Step {
  const awaited = serversTicketOf(ticket, order, { placed, isHouseKnown: true });
  // Some services queue all tickets.
  const of = awaited ?? { ...papersFor(ticket, order.id), dishes: order.items };
  const channel = situation?.order?.channel ?? order.channel;
  const isDue = awaited !== null && shouldAutoprintForChannel(situation?.settings, channel);
  if (papers === undefined) return { do: 'find', of, mayComeYet: awaited !== null, isDue };
  const isQueued = ({ id }: { id: string }) =>
    papers?.some(({ dishes }) => dishes.includes(id)) ?? isDue;
  const rest = { ...order, items: order.items.filter((dish) => !isQueued(dish)) };
  if (rest.items.length > 0) {
    return { ...DONE, tell: ['on no paper', { ...ticket, rest }, screens?.exist === null] };
  }
  return ticket.isLate ? { ...DONE, tell: ['arrived', 'impresora', ticket] } : DONE;
}
