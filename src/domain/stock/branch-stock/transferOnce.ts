/*
 * Sends a transfer through `sendOnce`, with a reading of both shelves taken beforehand as the
 * evidence. When an answer is lost, a later reading is compared with that one to tell whether the
 * goods moved. Even a confirmed transfer is looked at again later, since it may have been booked
 * twice.
 */
import { hashKey } from '@tanstack/react-query';
import { string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { decimal, maybe, orNull } from '@/core/device/storedShapes';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { finishLook, lookLater } from '@/core/writes/lookLater';
import { sendOnce } from '@/core/writes/sendOnce';
import { isUnheard } from '@/core/writes/unanswered';
import { branchStockPath } from './branchStockQueries';
import { readShelves, type Shelves, type Transfer, timesSent } from './shelves';
import { tellOfDoubledTransfer } from './tellOfDoubledTransfer';

/**
 * The shape of what `look` returns below; both have to change together, because `find` reads the
 * transfer and its shelves from it.
 */
const sentTransfer = type({
  transfer: type({
    variantId: string(),
    toLocationId: string(),
    quantity: string(),
    reason: maybe(string()),
  }),
  shelves: type({ name: string(), here: decimal, there: orNull(decimal) }),
});

/** The service may have done it before, and refuse the second sending. */
class UnheardTransferError extends Error {}

/**
 * Sends goods to another branch once, and answers whether the service has said so: no list has transfers, so that
 * after a lost answer only the shelves tell.
 */
export async function transferOnce(sourceId: string, transfer: Transfer): Promise<boolean> {
  // The destination and quantity are not in the target, so all transfers of one variant out of one
  // branch share it. The attempt covers the whole transfer, so another quantity makes another
  // attempt.
  const target = `transfer ${sourceId} ${transfer.variantId}`;
  const look = () => readShelves(sourceId, transfer);
  const attempt = hashKey([transfer]);
  const hasStraggler = isUnheard(target, attempt);
  let before: Shelves | undefined;

  // `sent` may be an earlier, kept transfer with another quantity or destination, so the shelves
  // are compared by its own values.
  async function find(earlier: Shelves, sent = transfer) {
    const now = await readShelves(sourceId, sent);
    const times = timesSent(sent, earlier, now);
    if (times > 1) tellOfDoubledTransfer(sourceId, sent, now);
    return times;
  }

  // On a 409, a shelf that went from 12 to 7 has lost the 5 of this transfer, so the refusal may
  // belong to a second sending. At 8 the refusal stands, as does one with another status.
  async function explain(refusal: unknown): Promise<never> {
    if (httpStatusOf(refusal) !== 409 || !before) throw refusal;
    const { here } = await look();
    const isGone = before.here.minus(here).greaterThanOrEqualTo(transfer.quantity);
    throw isGone ? new UnheardTransferError() : refusal;
  }

  const isHeard = await sendOnce({
    target,
    attempt,
    doneText:
      'La transferencia anterior, que quedó sin respuesta, sí se hizo. Mirá cuánto queda antes de enviar más.',
    kept: sentTransfer,
    async look() {
      await finishLook(target);
      before = await look();
      return { transfer, shelves: before };
    },
    // False means done without the service having said so, null that the shelves show no transfer.
    find: async (earlier) => ((await find(earlier.shelves, earlier.transfer)) > 0 ? false : null),
    send: (patience) =>
      apiClient
        .post(branchStockPath(sourceId, 'transfer'), { json: transfer, ...patience })
        .then(() => true, explain),
  });
  // An answer may be that to the second sending.
  if (isHeard) {
    const look = async () => {
      if (before) await find(before);
      return null;
    };
    // Not awaited, so the caller has its answer at once.
    void lookLater(target, look, { hasStraggler });
  }
  return isHeard;
}
