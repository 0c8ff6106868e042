import { mayPassLater } from '@/core/errors/failedWrite';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { bringSoon } from '@/printing/kitchen-tickets/bringSoon';
import { ownTickets, SOME_ORDER } from '@/printing/kitchen-tickets/ownTickets';
import type { NewTicket } from '@/printing/kitchen-tickets/TicketRecord';
import { changeTicket, oweTicket, settleTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { drainNow } from '@/printing/station/drainRunner';
import { toDrainTargets } from '@/printing/station/drainTargets';

type Accepted = {
  /** Nobody answered, or the server refused: it is a sale, but perhaps by a colleague. */
  isReadAgain?: boolean;
};

/**
 * Sends what makes an online order a sale. The device knows of its kitchen ticket before: the answer may get lost,
 * and the app be closed. Afterwards it comes out, with all else that the server has queued for the printers here,
 * while nobody waits for it.
 */
export async function acceptWithTicket<Answer extends Accepted>(
  onlineOrderId: string,
  accept: () => Promise<Answer>,
): Promise<Answer> {
  const id = `web order ${onlineOrderId}`;
  const state = { is: 'accepting', onlineOrderId } as const;
  const ticket = { id, orderId: null, state };
  // A look at an earlier attempt may end its record meanwhile.
  const note = (news: Pick<NewTicket, 'isLate' | 'repeated'>) =>
    changeTicket(id, (known) => known && { ...known, ...news, state });

  async function findSale({ isReadAgain }: Accepted) {
    const reading = fetchOnlineOrder(onlineOrderId).catch(() => null);
    await note({ repeated: isReadAgain ? 'perhaps' : undefined });
    return (await reading)?.convertedToPosOrderId ?? null;
  }

  await changeTicket(id, () => null);
  await oweTicket({ ...ticket, repeated: 'perhaps' });
  try {
    const answer = await ownTickets.during(onlineOrderId, accept());
    const finding = ownTickets.during(SOME_ORDER, findSale(answer));
    void finding.then((orderId) => bringSoon({ ...ticket, orderId }));
    void drainNow(printersHere());
    return answer;
  } catch (error) {
    if (mayPassLater(error)) void note({ isLate: true }).then(() => bringSoon(ticket));
    else await settleTicket(id);
    throw error;
  }
}

/** Whether the server may queue papers for printers of this device. */
export const isPrintedHere = () => printersHere().length > 0;

const printersHere = () => toDrainTargets(useThermalPrinters.getState().printers);
