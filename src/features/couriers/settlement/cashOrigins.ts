import { queryOptions } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { knownBranchZone } from '@/domain/branches/branchZone';
import type { PosSession } from '@/domain/open-till/types';
import { tillsOfCash } from '@/domain/till/cashInHand';
import { courierCashNoted, isCourierCashUnchecked } from '@/domain/till/courierCashNote';

/** What a courier brings that another till than the one of now has counted as its own. */
export type CashOrigin = {
  till: PosSession;
  cash: number;
  /** What the courier doesn't bring any more: it was in that drawer when it was counted. */
  handedOver: number;
};

type Bringing = {
  courierId: string;
  courierName: string;
  /** All that the courier has, in pesos. */
  cash: number;
  branchId: string | null | undefined;
  /** The till that receives it. */
  tillId: string | undefined;
};

export const cashOriginsQuery = ({ courierId, courierName, cash, branchId, tillId }: Bringing) =>
  queryOptions({
    queryKey: [...sessionKeys.all, 'courier-cash', courierId, cash, tillId],
    queryFn: async ({ client }): Promise<CashOrigin[]> => {
      const tills = await tillsOfCash(client, { courierId, cash, branchId });
      return tills
        .filter(({ till }) => till.id !== tillId)
        .map(({ till, cash: ofTill }) => {
          const noted = courierCashNoted(till.closingNotes, courierName) ?? ofTill;
          const kept = Math.min(ofTill, noted);
          return { till, cash: kept, handedOver: ofTill - kept };
        });
    },
    retry: false,
  });

const isClosed = ({ till }: CashOrigin) => till.status === 'CLOSED';

/** By its branch's clocks: two devices compare it. */
export const closingTime = ({ closedAt, locationId }: PosSession) =>
  closedAt ? formatShortDateTime(closedAt, knownBranchZone(locationId)) : '';

/** `owner` names the till, as in "Caja de Ana". */
export function originTexts(origin: CashOrigin, owner: string, hasOpenTill: boolean) {
  const { till, cash } = origin;
  const sum = formatCLP(cash);
  if (!isClosed(origin)) {
    return {
      title: `${sum} son de otra caja abierta: ${owner}`,
      description: hasOpenTill
        ? `Esa caja los espera completos: poné ${sum} en su cajón. El pago al repartidor sale del de esta.`
        : 'Esa caja los espera: poné ese dinero en su cajón.',
    };
  }
  const there = isCourierCashUnchecked(till.closingNotes)
    ? 'Quien la cerró ya los anotó.'
    : 'Ahí ya se contaron.';
  return {
    title: `${sum} son de una caja que ya cerró: ${owner}, ${closingTime(till)}`,
    description: hasOpenTill
      ? `${there} Para que no sobren en la caja de ahora, registralos como ingreso al recibirlos.`
      : `${there} Guardalos con el dinero de esa caja.`,
  };
}

/** The service takes it for cash that the courier still has. */
export const handedOverTexts = ({ till, handedOver }: CashOrigin, owner: string) => ({
  title: `${formatCLP(handedOver)} ya los entregó: ${owner}, ${closingTime(till)}`,
  description: 'Según quien la cerró, ya estaban en ese cajón. Recibí ese monto de menos.',
});

/** The same words for everybody, by which a second entry of the same money is recognised. */
export const entriesOf = (origins: readonly CashOrigin[], courierName: string) =>
  origins
    .filter((origin) => isClosed(origin) && origin.cash > 0)
    .map(({ till, cash }) => ({
      type: 'CASH_IN' as const,
      amount: Math.round(cash),
      reason: entryReason(till, courierName),
    }));

export const entryReason = (till: PosSession, courierName: string) =>
  `Efectivo de ${courierName}, de la caja cerrada el ${closingTime(till)}`;
