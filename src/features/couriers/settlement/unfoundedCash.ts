/*
 * Compares the cash that closing notes say a courier still had with the cash that can be traced.
 * For each recent closing it takes the noted sum and subtracts what the courier's account still
 * holds of that till and what was entered since then in other tills. The list of sessions has to
 * be read first, because it supplies both the closings and the later tills. What remains missing
 * becomes a row, and `unfoundedTexts` words it for the screen.
 */
import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { formatCLP, toDecimal } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { tillsOfCash } from '@/domain/till/cashInHand';
import { cashMovementsQuery } from '@/domain/till/cashMovementQueries';
import { courierCashNoted, isCourierCashUnchecked } from '@/domain/till/courierCashNote';
import { sessionsQuery } from '@/domain/till/tillQueries';
import { closingTime, entryReason } from './cashOrigins';

/** Further back, nobody remembers what a drawer held. */
const CLOSINGS_CHECKED = 6;

/** Cash that a till was closed with as if this courier had it. */
export type UnfoundedCash = {
  till: PosSession;
  /**
   * What the closing notes say the courier had, before anything is subtracted.
   */
  noted: number;
  /** How much of it is neither in the courier's account nor in a till since then. */
  missing: number;
};

type Account = {
  courierId: string;
  courierName: string;
  /** All that the courier has, in pesos. */
  cash: number;
  branchId: string | null | undefined;
};

/** Where a closing and a courier's account disagree. */
export const unfoundedCashQuery = ({ courierId, courierName, cash, branchId }: Account) =>
  queryOptions({
    queryKey: [...sessionKeys.all, 'unfounded-cash', courierId, cash],
    queryFn: async ({ client }): Promise<UnfoundedCash[]> => {
      const latest = await client.fetchQuery({ ...sessionsQuery(branchId), staleTime: 0 });
      // The cut to six comes before the notes are read, so these are the first six closed tills of
      // the list, with or without a note. They are the latest ones only if the list comes newest
      // first.
      const noted = latest
        .filter(({ closedAt }) => closedAt)
        .slice(0, CLOSINGS_CHECKED)
        .map((till) => ({ till, noted: courierCashNoted(till.closingNotes, courierName) ?? 0 }))
        .filter((one) => one.noted > 0);
      // Without a noted sum there is nothing to compare, and the reads below are spared.
      if (noted.length === 0) return [];
      const known = await tillsOfCash(client, { courierId, cash, branchId });
      const rows = await Promise.all(
        noted.map(async (one) => {
          const { id, closedAt } = one.till;
          // With 10000 noted, 6000 still in the account and 3000 entered later, 1000 is missing. A
          // till absent from `known` counts as 0.
          const inAccount = known.find(({ till }) => till.id === id)?.cash ?? 0;
          // Tills still open, or closed later than this one. The strict comparison leaves out the
          // till itself, and it compares text, so the timestamps must share one format.
          const since = latest.filter((till) => !till.closedAt || till.closedAt > (closedAt ?? ''));
          // Entries are recognised by their exact reason. Changing the wording of `entryReason`
          // would make entries booked under the old one count as missing.
          const entered = await enteredIn(client, since, entryReason(one.till, courierName));
          return { ...one, missing: one.noted - inAccount - entered };
        }),
      );
      // Drops fractions of a peso, and also negative results, where more was entered than noted.
      return rows.filter(({ missing }) => missing >= 1);
    },
    staleTime: 0,
    retry: false,
  });

async function enteredIn(client: QueryClient, tills: readonly PosSession[], reason: string) {
  const lists = await Promise.all(
    tills.map(({ id }) => client.fetchQuery({ ...cashMovementsQuery(id), staleTime: 0 })),
  );
  // Added up as decimals and converted once at the end; without a matching entry the sum is 0.
  return lists
    .flatMap(({ items }) => items)
    .filter((movement) => movement.type === 'CASH_IN' && movement.reason === reason)
    .reduce((sum, { amount }) => sum.plus(amount), toDecimal(0))
    .toNumber();
}

/** `owner` names the till, as in "Caja de Ana". */
export function unfoundedTexts({ till, noted, missing }: UnfoundedCash, owner: string) {
  const [sum, closing] = [formatCLP(missing), `${owner}, ${closingTime(till)}`];
  // An unchecked note leaves open whether the courier ever had the money, so the text points to
  // both people. Otherwise it asks who received it.
  if (isCourierCashUnchecked(till.closingNotes)) {
    return {
      title: `${sum} no figuran en esta cuenta: ${closing}`,
      description: `Quien cerró esa caja anotó, sin comprobar, que quedaban ${formatCLP(noted)} acá. Nadie los registró después: preguntales a los dos.`,
    };
  }
  return {
    title: `${sum} no entraron a ninguna caja: ${closing}`,
    description: `Al cerrar esa caja quedaban ${formatCLP(noted)} acá, y ya se recibieron. Si no están con el dinero de esa caja, preguntá quién los recibió.`,
  };
}
