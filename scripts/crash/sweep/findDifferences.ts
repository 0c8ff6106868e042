import type { Dishes } from '../cashRegister';
import { addUp, type Books, type Money, moneySince, negated, totalOf } from './books';
import { ON_CARDS } from './desks/Desk';
import type { Way } from './ways';

type Truth = {
  before: Books;
  /** What people have paid since, and what they got for it. */
  paid: Money;
  sold: Dishes;
  /** So much may be missing on a gift card that was charged in vain: the cashier sees how much, and gives it back. */
  owedToCard: number;
  /** Nobody knows what a colleague has made of them. */
  points: number | null;
  /** It was done twice, and people know. */
  isDoubled: boolean;
  /** What somebody else has sold meanwhile, on a till of their own. */
  soldBeside: { tillId: string; sum: number } | null;
};

/** Where the service holds something else than what people know. */
export function findDifferences(
  now: Books,
  { before, paid, sold, owedToCard, points, isDoubled, soldBeside }: Truth,
  way: Way,
) {
  const dishes = way.end === 'gone' ? {} : addUp(before.dishes, sold);
  const booked = moneySince(before, now);
  const { [ON_CARDS]: loaded = 0, ...received } = paid;
  const difference = addUp(booked, negated(received));
  // Several tenders are known by what they come to.
  const isSame =
    '' in paid ? Math.abs(totalOf(difference)) < 1 : Object.keys(difference).length === 0;
  const offCards = before.onCards + loaded - now.onCards;
  const byCard = booked['Gift card'] ?? 0;
  const missing = offCards - byCard;
  const beside = soldBeside ? (now.inTills[soldBeside.tillId] ?? 0) : 0;
  const times = isDoubled ? 2 : 1;
  const { moves = {}, takesOff = 0, takesOffMost = Number.POSITIVE_INFINITY } = way;
  const takenOff = now.orderDiscounts - before.orderDiscounts;
  const moved = addUp(now.goods, negated(before.goods));
  const wanted = addUp(...Array.from({ length: times }, () => moves));
  const mustBePaid = way.end === undefined && now.owed.length > 0;
  return [
    ...(isSame ? [] : [`people paid ${textOf(received)}, and ${textOf(booked)} is booked`]),
    ...(textOf(now.dishes) === textOf(dishes)
      ? []
      : [`orders of ${textOf(now.dishes)} instead of ${textOf(dishes)}`]),
    ...(missing >= 0 && missing <= owedToCard
      ? []
      : [`$${offCards} left the gift cards, which paid $${byCard}`]),
    ...(textOf(moved) === textOf(wanted)
      ? []
      : [`${textOf(moved)} on the shelves instead of ${textOf(wanted)}`]),
    ...(now.lineDiscounts === times * takesOff
      ? []
      : [`$${now.lineDiscounts} taken off lines instead of $${takesOff}`]),
    ...(takenOff <= takesOffMost ? [] : [`$${takenOff} taken off orders`]),
    ...(points === null || now.pointsUsed === points
      ? []
      : [`${now.pointsUsed} points used instead of ${points}`]),
    ...(beside === (soldBeside?.sum ?? 0)
      ? []
      : [`$${beside} instead of $${soldBeside?.sum} in the till of the next person`]),
    ...(mustBePaid ? [`$${now.owed.join(' and $')} left to pay`] : []),
  ];
}

const textOf = (amounts: Record<string, number>) =>
  Object.entries(amounts)
    .map(([name, amount]) => `${amount} ${name}`.trim())
    .sort()
    .join(' + ') || 'nothing';
