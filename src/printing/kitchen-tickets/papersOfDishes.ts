import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import { itemName } from '../documents/printedNames';
import type { RoutedOrder } from '../paired-printers/printDishes';
import { isCertainlyBlank } from '../print-jobs/isCertainlyBlank';
import { isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { nameOnPaper } from '../print-jobs/serversTicket';
import { REPORTED_WITHIN_MS } from './patience';
import { type PaperDish, paperDish, type TicketRecord } from './TicketRecord';

/**
 * What is known of a dish:
 * - `out`: the kitchen has it on paper.
 * - `coming`: a printer has it in its queue.
 * - `perhaps`: only people can tell whether it came out.
 * - `missing`: it has not come out.
 * - `unknown`: nobody here has heard of a paper.
 */
export type PaperOfDish = 'out' | 'coming' | 'perhaps' | 'missing' | 'unknown';

/** The stronger news counts: what failed first may have come out since. */
const STRENGTH: Readonly<Record<PaperOfDish, number>> = {
  out: 4,
  coming: 3,
  perhaps: 2,
  missing: 1,
  unknown: 0,
};

type Paper = { says: PaperOfDish; dishes: readonly PaperDish[] };

type Sources = {
  /** What this device has on record of the order. */
  tickets: readonly TicketRecord[];
  /** What the service has in its queue of it, or had. */
  jobs: readonly PrintJob[];
  /** What this device knows better than the service. */
  ownNewsOf: (job: PrintJob) => PaperOfDish | undefined;
  now: number;
};

/** Which dishes of an order are on paper already, by their ids? */
export function papersOfDishes(
  { items }: Pick<RoutedOrder, 'items'>,
  { tickets, jobs, ownNewsOf, now }: Sources,
): ReadonlyMap<string, PaperOfDish> {
  const papers = [
    ...jobs.map((job) => ({
      says: ownNewsOf(job) ?? newsOfJob(job, now),
      ...listed(job),
    })),
    ...tickets.flatMap((ticket) => papersOfTicket(ticket, items.map(paperDish), jobs)),
  ];
  const known = new Map<string, PaperOfDish>(items.map(({ id }) => [id, 'unknown']));
  const note = (id: string, says: PaperOfDish) => {
    if (STRENGTH[says] > STRENGTH[known.get(id) ?? 'unknown']) known.set(id, says);
  };
  const nameless: Paper[] = [];
  for (const { says, dishes } of papers) {
    for (const dish of dishes) {
      if (known.has(dish.id)) note(dish.id, says);
      // What has left the order says nothing of the same dish that was ordered anew.
      else if (isOfCart(dish)) nameless.push({ says, dishes: [dish] });
    }
  }
  // Papers of a cart know its dishes by their names only. Each of them stands for one that has no other paper.
  for (const { says, dishes } of nameless) {
    const isMeant = (item: RoutedOrder['items'][number]) =>
      known.get(item.id) === 'unknown' && hasName(dishes[0], itemName(item));
    const meant = items.find(isMeant);
    if (meant) note(meant.id, says);
  }
  return known;
}

/** Services write names in their own way. */
const hasName = (dish: PaperDish | undefined, name = '') =>
  nameOnPaper(dish?.name ?? '') === nameOnPaper(name);

const isOfCart = ({ id }: PaperDish) => !id || id.startsWith(OFFLINE_ORDER_ID);

function newsOfJob(job: PrintJob, now: number): PaperOfDish {
  switch (job.status) {
    case 'PRINTED':
      return 'out';
    case 'PENDING':
      return 'coming';
    case 'SENT':
      return now - Date.parse(job.createdAt) < REPORTED_WITHIN_MS ? 'coming' : 'perhaps';
    case 'FAILED':
      return isCertainlyBlank(job) ? 'missing' : 'perhaps';
    case 'CANCELLED':
      return 'unknown';
  }
}

/** Those that a cart has named have no other sign than their name. */
export const listsDish = (job: PrintJob, dish: PaperDish): boolean =>
  listed(job).dishes.some((one) => (one.id ? one.id === dish.id : hasName(one, dish.name)));

/** Also what a cart has named, and the service knows by another id. */
export const mayListDish = (job: PrintJob, dish: PaperDish): boolean =>
  listsDish(job, dish) ||
  (isOfCart(dish) && listed(job).dishes.some((one) => hasName(one, dish.name)));

const listed = ({ payloadJson }: PrintJob): Pick<Paper, 'dishes'> => ({
  dishes: isKitchenModel(payloadJson)
    ? payloadJson.lines.map(({ name, item }) => ({ id: item?.id ?? '', name }))
    : [],
});

function papersOfTicket(
  { state, rest, dishes, repeated, onPaper = [] }: TicketRecord,
  all: readonly PaperDish[],
  jobs: readonly PrintJob[],
): Paper[] {
  const own = (rest ?? dishes)?.items.map(paperDish);
  const left = (own ?? all).filter(({ id }) => !onPaper.some((dish) => dish.id === id));
  const out: Paper = { says: 'out', dishes: onPaper };
  const unprinted = (says: PaperOfDish): Paper[] => [out, { says, dishes: left }];
  if (state.is === 'done') {
    return repeated === 'perhaps' && onPaper.length === 0 ? unprinted('perhaps') : [out];
  }
  if (state.is === 'queued') {
    // The service's own word is newer.
    const isListed = jobs.some(({ id }) => id === state.job.id);
    return isListed ? [out] : unprinted(state.job.told === 'uncertain' ? 'perhaps' : 'coming');
  }
  // Whoever asks has waited for the printer, which can't be at work any more.
  if (state.is === 'printing' || repeated === 'perhaps') return unprinted('perhaps');
  // The queue tells of that, or other records.
  return state.is === 'back' || state.is === 'out early' ? [out] : unprinted('missing');
}
