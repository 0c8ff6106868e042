/*
 * Feeds made-up reports to `buildInsights` and checks which rules speak, in what order and in what
 * words. Small builders each make one partial report. The table compares ids, often at a limit and
 * just beside it, while the longer test merges many reports and compares whole titles and bodies.
 */
import { formatCLP } from '@/core/money/money';
import { buildInsights } from './buildInsights';
import type { InsightInput } from './insight';

/**
 * The cast lets a case hold just the fields its rule reads. A rule that starts to read another
 * field therefore fails here when the test runs, not when it compiles.
 */
const advise = (reports: object) =>
  buildInsights({ periodLabel: 'este mes', money: formatCLP, ...reports } as InsightInput);

const idsOf = (reports: object) => advise(reports).map(({ id }) => id);

const salesBy = (deltaPct: string | number | null) => ({
  overview: { kpis: [{ key: 'sales', value: '$1.000', deltaPct }] },
});
/**
 * The empty `byChannel` keeps the channel rule silent, so that only orders and ticket can speak.
 */
const changed = (orderCount: number | null, avgTicket: number | null) => ({
  sales: {
    byChannel: [],
    comparison: {
      metrics: { orderCount: { deltaPct: orderCount }, avgTicket: { deltaPct: avgTicket } },
    },
  },
});
const channels = (...totals: string[]) => ({
  sales: { byChannel: totals.map((total, index) => ({ channel: `C${index}`, total })) },
});
/**
 * The position becomes the hour, on day 6: `slots(1, 2)` means 1.00 on Saturday at 00:00 and 2.00
 * at 01:00.
 */
const slots = (...revenues: number[]) => ({
  heatmap: { cells: revenues.map((revenue, hour) => ({ dow: 6, hour, revenue: `${revenue}.00` })) },
});
const products = (mixPct: string, neverSold: string[] = []) => ({
  products: {
    top: [{ productName: 'Completo', mixPct }],
    neverSold: neverSold.map((productName) => ({ productName })),
  },
});
/**
 * Names follow the position, from P0 on. With no line lacking its cost, `missingCost` stays
 * silent.
 */
const marginRows = (...rows: [revenue: string, marginPct: string | null][]) => ({
  margin: {
    coverage: { linesMissingCost: 0 },
    rows: rows.map(([revenue, marginPct], index) => ({ name: `P${index}`, revenue, marginPct })),
  },
});
const refunds = (refundRatePct: string | null, discountRatePct: string | null) => ({
  refunds: { refundRatePct, discountRatePct, refundsByReason: [] },
});

// A limit counts as reached: -10, 10, 20, 85 and 5 speak, while -9.99, 19.9, 84 and 4.9 don't.
// Orders against ticket differ, since a change of exactly 5 is still too small. An hour with a
// revenue of 0 is no hour of business, so the first list of eight numbers holds only seven.
it.each<[string, object, string[]]>([
  ['nothing is known', {}, []],
  ['sales fell by a tenth', salesBy('-10'), ['sales-down']],
  ['sales fell by less', salesBy(-9.99), []],
  ['sales rose by a tenth', salesBy('10'), ['sales-up']],
  ['there is nothing to compare with', salesBy(null), []],
  ['many come and spend less', changed(6, -6), ['more-orders-smaller-ticket']],
  ['few come and spend more', changed(-6, 6), ['fewer-orders-bigger-ticket']],
  ['hardly more come than before', changed(5, -20), []],
  ['one of both changes is unknown', changed(null, -20), []],
  ['seven hours of business', slots(1, 2, 3, 4, 5, 6, 7, 0), ['peak-slot']],
  ['eight hours of business', slots(1, 2, 3, 4, 5, 6, 7, 8), ['peak-slot', 'dead-slot']],
  ['a product makes a fifth of the sales', products('20'), ['star-product']],
  ['no product stands out', products('19.9'), []],
  ['two products lie idle', products('0', ['A', 'B']), []],
  ['one of two channels brings the most', channels('85', '15'), ['channel-concentration']],
  ['two channels bring their part', channels('84', '16'), []],
  ['there is one channel only', channels('100'), []],
  ['no channel sold anything', channels('0', '0'), []],
  [
    'products of low margin did not sell, or cost nobody knows',
    marginRows(['0', '3'], ['9', null]),
    [],
  ],
  ['refunds and discounts at their limits', refunds('5', '10'), ['refund-rate', 'discount-rate']],
  ['refunds and discounts below them', refunds('4.9', '9.9'), []],
  ['nothing was sold', refunds(null, null), []],
])('%s', (_name, reports, ids) => expect(idsOf(reports)).toEqual(ids));

it('tells the most urgent first, in plain words', () => {
  // Several rows are here to be passed over. P4 is out at a margin of exactly 15, and P0, though
  // low at 14, comes fourth by its revenue of 10. Ana's 9000 is not flagged, so Eva's -6000 is the
  // largest gap, ahead of Luis with 4000. The refunds carry no discount rate, hence no line about
  // discounts.
  const reports = {
    hasOtherBranches: true,
    ...salesBy('-12.34'),
    ...slots(5, 5, 5, 5, 5, 5, 5, 5),
    ...products('20', ['A', 'B', 'C', 'D']),
    ...marginRows(['10', '14'], ['50', '3.5'], ['40', '-2'], ['30', '1'], ['20', '15']),
    cash: {
      rows: [
        { userName: 'Ana', difference: '9000.00', flagged: false },
        { userName: 'Luis', difference: '4000.00', flagged: true },
        { userName: 'Eva', difference: '-6000.00', flagged: true },
      ],
    },
    refunds: {
      refundRatePct: '7.5',
      refundsByReason: [
        { reason: 'Frío', amount: '900.00' },
        { reason: null, amount: '1000.00' },
      ],
    },
    inventory: { lowStockCount: 1204, lowStock: [{ name: 'Harina' }, { name: 'Azúcar' }] },
  };
  // The priorities behind these lines run 100, 95, 90, 85, 80, 55, 35, 25, 22. All eight hours
  // sold the same, so the best and the weakest are both the first one.
  expect(advise(reports).map(({ title, body }) => `${title} | ${body}`)).toEqual([
    'Las ventas bajaron 12,3% | Vendiste $1.000 este mes, por debajo del período anterior. Mirá la tendencia para ver qué día se cortó.',
    '2 cajeros descuadraron la caja | El mayor es Eva, con -$6.000 de diferencia. Revisá los cierres antes de que se vuelva costumbre.',
    '3 productos venden pero casi no dejan | P1 (3,5%), P2 (-2%), P3 (1%). Por debajo del 15% conviene subir el precio o revisar la receta.',
    'Devolviste el 7,5% de lo que vendiste | El motivo que más plata se llevó es "sin motivo" ($1.000). Atacá esa causa primero.',
    '1.204 insumos están bajo el mínimo | Harina, Azúcar y otros. Reponé antes de tener que sacar platos de la carta.',
    '4 productos no vendieron nada en esta sucursal | A, B, C y otros. Sacalos de la carta, cambiales el precio o poneles una promo — hoy sólo ocupan lugar.',
    'Completo explica el 20% de tu ingreso | Es tu producto ancla. Cuidá que nunca falte y revisá su margen: si baja, te baja el negocio entero.',
    'Tu mejor franja es el sábado a las 00:00 | Ahí facturaste $5. Asegurate de tener gente y stock en ese bloque antes de sumar promos en otro.',
    'El sábado a las 00:00 es tu hora más floja | Sólo $5 en esa franja. Es el hueco ideal para una promo de hora feliz o para mandar a casa una hora antes.',
  ]);
});

it('counts low stock that the service does not name', () => {
  // With no names the body must start at the advice itself, without a stray full stop.
  const [insight] = advise({ inventory: { lowStockCount: 1, lowStock: [] } });
  expect(insight).toMatchObject({
    title: '1 insumo está bajo el mínimo',
    body: 'Reponé antes de tener que sacar platos de la carta.',
  });
});
