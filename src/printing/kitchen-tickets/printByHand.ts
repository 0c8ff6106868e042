import { serviceNow } from '@/core/dates/serviceClock';
import { errorToast } from '@/core/errors/errorToast';
import { hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PosOrder } from '@/domain/orders/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { readHouse } from '../places/readHouse';
import { isPrinterGone } from '../print-jobs/isPrinterGone';
import { isKitchenJobType } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { resolvePrintJob } from '../print-jobs/printJobsApi';
import { bringFailedTicket, bringTicket } from './bringTicket';
import { type FoundPapers, lookForPapers } from './lookForPapers';
import { withdrawEntered } from './offerToPrint';
import { listsDish } from './papersOfDishes';
import { replaceUnprinted } from './replaceUnprinted';
import { paperDish, type QueuedTicket, type Ticket } from './TicketRecord';
import { tellPeople } from './ticketNotices';
import { changeTicket, oweTicket, settleTicket, takeUpTicket, wantHere } from './ticketRecords';
import { type Answer, isNotCooked, markOf, whatAPressGives } from './whatAPressGives';
import { yieldToColleague } from './yieldToColleague';

type Wanted = {
  orderId: string;
  tableLabel?: string | null;
  /** Also what the kitchen has: whoever wants that has read so. */
  isAgain?: boolean;
  /** A colleague may have printed it, too, without a word to the service. */
  mayBeOut?: boolean;
};

/** For people who want the kitchen tickets of an order on paper. Reports its failures itself. */
export const printByHand = (wanted: Wanted): Promise<void> =>
  // Two screens may offer it.
  keyValueStore.exclusively(`kova-print-by-hand/${wanted.orderId}`, async () => {
    try {
      await print(wanted, await lookForPapers(wanted.orderId, branchOf()));
    } catch (error) {
      addToast(errorToast(error, 'No se pudo imprimir la comanda'));
    }
  });

const branchOf = () => useCurrentUserStore.getState().activeBranchId;

async function print(wanted: Wanted, found: FoundPapers): Promise<void> {
  const { orderId, tableLabel, isAgain = false, mayBeOut = false } = wanted;
  const { order, isOld, paperOf } = found;
  const { items } = order;
  const given =
    isAgain && items.length > 0
      ? ({ give: 'paper', dishes: items, repeated: markOf(items, paperOf) } as const)
      : whatAPressGives(items, paperOf, order.status);
  if (given.give === 'answer') {
    if (given.as === 'all are out') void discardUnprinted(found).catch(() => undefined);
    return answer(given.as, wanted, found);
  }

  const repeated = given.repeated ?? (mayBeOut ? 'perhaps' : undefined);
  const isPart = given.dishes.length < items.length;
  const replaced = await replaceUnprinted(found);
  if (!replaced) return print(wanted, await lookForPapers(orderId, branchOf()));
  const id = `${orderId}/${randomId()}`;
  await oweTicket({
    id,
    orderId,
    tableLabel,
    wanted: 'anywhere',
    repeated,
    ...((isPart || isOld) && { rest: { ...order, items: [...given.dishes] } }),
    ...(isPart && { roundLabel: KITCHEN_ROUND_LABEL }),
  });
  const { queued, isSettled, isNowhere } = await bringTicket(id);
  if (isNowhere) {
    await replaced.bringBack();
    return void addToast(NO_PRINTER);
  }
  // What went wrong they have read.
  if (!isSettled) return;
  hapticSuccess();
  withdrawEntered(orderId);
  void replaced.discardFailed();
  if (!isAgain) {
    const { first, isTwice } = await yieldToColleague(queued, found.jobs);
    if (isTwice) return void addToast(twice(order));
    if (first.length > 0) return answer('some are coming', wanted, { ...found, jobs: first });
  }
  if (isPart) {
    const printAll = () => void printByHand({ ...wanted, isAgain: true });
    addToast(onlyTheRest(printersOf(queued), repeated, printAll));
  } else tellQueued(queued, repeated);
}

/** What had failed of an order that is on paper is offered to nobody any more. */
const discardUnprinted = (found: FoundPapers) =>
  replaceUnprinted(found).then((replaced) => replaced?.discardFailed());

const printersOf = (tickets: readonly QueuedTicket[]) =>
  [...new Set(tickets.map(({ state }) => state.job.printerName))].join(' y ');

function tellQueued(tickets: readonly QueuedTicket[], repeated?: Ticket['repeated']) {
  const printers = printersOf(tickets);
  if (!printers) return;
  const printHere = () =>
    void Promise.all(tickets.map((ticket) => wantHere(ticket).then(() => bringTicket(ticket.id))));
  addToast({
    title: 'Comanda enviada a la cocina',
    description:
      repeated === 'perhaps'
        ? `Queda en la cola de ${printers}. Puede que ya la tengan: el papel lo avisa.`
        : `Queda en la cola de ${printers}; revisá su estado de impresión.`,
    color: 'success',
    action: hasPrinter() ? { label: 'Imprimir acá', onPress: printHere } : undefined,
  });
}

const hasPrinter = () => useThermalPrinters.getState().printers.length > 0;

/** People have to read it, and may look for the first paper before they press. */
const ANSWER = { color: 'info', timeout: 10_000, dedupeKey: 'print-by-hand' } as const;

/** The kitchen has all of it, or will have in a moment, or must not cook it. */
async function answer(as: Answer, wanted: Wanted, found: FoundPapers): Promise<void> {
  if (isNotCooked(as)) return tellPeople([as]);
  if (as === 'all are out') {
    addToast({
      ...ANSWER,
      title: 'Esta comanda ya se imprimió',
      action: {
        label: 'Imprimir otra vez',
        onPress: () => void printByHand({ ...wanted, isAgain: true }),
      },
    });
    return;
  }
  const { registered } = await readHouse(branchOf());
  const nameOf = (printerId: string) => registered.find(({ id }) => id === printerId)?.name;
  const jobs = found.jobs.filter(({ status }) => status === 'PENDING' || status === 'SENT');
  const places = [...new Set(jobs.map(({ printerId }) => nameOf(printerId)))].filter(Boolean);
  addToast({
    ...ANSWER,
    title: 'Esta comanda ya está en camino',
    description: `Espera en la cola de ${places.join(' y ') || 'la cocina'}, y sale sola si ese equipo tiene activada la impresión automática.`,
    action:
      hasPrinter() && jobs.length > 0
        ? { label: 'Imprimir acá', onPress: () => void takeOver(jobs, wanted, found, nameOf) }
        : undefined,
  });
}

/** Takes them out of the queue of another device, which then doesn't print them. */
async function takeOver(
  jobs: readonly PrintJob[],
  { orderId, tableLabel }: Wanted,
  { order }: FoundPapers,
  nameOf: (printerId: string) => string | undefined,
) {
  for (const job of jobs) {
    const { id: jobId, printerId } = job;
    const id = `${orderId}/${randomId()}`;
    const printerName = nameOf(printerId) ?? 'la cocina';
    const queued = { id: jobId, printerId, printerName, queuedAt: serviceNow() };
    await oweTicket({
      id,
      orderId,
      tableLabel,
      wanted: 'here',
      rest: { ...order, items: order.items.filter((dish) => listsDish(job, paperDish(dish))) },
      state: { is: 'back', job: queued, from: 'nobody' },
    });
    await bringTicket(id);
  }
}

/** For people who have seen to the printer: somebody else may have had the ticket printed since. */
export async function printFailedTicket(id: string): Promise<void> {
  const ticket = await takeUpTicket(id);
  const { orderId, branchId } = ticket ?? {};
  const found = orderId ? await lookForPapers(orderId, branchId ?? null).catch(() => null) : null;
  if (ticket && orderId && found) {
    const { tableLabel } = ticket;
    const { order } = found;
    const dishes = order.items.filter(isOnTicket(ticket));
    // It broke off here, perhaps over a paper of the service that this device had taken for that.
    const isCutOff = ticket.repeated === 'perhaps';
    const paperOf = found.paperWithout(
      found.jobs.filter(({ status }) => isCutOff && status === 'SENT'),
    );
    const given = dishes.length > 0 ? whatAPressGives(dishes, paperOf, order.status) : null;
    if (given?.give === 'answer') {
      await settleTicket(id);
      return answer(given.as, { orderId, tableLabel }, found);
    }
    if (given && given.dishes.length < dishes.length) {
      const left = { ...order, items: [...given.dishes] };
      await changeTicket(id, (known) => known && { ...known, rest: left });
    }
  }
  const { queued, isNowhere } = await bringFailedTicket(id);
  if (isNowhere) {
    await changeTicket(id, () => ticket);
    return void addToast(NO_PRINTER);
  }
  tellQueued(queued);
}

/** What was added to an order is known by the products: its cart had other ids for them. */
function isOnTicket({ rest, dishes, roundLabel, isJoined }: Ticket) {
  const isPart = Boolean(roundLabel) || isJoined === true;
  return ({ id, productId }: PosOrder['items'][number]): boolean => {
    if (rest) return rest.items.some((one) => one.id === id);
    return !isPart || !dishes || dishes.items.some((one) => one.productId === productId);
  };
}

/**
 * For a paper that failed at the service, and that people want there again. Answers whether somebody has seen to its
 * dishes since: then it is over, and people hear so.
 */
export async function needsNoPaper(job: PrintJob): Promise<boolean> {
  const { id, orderId, type } = job;
  if (!orderId || !isKitchenJobType(type)) return false;
  const found = await lookForPapers(orderId, branchOf()).catch(() => null);
  const dishes = found?.order.items.filter((dish) => listsDish(job, paperDish(dish))) ?? [];
  if (!found || dishes.length === 0) return false;
  const given = whatAPressGives(dishes, found.paperOf, found.order.status);
  if (given.give === 'paper') {
    const { registered } = await readHouse(branchOf());
    if (!isPrinterGone(job, registered)) return false;
    // The kitchen has another one by now.
    await printByHand({ orderId });
    return true;
  }
  // A colleague may have put this very one back, and then it is what the kitchen waits for.
  const hasFailed = found.jobs.some((one) => one.id === id && one.status === 'FAILED');
  if (hasFailed) await resolvePrintJob(id, false);
  await answer(given.as, { orderId }, found);
  return true;
}

const onlyTheRest = (
  printers: string,
  repeated: Ticket['repeated'],
  printAll: () => void,
): AddToastOptions => ({
  ...ANSWER,
  title: repeated
    ? 'Puede que la cocina ya tenga estos platos'
    : 'A la cocina va solo lo que faltaba',
  description: [
    repeated && 'La comanda lo avisa.',
    printers && `Queda en la cola de ${printers}.`,
    'Lo demás ya salió, o está en camino.',
  ]
    .filter(Boolean)
    .join(' '),
  action: { label: 'Imprimir todo', onPress: printAll },
});

const twice = ({ orderNumber }: PosOrder): AddToastOptions => ({
  title: `La comanda${orderNumber ? ` #${orderNumber}` : ''} puede salir dos veces`,
  description: 'Otra persona la mandó en el mismo momento. Avisá a la cocina.',
  color: 'warning',
  timeout: 0,
});

const NO_PRINTER: AddToastOptions = {
  title: 'La comanda necesita una impresora térmica',
  color: 'warning',
};
