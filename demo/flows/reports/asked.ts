/*
 * Turns the query of a request into what the reports work from, and holds the small tools they
 * share for amounts, percentages, groups and sorting. readAsked checks the period, takes the
 * branch from the caller and adds the period before it, while the rest of the query travels on
 * unchecked for each report to read. Amounts are computed as Decimal and become text at the end.
 */
import { Decimal } from 'decimal.js';
import { isCalendarDate } from '@/core/dates/calendarDate';
import { branchOf } from '../../engine/access';
import { Refusal } from '../../engine/refusal';
import type { Caller, Request, Service } from '../../engine/service';
import type { Branch, State } from '../../state';
import { userView } from '../sessions';
import { branchNamed, changeSince, type Days, daysEarlier } from './sales';

const DAY_MS = 24 * 60 * 60_000;

/** What a report is asked for. */
export type Asked = {
  caller: Caller;
  state: State;
  branch: Branch;
  days: Days;
  /** As many days before them, up to the time that it is now. */
  before: Days;
  /** Further choices, such as `groupBy`. */
  query: Record<string, string>;
};

/**
 * Both ends count: from the 1st to the 7th is 6 days apart, plus 1 makes 7.
 */
const countOf = ({ dateFrom, dateTo }: Days) =>
  (Date.parse(dateTo) - Date.parse(dateFrom)) / DAY_MS + 1;

export function readAsked(service: Service, c: Request): Asked {
  const { dateFrom = '', dateTo = '', ...query } = c.req.query();
  // The dates are compared as text, which is enough once both have passed isCalendarDate. A period
  // of one day, with equal dates, is valid.
  if (!isCalendarDate(dateFrom) || !isCalendarDate(dateTo) || dateFrom > dateTo) {
    throw new Refusal(400, null, 'El período no es válido.');
  }
  const days = { dateFrom, dateTo };
  const caller = c.get('caller');
  const branch = branchNamed(service, branchOf(caller));
  return {
    caller,
    state: service.state,
    branch,
    days,
    before: daysEarlier(service, branch, days, countOf(days)),
    query,
  };
}

export const pesos = (amount: Decimal.Value) => new Decimal(amount).toFixed(2);

/** With one decimal. Null of nothing. */
export const percentOf = (part: Decimal, whole: Decimal) =>
  whole.isZero() ? null : part.div(whole).times(100).toDecimalPlaces(1).toFixed();

/** Figure by figure, as `comparison` tells it. */
export const changesSince = <Figure extends string>(
  before: Record<Figure, Decimal>,
  now: Record<Figure, Decimal>,
) =>
  Object.fromEntries(
    Object.entries<Decimal>(now).map(([figure, amount]) => [
      figure,
      { deltaPct: changeSince(before[figure as Figure], amount)?.toFixed() ?? null },
    ]),
  ) as Record<Figure, { deltaPct: string | null }>;

/**
 * Old sales and tills may name someone who is no longer a member, so a missing one gets a text
 * instead of an error.
 */
export const personNamed = (state: State, id: string): string => {
  const member = state.members.get(id);
  return member ? userView(state, member).name : 'Ya no trabaja acá';
};

/** In the order in which the keys first come. */
export function groupBy<Item>(items: readonly Item[], keyOf: (item: Item) => string) {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const group = groups.get(keyOf(item));
    if (group) group.push(item);
    else groups.set(keyOf(item), [item]);
  }
  return groups;
}

/**
 * Compares by value, so "1000.00" comes before "900.00", which as text would be the other way
 * round. Equal rows keep their order.
 */
export const largestFirst =
  <Row>(amountOf: (row: Row) => Decimal.Value) =>
  (a: Row, b: Row) =>
    new Decimal(amountOf(b)).comparedTo(amountOf(a));
