import { serviceNow, timeAsSetNow } from '@/core/dates/serviceClock';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { belongsTo, type QueuedSale } from '@/domain/sales/offline-queue/storage/queuedSale';
import { getSyncStore, hasSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { isLeftToPeople } from '@/domain/sales/offline-queue/why-it-waits/unpaidOrder';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { askWhichPrinter } from '../places/askWhichPrinter';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { describeTickets, gatherTickets, type NamedTicket } from './gatherTickets';
import { offerToPrint } from './offerToPrint';
import {
  isQueued,
  isWaiting,
  type QueuedJob,
  type QueuedTicket,
  type TicketRecord,
} from './TicketRecord';
import { ageOf, NEWS_MS, openTickets } from './ticketRecords';

const dedupeKey = 'kitchen-unreached';

const tellUnprinted = (places: string) =>
  addToast({
    title: `No se pudo imprimir la comanda${places && ` de ${places}`}`,
    description: 'Quedó en "Sin imprimir": imprimila desde ahí cuando la impresora esté lista.',
    color: 'danger',
  });

const tellUnsent = (reason: string) =>
  addToast({
    title: 'No se pudo enviar la comanda',
    description: `${reason} Quedó en "Sin imprimir".`,
    color: 'danger',
  });

const TO_CARRY = 'ticket-to-carry';

/** Since when tickets for a printer come out here. */
const standIns = new Map<string, number>();
let toCarry: { notice: string; from: readonly string[] } = { notice: '', from: [] };

/** Somebody has to carry it. Without a network, a sale may have one for the kitchen and one for the bar. */
function tellOfStandIn({ id, name }: BackendPrinter, printer: ThermalPrinter) {
  const earlier = isNoticeShown(toCarry.notice) ? toCarry.from : [];
  const from = [...new Set([...earlier, name])];
  const title =
    from.length === 1
      ? `${name} no respondió: salió acá, llevala`
      : `${from.join(' y ')} no respondieron: salieron acá, llevalas`;
  const isAtTill = printer.deviceId === useThermalPrinters.getState().receiptId;
  const notice = addToast({
    title,
    description: `${isAtTill ? '' : `Está en «${printer.name}». `}Mientras siga así, las próximas también salen acá.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: TO_CARRY,
  });
  toCarry = { notice, from };
  standIns.set(id, serviceNow());
}

/** For whoever has read that the next ones come out here as well. */
export function tellBack({ printerId, printerName, queuedAt }: QueuedJob) {
  const since = standIns.get(printerId);
  if (!since || timeAsSetNow(queuedAt) < timeAsSetNow(since)) return;
  standIns.delete(printerId);
  const isOpen = isNoticeShown(toCarry.notice);
  addToast({
    title: `${printerName} responde de nuevo`,
    description: `Las próximas comandas salen allá.${isOpen ? ' Llevá las que salieron acá.' : ''}`,
    color: 'success',
    timeout: isOpen ? 0 : 10_000,
    dedupeKey: TO_CARRY,
  });
}

/** Nobody has taken them where they were sent. */
const left = gatherTickets<{ ticket: NamedTicket; printer: string }>((all) => {
  const printers = [...new Set(all.map(({ printer }) => printer))];
  const tickets = describeTickets(all.map(({ ticket }) => ticket));
  const have = printers.length === 1 ? 'todavía no tomó' : 'todavía no tomaron';
  const [what, waits] =
    all.length === 1
      ? ['la comanda', 'Sigue en la cola, y sale sola']
      : [`${all.length} comandas`, 'Siguen en la cola, y salen solas'];
  return addToast({
    title: `${printers.join(' y ')} ${have} ${what}`,
    description: `${tickets}. Avisá a la cocina. ${waits} si ese equipo tiene activada la impresión automática.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: 'kitchen-left',
  });
});

async function tellLeft(printer: string, ticket: NamedTicket) {
  left.add({ ticket, printer });
  // It may have been among those that hadn't arrived.
  await withdrawUnreached(ticket.id);
}

/** Somebody has taken it there, or it is told in another way. */
export const withdrawLeft = left.withdraw;

/** Another device has taken them, and nobody has heard of them since. */
const doubts = gatherTickets<{ ticket: TicketRecord; printHere?: () => void }>((all) => {
  const places = [...new Set(all.map(({ ticket }) => printerOf(ticket)))].join(' y ');
  const isOne = all.length === 1;
  const hasPrinter = all.some(({ printHere }) => printHere);
  const printAll = () => {
    for (const { printHere } of all) printHere?.();
  };
  return addToast({
    title: isOne
      ? `Puede no haber salido en ${places}`
      : `${all.length} comandas pueden no haber salido en ${places}`,
    description: `${describeTickets(all.map(({ ticket }) => ticket))}. Preguntá antes de ${isOne ? 'imprimirla' : 'imprimirlas'} de nuevo.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: 'uncertain',
    action: hasPrinter ? { label: 'Imprimir acá', onPress: printAll } : undefined,
  });
});

const tellUncertain = (ticket: TicketRecord, printHere?: () => void) =>
  doubts.add({ ticket, printHere });

export const withdrawUncertain = doubts.withdraw;

const printerOf = (ticket: TicketRecord) =>
  isQueued(ticket) ? ticket.state.job.printerName : 'la cocina';

/** The last notice that tickets don't arrive. */
let unreached = '';

function tellUnreached() {
  unreached = addToast({
    title: 'La comanda no llegó a la cocina',
    description:
      'Por ahora, los pedidos de este equipo no llegan. Avisá a la cocina: la comanda sale sola apenas llegue el pedido.',
    color: 'warning',
    timeout: 0,
    dedupeKey,
  });
}

/** Unless something else still goes out by itself. What nobody takes has a notice of its own. */
export async function withdrawUnreached(ticketId?: string) {
  const isOnItsWay = (ticket: TicketRecord) =>
    ticket.id !== ticketId &&
    (isWaiting(ticket.state) || (isQueued(ticket) && !isToldApart(ticket))) &&
    ticket.orderId &&
    ticket.isLate &&
    ageOf(ticket) < NEWS_MS;
  const isAwaited = (await unsentSales()).length > 0 || (await openTickets()).some(isOnItsWay);
  if (!isAwaited) dismissNotice(unreached);
}

const isToldApart = ({ state }: QueuedTicket) =>
  state.job.told === 'left' || state.job.told === 'uncertain';

/** The branches whose cooks have a screen, as somebody has said who can't read those. */
const onScreens = new Set<string | null>();
onClearUser(() => onScreens.clear());

/** This device has no printer, and may use no other. */
const onNoPaper = gatherTickets<{ ticket: TicketRecord; mayHaveScreen: boolean }>((all) => {
  const isAsked = all.some(({ mayHaveScreen }) => mayHaveScreen);
  const isTold = all.some(({ ticket }) => ticket.isLate);
  return addToast({
    title:
      all.length === 1 ? 'La comanda no sale en papel' : `${all.length} comandas no salen en papel`,
    description: [
      `${describeTickets(all.map(({ ticket }) => ticket))}.`,
      `Avisá a la cocina${isAsked ? ', si no tiene pantalla' : ''}.`,
      isTold && 'Si ya la avisaste, es la misma.',
      'Este equipo no tiene impresora, y la sucursal tiene apagado "Imprimir en otro equipo".',
    ]
      .filter(Boolean)
      .join(' '),
    color: 'warning',
    timeout: 0,
    dedupeKey: 'kitchen-on-no-paper',
    action: isAsked
      ? {
          label: 'La cocina tiene pantalla',
          onPress: () => {
            for (const { ticket } of all) onScreens.add(ticket.branchId);
          },
        }
      : undefined,
  });
});

async function tellOnNoPaper(ticket: TicketRecord, mayHaveScreen: boolean) {
  if (!mayHaveScreen || !onScreens.has(ticket.branchId)) {
    onNoPaper.add({ ticket, mayHaveScreen });
    await withdrawUnreached(ticket.id);
  } else if (ticket.isLate) await tellArrived('pantalla', ticket);
}

const tellHeldBack = () =>
  addToast({
    title: 'El pedido espera revisión',
    description: 'Llega a la cocina cuando alguien lo envíe.',
    dedupeKey: 'kitchen-held-back',
  });

/** For who wants to print what had failed. */
const tellCalledOff = () =>
  addToast({ title: 'La orden ya se anuló: su comanda no se imprimió', color: 'info' });

const tellNothingToCook = () =>
  addToast({ title: 'No queda nada por preparar: la comanda no se imprimió', color: 'info' });

const ARRIVED = {
  impresora: {
    title: (whose: string) => `La comanda${whose} ya está en la cocina`,
    description: 'Salió recién. Si la avisaste, contales que es la misma.',
  },
  pantalla: {
    title: (whose: string) => `La comanda${whose} ya está en la pantalla de cocina`,
    description: 'Llegó al volver la conexión. Si la avisaste, contales que es la misma.',
  },
  revisión: {
    title: (whose: string) => `El pedido${whose} ya subió, y espera revisión`,
    description:
      'Va a la cocina cuando alguien lo envíe. Si lo avisaste, contales que es el mismo.',
  },
};

const ASK_UNSENT_EVERY_MS = 2000;
let timer: ReturnType<typeof setTimeout> | undefined;

/** The tables of all that the notice tells of. What has none counts as one of its own. */
const arrivedFor = new Set<string | null | undefined>();
let arrival = '';

/** For whoever has read that it didn't, and may have told the kitchen since: nothing is cooked twice. */
async function tellArrived(place: keyof typeof ARRIVED, { tableLabel }: TicketRecord) {
  if (arrival && !isNoticeShown(arrival)) {
    arrivedFor.clear();
    arrival = '';
  }
  arrivedFor.add(tableLabel);
  await showArrived(place);
}

async function showArrived(place: keyof typeof ARRIVED) {
  clearTimeout(timer);
  const waiting = await unsentSales();
  // The last of them may still be refused, and then nothing else would tell that the others arrived.
  if (waiting.some(({ error }) => !error)) {
    timer = setTimeout(() => void showArrived(place).catch(() => undefined), ASK_UNSENT_EVERY_MS);
    return;
  }
  const { title, description } = ARRIVED[place];
  const missing = dishesOf(waiting);
  const [table] = arrivedFor;
  arrival = addToast({
    title: title(table && arrivedFor.size === 1 ? ` de la mesa ${table}` : ''),
    description: missing.length
      ? `${description} Todavía no llegó: ${missing.join(', ')}.`
      : description,
    color: missing.length ? 'warning' : 'success',
    timeout: missing.length ? 0 : 10_000,
    dedupeKey,
  });
}

/** Each dish once, after a whole lunch, too. */
function dishesOf(sales: readonly QueuedSale[]) {
  const counts = new Map<string, number>();
  for (const { order, shown } of sales) {
    for (const [place, { name, weight }] of (shown?.lines ?? []).entries()) {
      const count = weight ? 1 : (order?.items[place]?.quantity ?? 1);
      counts.set(name, (counts.get(name) ?? 0) + count);
    }
  }
  return [...counts].map(([name, count]) => (count === 1 ? name : `${count}× ${name}`));
}

/** Those that the kitchen of this branch may still wait for. */
async function unsentSales() {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const tenantId = user?.tenantId;
  if (!hasSyncStore() || !tenantId) return [];
  return (await getSyncStore().all()).filter(
    (sale) =>
      sale.kitchenTicket &&
      !sale.orderId &&
      // People hear of those by themselves.
      !isLeftToPeople(sale) &&
      belongsTo(tenantId, sale) &&
      (sale.branchId ?? activeBranchId) === activeBranchId &&
      ageOf({ soldAt: sale.createdAt }) < NEWS_MS,
  );
}

const NOTICES = {
  'called off': tellCalledOff,
  'held back': tellHeldBack,
  arrived: tellArrived,
  left: tellLeft,
  'nothing to cook': tellNothingToCook,
  'on no paper': tellOnNoPaper,
  outdated: withdrawUnreached,
  'sent before': offerToPrint,
  'stands in': tellOfStandIn,
  uncertain: tellUncertain,
  unprinted: tellUnprinted,
  unreached: tellUnreached,
  unsent: tellUnsent,
  'which printer': askWhichPrinter,
};

/** What people hear of a ticket, and about what. */
export type Notice = {
  [What in keyof typeof NOTICES]: [What, ...Parameters<(typeof NOTICES)[What]>];
}[keyof typeof NOTICES];

export async function tellPeople([what, ...about]: Notice) {
  const tell: (...about: never[]) => unknown = NOTICES[what];
  await tell(...(about as never[]));
}
