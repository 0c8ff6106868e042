import { isTimeout } from '@/core/api/timeLimit';
import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import {
  checkService,
  flushInBackground,
  isOnline,
  noteServiceDown,
} from '../../offline-queue/sending/offlineQueue';
import { isCartInQueue } from '../../offline-queue/storage/isInQueue';
import { hasSyncStore } from '../../offline-queue/storage/syncStore';
import { isCardUnanswered } from './unansweredPayment';

type Sell = () => Promise<boolean>;

/**
 * Without a network a sale goes to the queue, and so does one that the service leaves without an answer, or
 * stumbles over: under its ids it is booked once, whatever has arrived. What is in the queue stays there.
 */
export async function sellEitherWay(
  online: Sell,
  offline: Sell,
  /** Why the queue can't take it, if so. */
  blockedReason: string | null,
): Promise<boolean> {
  // Nobody is turned away for a service that may have been back for a while.
  if (!isOnline() && (blockedReason !== null || isCardUnanswered())) await checkService();
  if ((!isOnline() && hasSyncStore()) || (await isCartInQueue())) {
    const isSold = await offline();
    // What only the service can do waits for it, and it may have been back for a while.
    if (!isSold) void checkService();
    return isSold;
  }
  try {
    return await online().catch((error) => {
      // A single lost answer is worth another try; a time-out isn't, because people would wait twice.
      if (!mayBeDone(error) || isTimeout(error)) throw error;
      return online();
    });
  } catch (error) {
    if (!mayBeDone(error)) throw error;
    // An order that the service stumbles over says nothing of the next one.
    if (isServiceDown(error)) noteServiceDown();
    const isSold = await offline();
    if (isSold) flushInBackground();
    else await checkService();
    return isSold;
  }
}
