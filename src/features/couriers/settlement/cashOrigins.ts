import { queryOptions } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { courierCashNoted } from '@/domain/till/courierCashNote';
import { doorCashQuery } from '@/domain/till/doorCash';
import { sessionsQuery } from '@/domain/till/tillQueries';
import type { PosSession } from '@/domain/till/types';

/** What a courier brings that another till than the one of now has counted as its own. */
export type CashOrigin = { till: PosSession; cash: number };

type Bringing = {
  courierId: string;
  courierName: string;
  /** All that the courier has, in pesos. */
  cash: number;
  branchId: string | null | undefined;
  /** The till that receives it. */
  tillId: string | undefined;
};

/** Whoever has not settled for longer than that has to look for the tills themselves. */
const TILLS_READ = 6;

export const cashOriginsQuery = ({ courierId, courierName, cash, branchId, tillId }: Bringing) =>
  queryOptions({
    queryKey: [...sessionKeys.all, 'courier-cash', courierId, cash, tillId],
    queryFn: async ({ client }): Promise<CashOrigin[]> => {
      const { items } = await client.fetchQuery({ ...sessionsQuery(branchId), staleTime: 0 });
      const tills = items
        .filter(({ locationId }) => locationId === branchId)
        .sort((one, other) => rank(other, tillId).localeCompare(rank(one, tillId)))
        .slice(0, TILLS_READ);
      const origins: CashOrigin[] = [];
      let rest = cash;
      for (const till of tills) {
        if (rest <= 0) break;
        const taken = await client.fetchQuery(doorCashQuery(till));
        const ofTill = Math.min(rest, taken[courierId] ?? 0);
        rest -= ofTill;
        // A part may have been in the drawer when it was counted.
        const noted = courierCashNoted(till.closingNotes, courierName) ?? ofTill;
        const brought = Math.min(ofTill, noted);
        if (brought > 0 && till.id !== tillId) origins.push({ till, cash: brought });
      }
      return origins;
    },
    retry: false,
  });

/** The till of now comes first, then the latest. */
const rank = ({ id, openedAt }: PosSession, tillId: string | undefined) =>
  `${id === tillId ? 1 : 0} ${openedAt}`;

const isClosed = ({ till }: CashOrigin) => till.status === 'CLOSED';

const closingTime = ({ closedAt }: PosSession) => (closedAt ? formatShortDateTime(closedAt) : '');

/** `owner` names the till, as in "Caja de Ana". */
export function originTexts(origin: CashOrigin, owner: string, hasOpenTill: boolean) {
  const { till, cash } = origin;
  const sum = formatCLP(cash);
  if (!isClosed(origin)) {
    return {
      title: `${sum} son de otra caja abierta: ${owner}`,
      description: 'Esa caja los espera. Poné ese dinero en su cajón, no en el de esta.',
    };
  }
  return {
    title: `${sum} son de una caja que ya cerró: ${owner}, ${closingTime(till)}`,
    description: hasOpenTill
      ? 'Ahí ya se contaron. Para que no sobren en la caja de ahora, registralos como ingreso al recibirlos.'
      : 'Ahí ya se contaron. Guardalos con el dinero de esa caja.',
  };
}

/** The same words for everybody, by which a second entry of the same money is recognised. */
export const entriesOf = (origins: readonly CashOrigin[], courierName: string) =>
  origins.filter(isClosed).map(({ till, cash }) => ({
    type: 'CASH_IN' as const,
    amount: Math.round(cash),
    reason: `Efectivo de ${courierName}, de la caja cerrada el ${closingTime(till)}`,
  }));
