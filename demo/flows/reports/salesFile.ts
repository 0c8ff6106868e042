/*
 * Builds the table for the export of sales: a row of titles, then the days of the range in order.
 * The columns come from the shares of the whole period, and the shares of each day are looked up
 * by those columns, so that all rows have the same cells in the same order.
 */
import { shortDayAndYear } from '@/core/dates/calendarDate';
import { channelLabel } from '@/domain/reports/channelLabel';
import type { Asked } from './asked';
import { salesOf, totalOf } from './sales';
import { daysIn, salesPerDay, sharesOf } from './salesReports';
import type { Table } from './spreadsheet';

/** A row for each day, with a column for each channel and each category. */
export function salesFile({ state, branch, days }: Asked): Table {
  const sales = salesOf(state, branch, days);
  // Taken over the whole period, so that a channel that sold on a single day still has its column.
  const { byChannel, byCategory } = sharesOf(state, sales);
  const perDay = salesPerDay(sales, branch);
  return [
    [
      'Período',
      'Ventas',
      ...byChannel.map(({ channel }) => `Canal: ${channelLabel(channel)}`),
      ...byCategory.map(({ categoryName }) => `Categoría: ${categoryName}`),
    ],
    ...daysIn(days).map((day) => {
      // A day without sales has no entry in perDay but still gets its row, filled with zeros.
      const own = perDay.get(day) ?? [];
      const shares = sharesOf(state, own);
      const channels = new Map(shares.byChannel.map((one) => [one.channel, one.total]));
      const categories = new Map(shares.byCategory.map((one) => [one.categoryName, one.total]));
      return [
        shortDayAndYear(day),
        totalOf(own).toNumber(),
        ...byChannel.map(({ channel }) => Number(channels.get(channel) ?? 0)),
        ...byCategory.map(({ categoryName }) => Number(categories.get(categoryName) ?? 0)),
      ];
    }),
  ];
}
