/*
 * Measures in a real browser how long the sales report takes from the click to its chart, for a
 * year of figures against two days. The app is built once and one demo service stays up for all
 * rounds, while every opening gets a page of its own. The service is told to answer with figures
 * made beforehand, so the difference lies in what the page does with them.
 */
import type { Browser } from '@playwright/test';
import { type Demo, startDemo } from '#demo/startDemo';
import { addDays, shortDay } from '@/core/dates/calendarDate';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 7;
/** How much slower than this machine's processor the page runs. */
const SLOWDOWN = 4;

/** Figures for so many days, counted already: how long the service takes is not the app's time. */
const salesOver = (days: number): SalesTrendReport => ({
  dateFrom: '2025-01-01',
  dateTo: addDays('2025-01-01', days - 1),
  totals: { total: 450_000 * days, orderCount: 30 * days, avgTicket: 15_000, discountTotal: 0 },
  points: Array.from({ length: days }, (_, day) => ({
    period: shortDay(addDays('2025-01-01', day)),
    total: 300_000 + ((day * 7919) % 300_000),
  })),
  byChannel: ['POS', 'QR', 'ONLINE'].map((channel) => ({ channel, total: 150_000 * days })),
  byCategory: ['Platos', 'Postres', 'Bebidas'].map((categoryName) => ({
    categoryName,
    total: 150_000 * days,
  })),
});

/** A year of sales opens as soon as a day of them. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demo = await startDemo({ webRoot });
  const rounds: { day: number; year: number }[] = [];
  // Both spans are opened in every round, one after the other, so that a machine that slows down
  // along the way burdens both sides of a pair.
  for (let round = 0; round < ROUNDS; round++) {
    rounds.push({
      day: await timeToOpen(browser, demo, salesOver(2)),
      year: await timeToOpen(browser, demo, salesOver(365)),
    });
  }
  await demo.close();
  // For the printed detail only. The ratio is the median of the pairs' ratios, which need not
  // equal the quotient of these two medians: pairs of 100 and 110, 200 and 210, 300 and 600 give
  // 1.1, while the medians 210 and 200 give 1.05.
  const middle = (span: 'day' | 'year') => Math.round(median(rounds.map((times) => times[span])));
  return [
    {
      name: 'opening the sales report on a year, against two days',
      ratio: median(rounds.map(({ day, year }) => year / day)),
      limit: 1.3,
      detail: `${middle('year')} and ${middle('day')} ms`,
    },
  ];
}

async function timeToOpen(browser: Browser, demo: Demo, report: SalesTrendReport) {
  demo.reset();
  const page = await browser.newPage({ baseURL: demo.url, viewport: { width: 1280, height: 800 } });
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/reports');
  const link = page.getByRole('button', { name: /Abrir el reporte de ventas$/ });
  await link.waitFor();
  // Has to be in place before the click, which is what asks for the report.
  demo.switches.add({ path: 'reports/sales-trend', answer: { status: 200, body: report } });
  const device = await page.context().newCDPSession(page);
  // Slowed down only now, once the link is there, so that loading the page costs no extra time.
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  // The clock runs inside the page, which keeps the messages between the test and the browser out
  // of the time. It looks once per frame, so a result is no finer than that.
  const time = await link.evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    do await new Promise(requestAnimationFrame);
    while (!document.querySelector('[aria-label^="Tendencia de "]'));
    return performance.now() - start;
  });
  await page.close();
  return time;
}
