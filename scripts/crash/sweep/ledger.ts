import { addUp, type Money, totalOf } from './books';
import type { Ask } from './desks/Desk';
import type { Seen } from './workAtDesk';

/** By which people understand that all is paid, so that nobody pays again. */
const IS_PAID = /no recibas otro pago/;
/** By which people get back all that they have paid here. */
const IS_TO_GIVE_BACK = /Si recibiste un pago, devolvelo/;
/** The same as IS_PAID, and the cart holds something else from now on. */
const REST_IN_CART = /El cobro anterior (sí entró: \$|quedó guardado)/;
/** By which the cashier understands that one of two is to be taken back. */
const IS_DOUBLED =
  /qued(ó|aron) registrad[oa] dos veces|transferido dos veces|Parece que se (emitieron dos tarjetas|recargó dos veces)/;
/** By which people get back what they have paid here, after they had paid elsewhere. */
const IS_TOO_MUCH = /Revisá si el cliente pagó dos veces/;
/** The part of an order that people have paid here, while somebody else takes the rest. */
const IS_PART_PAID = /ya se pagaron \$([\d.]+): cobrá lo que le falta/;
/** By which people get back what a colleague had taken for the same table a moment before: as change, or so. */
const OTHER_SUM = /(?:cobrada · |Se cobraron )\$([\d.]+)(?: Vuelto|, y en pantalla)/;
/** By which the cashier looks at a gift card, and gives back what it gave for nothing. */
const OWED_TO_CARD = /Mirá el saldo de la gift card: pueden faltarle \$([\d.]+)/g;

const LARGEST_TIP = 1.2;

const sumIn = (said: string, pattern: RegExp) => numberIn(said.match(pattern));
const numberIn = (found: RegExpMatchArray | null) => Number(found?.[1]?.replaceAll('.', '') ?? 0);
const owedToCardsIn = (said: string) =>
  [...said.matchAll(OWED_TO_CARD)].reduce((sum, found) => sum + numberIn(found), 0);

type Payer = {
  /** What was asked at the presses that did not work. */
  asked: Ask[];
  /** Everybody knows that one of them was paid. */
  isFinal: boolean;
};

/** What people have paid, as they and the cashier understand what the screen says. */
export function startLedger(readBooked: () => Money) {
  const paid: Ask[] = [];
  const payers = new Map<string, Payer>();
  let isPaidElsewhere = false;
  let isDoubled = false;
  let owedToCard = 0;
  let lastSaid = '';
  let paidParts = 0;

  const payerOf = (from: string): Payer => payers.get(from) ?? { asked: [], isFinal: false };

  const paidSoFar = () =>
    addUp(
      ...paid.map(({ method, sum }) => ({ [method]: sum })),
      // Whoever had paid a part here did not pay the colleague for it.
      ...(isPaidElsewhere && paidParts > 0 ? [{ '': paidParts }] : []),
    );

  /** Once they know that they have paid, people can say which of the attempts it was. */
  function attemptOf(asked: readonly Ask[], sum?: number): Ask | undefined {
    const booked = readBooked();
    const known = paidSoFar();
    const unclaimed = (method: string) =>
      method ? (booked[method] ?? 0) - (known[method] ?? 0) : totalOf(booked) - totalOf(known);
    const isIt = (ask: Ask) => Math.abs(unclaimed(ask.method) - (sum ?? ask.sum)) < 1;
    return asked.findLast(isIt) ?? asked.at(-1);
  }

  /** The screen names what the order has received. What else they gave for these parts is their tip. */
  function partsToldIn(said: string): number {
    const received = sumIn(said, IS_PART_PAID);
    const booked = totalOf(readBooked()) - totalOf(paidSoFar());
    const isTip = booked > received && booked <= LARGEST_TIP * received;
    return isTip ? booked : received;
  }

  function settleEarlier(from: string) {
    const ask = attemptOf(payerOf(from).asked);
    payers.delete(from);
    if (ask && !isPaidElsewhere) paid.push(ask);
  }

  /** What is no longer asked for was paid at a press before. */
  function takeOff({ from, left = 0 }: Ask) {
    const { asked, isFinal } = payerOf(from);
    const before = asked.at(-1)?.left ?? 0;
    if (before <= left || isPaidElsewhere) return;
    const ask = attemptOf(asked, before - left);
    if (ask) paid.push({ ...ask, sum: before - left });
    payers.set(from, { asked: asked.map((one) => ({ ...one, sum: left, left })), isFinal });
  }

  return {
    payElsewhere(ask: Ask) {
      paid.push(ask);
      isPaidElsewhere = true;
    },
    /** What came of a press; null when nobody has heard. */
    note(ask: Ask, seen: Seen | null) {
      const { from } = ask;
      const said = seen?.said ?? '';
      const shown = [ask.paidParts, seen?.ask?.paidParts].map((sum) => sum ?? 0);
      paidParts = Math.max(paidParts, ...shown, partsToldIn(said));
      takeOff(ask);
      const { asked, isFinal } = payerOf(from);
      owedToCard += owedToCardsIn(said);
      lastSaid = said;
      if (IS_TO_GIVE_BACK.test(said)) {
        payers.delete(from);
        return;
      }
      const isKnown = isFinal || ask.isPaid || ask.isToldPaid || IS_PAID.test(said);
      if ((asked.length > 0 || isFinal) && REST_IN_CART.test(said)) settleEarlier(from);
      else if (!seen?.isDone) {
        payers.set(from, { asked: isKnown ? asked : [...asked, ask], isFinal: isKnown });
      } else if (isKnown && (asked.length > 0 || isPaidElsewhere || ask.isPaid)) {
        // An answer may have been lost for this one, too.
        if (asked.length > 0 && !isFinal) payers.set(from, { asked: [ask, ...asked], isFinal });
        settleEarlier(from);
      } else {
        paid.push({ ...ask, sum: sumIn(said, OTHER_SUM) || ask.sum });
        payers.delete(from);
      }
    },
    /** Nothing is left to do, so it has been done. */
    settleAll: () => [...payers.keys()].forEach(settleEarlier),
    /** What was said a while after the presses. */
    hear(late: string) {
      owedToCard += owedToCardsIn(late);
      const isToldDoubled = IS_DOUBLED.test(lastSaid + late);
      lastSaid = '';
      isDoubled ||= isToldDoubled;
      const last = paid.at(-1);
      if (last && isToldDoubled) paid.push(last);
    },
    /** Why a sale is left on the device. Answers whether that settles it. */
    hearOfSale(error: string | null) {
      const isTold = isPaidElsewhere && IS_TOO_MUCH.test(error ?? '');
      const own = isTold ? paid.findLastIndex(({ from }) => from === 'sale') : -1;
      for (const sale of own < 0 ? [] : paid.splice(own, 1)) {
        // One of several payments may have arrived before the colleague's, and stays.
        const first = totalOf(readBooked()) - totalOf(paidSoFar());
        if (sale.method === '' && first > 0 && first < sale.sum) paid.push({ ...sale, sum: first });
      }
      return isTold;
    },
    isPaidElsewhere: () => isPaidElsewhere,
    isDoubled: () => isDoubled,
    owedToCard: () => owedToCard,
    paid: paidSoFar,
  };
}
