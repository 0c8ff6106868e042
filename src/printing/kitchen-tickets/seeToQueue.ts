import { shouldAutoprintForChannel } from './printsByItself';
import type { Looks, Seen, Step } from './Step';
import {
  isPaperOf,
  type Placed,
  type SeenQueue,
  type ServersPaper,
  serversTicketOf,
  withoutTaken,
} from './serversPapers';
import type { TicketRecord } from './TicketRecord';
import type { TicketContents } from './ticketParts';

export type Known = {
  contents: TicketContents;
  placed: readonly Placed[];
  situation: Looks['situation'];
};

/**
 * What has the service put on paper by itself? A paper that says what one printer has to make stays in its queue. Any
 * other is taken out, before it comes out where nobody cooks some of it. Answers what has to be done first.
 */
export function seeToQueue(
  ticket: TicketRecord,
  { contents, placed, situation }: Known,
  { papers: found }: Seen,
): Step | SeenQueue {
  const { settings, printers, maySeePrinters } = situation;
  const isHouseKnown = settings !== undefined && maySeePrinters && printers.unread === undefined;
  const awaited = serversTicketOf(ticket, contents.order, { placed, isHouseKnown });
  const dishes = awaited?.dishes.map(({ id }) => id) ?? [];
  const { queuesRounds, hasQueuedRounds } = situation;
  const isRound = awaited?.isRound === true;
  const hasKitchen = settings === undefined || Boolean(printers.assigned.kitchen);
  // What joins an account was sold at the till, and most services go by the account.
  const channel = situation.order?.channel ?? contents.order.channel;
  const isDue = shouldAutoprintForChannel(settings, channel);
  const isExpected = isDue && hasKitchen && (hasQueuedRounds || !isRound);
  // Should one come after all, it is taken back, and says so itself where its station is faster.
  const hasNone = (isRound && !queuesRounds) || (!isExpected && found?.length === 0);
  if (!awaited || hasNone) return { placed, awaited, mayFollow: dishes };
  // Whoever wants a paper of their own stands beside the printer.
  const isWanted = ticket.wanted !== undefined;
  if (found === undefined) {
    return { do: 'find', of: awaited, mayComeYet: !isWanted, isDue };
  }
  if (found === null) return { placed, awaited, papers: null, mayFollow: dishes };
  const papers = found.filter((paper) => paper.dishes.some((id) => dishes.includes(id)));
  // Guests may have given some of it back since.
  const isInPlace = (paper: ServersPaper) =>
    !isWanted &&
    (!paper.hasOthers || ticket.rest !== undefined) &&
    placed.some((part) => isPaperOf(paper, part));
  const others = papers.filter((paper) => !paper.claim && !isInPlace(paper));
  if (others.length > 0) return { do: 'take out', papers: others };
  const taken = papers.find(({ claim }) => claim === 'taken');
  if (ticket.isFromQueue && taken) {
    const staysThere = (id: string) =>
      papers.some((paper) => !paper.claim && paper.dishes.includes(id));
    const items = contents.order.items.filter(({ id }) => !staysThere(id));
    const state = { is: 'overtaken', job: taken.job } as const;
    return { do: 'stop', changes: { state, rest: { ...contents.order, items }, isFirst: true } };
  }
  const isSeenTo = (id: string) =>
    papers.some((paper) => paper.dishes.includes(id) && isCertain(paper.claim));
  const left = papers.filter(({ claim }) => !isWanted || claim !== 'taken');
  const mayFollow = dishes.filter((id) => !isSeenTo(id));
  return { awaited, mayFollow, ...withoutTaken(placed, left) };
}

/** Without an answer, it may come out there as well. */
const isCertain = (claim: ServersPaper['claim']) => claim !== 'unanswered' && claim !== 'refused';
