/*
 * Feeds small, hand-made report data through the builders of PDF exports and compares the
 * resulting table rows, subtitles and warnings with the Spanish text people would read. Other
 * cases render HTML with reportHtml and search the string for escaped text, logo, accent colour
 * and letterhead. The exports are plain data (title, subtitle, sections, warning), so most checks
 * stop before HTML. One margin case carries the data on through reportHtml to see its warning
 * rendered.
 */
import { buildReportBrand } from './buildReportBrand';
import { crossCashierExport, inventoryExport, marginExport, refundsExport } from './controlPdfs';
import { heatmapExport, salesExport, zReportExport } from './dailyPdfs';
import { type ReportBrand, reportHtml } from './reportHtml';

/**
 * Nearly everything is null here, so a case that spreads BRAND and sets one field shows the effect
 * of that field alone.
 */
const BRAND: ReportBrand = {
  businessName: 'Boldo',
  branchName: null,
  contactLine: null,
  logoUrl: null,
  footer: null,
  generatedAt: null,
};

// The same text, holding tags, both kinds of quotes and an ampersand, goes into ten places: title,
// subtitle, heading, column, cell and five brand fields.
it('shows every text as it was typed, whatever it looks like', () => {
  const text = `<b>"Pan" & 'Vino'</b>`;
  const section = { heading: text, columns: [text], rows: [[text]] };
  const names = { businessName: text, branchName: text, contactLine: text, footer: text };
  const html = reportHtml(text, text, [section], { ...BRAND, ...names, generatedAt: text });
  expect(html).not.toContain('<b>');
  // Splitting into 12 pieces means 11 escaped copies. With ten places filled, one text is written
  // twice, so a place that is dropped or left raw changes the count.
  expect(html.split('&lt;b&gt;&quot;Pan&quot; &amp; &#39;Vino&#39;&lt;/b&gt;')).toHaveLength(12);
});

// Accepted addresses are https in either letter case, trimmed at the ends, with & escaped for the
// attribute. Plain http, an inner space, a quote, a missing host or another scheme leaves the
// document without an image.
it.each([
  ['https://cdn.test/a.png?x=1&y=2', 'src="https://cdn.test/a.png?x=1&amp;y=2"'],
  [' HTTPS://cdn.test/a.png ', 'src="HTTPS://cdn.test/a.png"'],
  ['http://cdn.test/a.png', null],
  ['https://cdn.test/a b.png', null],
  ['https://', null],
  [`https://cdn.test/'onerror='`, null],
  ['javascript:alert(1)', null],
])('a logo at %s is drawn as %s', (logoUrl, source) => {
  const [, image] = reportHtml('', '', [], { ...BRAND, logoUrl }).split('<img ');
  // Without an image tag the optional chain ends in null, which is what a null source expects. An
  // image drawn by mistake gives false instead and fails.
  expect(image?.includes(String(source)) ?? null).toBe(source && true);
});

// A value that is no proper hex colour falls back to #8B5CF6. This matters because the accent is
// written straight into the CSS, where the third value would close the rule and open another.
it.each([
  ['#0a7', '#0a7'],
  ['#12345', '#8B5CF6'],
  ['red; } body { display: none', '#8B5CF6'],
])('an accent of %s colours the title %s', (accentColor, color) => {
  const html = reportHtml('', '', [], { ...BRAND, accentColor });
  expect(html).toContain(`2px solid ${color};`);
});

const BRANCH = { name: ' Centro ', address: 'Merced 480', city: 'Santiago', phone: '+562' };

// In these cases the ticket header, trimmed, names the business, and the branch name steps in
// without one. A branch named like the business is not printed twice, and blank or absent contact
// parts leave no stray separator.
it.each([
  [{ ticketHeaderText: ' Boldo ' }, BRANCH, 'Boldo', 'Centro', 'Merced 480 · Santiago · +562'],
  [{ ticketHeaderText: 'Centro' }, { ...BRANCH, address: ' ' }, 'Centro', null, 'Santiago · +562'],
  [undefined, { name: 'Centro', city: 'Santiago' }, 'Centro', null, 'Santiago'],
  [{ ticketHeaderText: 'Boldo' }, undefined, 'Boldo', null, null],
])('the letterhead of %j and %j', (settings, branch, businessName, branchName, contactLine) => {
  expect(buildReportBrand(settings, branch)).toMatchObject({
    businessName,
    branchName,
    contactLine,
  });
});

// A blank branch name counts as no name. The plain header then also drops the issue line, while
// the default footer stays.
it('has no letterhead without a name', () => {
  const html = reportHtml('Inventario', '', [], buildReportBrand({}, { name: ' ' }, 'Emitido'));
  expect(html).toContain('<header class="head plain">');
  expect(html).not.toContain('Emitido');
  expect(html).toContain('Generado con Kova POS');
});

const DAYS = { dateFrom: '2025-03-01', dateTo: '2025-03-31' };
const rowsOf = (sections: { rows: string[][] }[]) => sections.map(({ rows }) => rows);

it('words what a report leaves open, and keeps its empty lists', () => {
  // Amounts come as decimal strings or as numbers, and both are worded alike. 9133.50 is shown as
  // $9.134, rounded to whole pesos, and RAPPI, a channel without a wording, keeps its code.
  const totals = { total: '27400.00', orderCount: 1200, avgTicket: '9133.50', discountTotal: 0 };
  const byChannel = [
    { channel: 'POS', total: '27400.00' },
    { channel: 'RAPPI', total: 0 },
  ];
  const sales = salesExport({ ...DAYS, totals, points: [], byChannel, byCategory: [] });
  expect(sales.subtitle).toBe('2025-03-01 – 2025-03-31');
  expect(rowsOf(sales.sections)).toEqual([
    [
      ['Ventas', '$27.400'],
      ['Órdenes', '1.200'],
      ['Ticket promedio', '$9.134'],
      ['Descuentos', '$0'],
    ],
    [
      ['Mostrador', '$27.400'],
      ['RAPPI', '$0'],
    ],
    [],
  ]);

  const money = { revenue: 0, cogs: 0, margin: 0 };
  const coverage = { linesMissingCost: 0, costCoveragePct: null };
  // The row has a revenue of 0 but 8900.00 of sales without cost, and $8.900 is what it shows. Its
  // cost and margin become dashes, since zeros would read as known figures.
  const margin = marginExport({
    ...DAYS,
    totals: { ...money, marginPct: null },
    coverage,
    rows: [{ id: '1', name: 'Cazuela', ...money, marginPct: null, revenueMissingCost: '8900.00' }],
  });
  expect(margin.sections[0]?.rows.at(-1)).toEqual(['Margen %', '—']);
  expect(margin.sections[1]?.rows).toEqual([['Cazuela', '$8.900', '—', '—']]);

  const names = { takenCashierName: 'Ana', chargedCashierName: 'Luis' };
  const charged = { paymentId: '1', orderId: 'a1b2c3d4', amount: '5000.00', ...names };
  // Without an order number the row is named by the first six characters of the order id: a1b2c3d4
  // becomes a1b2c3.
  const rows = [
    { ...charged, orderNumber: 12 },
    { ...charged, orderNumber: null },
  ];
  const crossed = crossCashierExport({ ...DAYS, count: 2, totalAmount: '10000.00', rows });
  expect(crossed.sections[0]).toMatchObject({
    heading: 'Cobros (2)',
    rows: [
      ['#12', '$5.000', 'Ana', 'Luis'],
      ['a1b2c3', '$5.000', 'Ana', 'Luis'],
    ],
  });

  const refunds = refundsExport({
    ...DAYS,
    grossSales: '50000.00',
    refundTotal: '3500.00',
    refundCount: 2,
    refundRatePct: '7',
    discountTotal: '0.00',
    discountRatePct: null,
    refundsByReason: [{ reason: null, count: 2, amount: '3500.00' }],
    discountsByReason: [],
    authorizedBy: [],
  });
  expect(refunds.sections[0]?.rows[1]).toEqual(['Devoluciones', '$3.500 (2)']);
  expect(refunds.sections[1]?.rows).toEqual([['Sin motivo', '2', '$3.500']]);

  // The quantity loses its trailing zero, 1500.250 to 1.500,25, and a missing reorder point is a
  // dash.
  const lowStock = [
    { inventoryItemId: '1', name: 'Harina', quantityOnHand: '1500.250', reorderPoint: null },
  ];
  const valuation = { totalValue: '1.00', itemsValued: 1, itemsMissingCost: 0 };
  const stock = { valuation, lowStockCount: 1, lowStock, movementsAvailable: false, movements: [] };
  expect(inventoryExport({ ...DAYS, ...stock }).sections[1]?.rows).toEqual([
    ['Harina', '1.500,25', '—'],
  ]);
});

it('tells which margins are unknown, with the warning of the screen', () => {
  const row = { id: '1', name: 'Pan', revenue: '600.00', cogs: '80.00', margin: '520.00' };
  const uncosted = { revenue: '0.00', cogs: '0.00', margin: '0.00', marginPct: null };
  // The coverage fits the rows: 600 of revenue with known cost out of 600 + 1000 sold is 37.5%.
  const { title, subtitle, sections, warning } = marginExport({
    ...DAYS,
    totals: { revenue: '600.00', cogs: '80.00', margin: '520.00', marginPct: '86.7' },
    coverage: { linesMissingCost: 1, costCoveragePct: '37.5' },
    rows: [
      { ...row, marginPct: '86.7', revenueMissingCost: '0.00' },
      { ...row, ...uncosted, name: 'Queso', revenueMissingCost: '1000.00' },
    ],
  });
  expect(sections[1]?.rows).toEqual([
    ['Pan', '$600', '$80', '$520'],
    ['Queso', '$1.000', '—', '—'],
  ]);
  const html = reportHtml(title, subtitle, sections, BRAND, warning);
  expect(html).toContain('Margen parcial · 37,5% de las ventas');
  expect(html).toContain('1 línea vendida no tiene costo cargado.');
});

it('lists the fifteen hours that brought in most, equal ones in their order', () => {
  // Revenue rises by 1000 every two cells, so neighbours tie: cells 36 and 37 both hold 18000 and
  // must keep that order. Cell 39 ties with cell 38 at 19000 but has a count of 0, and is left
  // out.
  const cells = Array.from({ length: 40 }, (_, index) => ({
    dow: index % 8,
    hour: index % 24,
    count: index === 39 ? 0 : 1,
    revenue: `${Math.floor(index / 2) * 1000}.00`,
  }));
  const hours = heatmapExport({ ...DAYS, cells, peakCount: 1, peakRevenue: '19000.00' })
    .sections[1];
  expect(hours?.rows).toHaveLength(15);
  expect(hours?.rows.slice(0, 3)).toEqual([
    ['Sáb', '14:00', '1', '$19.000'],
    ['Jue', '12:00', '1', '$18.000'],
    ['Vie', '13:00', '1', '$18.000'],
  ]);
  // Cell 31 has 31 % 8 = 7 as its day, which no weekday name covers, so the number itself is
  // printed.
  expect(hours?.rows).toContainEqual(['7', '07:00', '1', '$15.000']);
});

// Null means not counted and gives dashes, whereas a count of zero is a real figure: 0 against
// 57000 expected is -$57.000, with the sign before the currency.
it.each([
  [null, null, '—', '—'],
  ['0.00', '-57000.00', '$0', '-$57.000'],
])('a till counted at %s with %s missing', (countedCash, difference, counted, missing) => {
  const report = {
    cashierName: 'Ana',
    openedAt: '2025-03-02T01:30:00.000Z',
    orderCount: 3,
    totalSales: '27400.00',
    openingFloat: '50000.00',
    totalCashIn: 0,
    totalCashOut: 0,
    expectedCash: '57000.00',
    countedCash,
    difference,
    paymentBreakdown: [],
  };
  const closing = zReportExport(report, 'America/Santiago', 1);
  // Late in the evening of the day before, by the clocks of the business.
  expect(closing.subtitle).toBe('Ana · 01-03-2025, 22:30');
  expect(closing.sections[0]?.rows.slice(5, 7)).toEqual([
    ['Contado', counted],
    ['Diferencia', missing],
  ]);
  expect(closing.warning).toBeNull();
  // The last argument decides the warning: 1 gives none, 3 says the figures are one of three, and
  // null, an unknown number, gives a cautious wording.
  expect(zReportExport(report, 'America/Santiago', 3).warning?.title).toContain('una de las 3');
  expect(zReportExport(report, 'America/Santiago', null).warning?.title).toContain('Puede que');
});
