/*
 * Checks the inventory's plain functions on small literals, without rendering anything. They cover
 * the links people are offered, the balance trend, the alert text, transfers, receipt notes and
 * what the item form sends.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { receiptNotes } from './adjust/receiptNotes';
import { fieldsOf, itemInput, itemProblem } from './item-form/itemFields';
import { stockBalanceSeries } from './movements/stockBalanceSeries';
import { inventorySectionGroups } from './overview/inventorySectionGroups';
import { stockAlerts } from './stock/stockAlerts';
import { transferProblem } from './transfers/transferProblem';

/**
 * The base with every right off; each case switches on just what it is about.
 */
const NOBODY = {
  canView: false,
  canAdjust: false,
  canTransfer: false,
  canOrder: false,
  canViewSuppliers: false,
  canViewPurchaseOrders: false,
  canForecast: false,
  canViewCatalog: false,
  distributed: false,
};

// A group without an allowed link is left out altogether, title included. Transfers need both the
// right and distributed stock.
test.each([
  ['nothing', {}, []],
  ['no transfers while there is one stock', { canTransfer: true }, []],
  ['transfers', { canTransfer: true, distributed: true }, ['Stock: Transferencias']],
  [
    'what the catalogue and the suppliers allow',
    { canViewCatalog: true, canViewSuppliers: true },
    ['Compras: Proveedores', 'Producción: Recetas de producción'],
  ],
])('people are offered %s', (_case, rights, offered) => {
  const groups = inventorySectionGroups({ ...NOBODY, ...rights }, '#F59E0B');
  expect(
    groups.map(({ title, links }) => `${title}: ${links.map(({ label }) => label).join()}`),
  ).toEqual(offered);
});

it('draws a trend from three balances on, oldest first', () => {
  const movements = (...balances: (string | null)[]) =>
    balances.map((balanceAfter) => ({ balanceAfter }));
  // The input runs from newest to oldest, so the result is reversed. null and the blank text are
  // skipped, which leaves exactly the three balances a trend needs.
  expect(stockBalanceSeries(movements('7', null, '12.500', ' ', '9'))).toEqual([9, 12.5, 7]);
  // "x" is no number, so two balances remain, too few to draw.
  expect(stockBalanceSeries(movements('7', '9', 'x'))).toEqual([]);
});

it('counts what is out and what runs low', () => {
  const stock = (quantityOnHand: string) => ({ quantityOnHand, reorderPoint: '5' });
  // 0 is out, 3 and 5 are low, since reaching the reorder point of 5 already counts, and 6 is
  // neither.
  expect(stockAlerts([stock('0'), stock('3'), stock('5'), stock('6')])).toBe(
    '1 sin stock · 2 bajo',
  );
  expect(stockAlerts([stock('6')])).toBe('');
});

// With 5.000 available, 5.5 is too much, while "5." is read as 5 and may take all there is.
test.each([
  ['', '1', 'Elegí la sucursal destino.'],
  ['b', '', 'Poné una cantidad mayor a 0.'],
  ['b', '0', 'Poné una cantidad mayor a 0.'],
  ['b', '5.5', 'No podés transferir más de lo disponible.'],
  ['b', '5.', null],
])('a transfer to "%s" of "%s" out of 5: %s', (branchId, quantity, problem) => {
  expect(transferProblem({ branchId, quantity }, '5.000')).toBe(problem);
});

it('keeps the document of a receipt with its note', () => {
  expect(receiptNotes(' Llegó tarde ', '4711')).toBe('Llegó tarde · Ref: 4711');
  // A blank part leaves no separator behind, and two blank parts give undefined instead of an
  // empty text.
  expect(receiptNotes(' ', ' 4711')).toBe('Ref: 4711');
  expect(receiptNotes('', ' ')).toBeUndefined();
});

it('sends of an item only what its form may change', () => {
  const typed = { ...fieldsOf(), name: ' Harina ', unit: 'kg', quantityOnHand: '1.5', sku: ' ' };
  // For a new item the blank SKU and the empty cost and reorder point are left out. toEqual
  // ignores properties that are undefined, so it doesn't tell those from missing ones.
  expect(itemInput(typed, true)).toEqual({
    name: 'Harina',
    unit: 'kg',
    quantityOnHand: '1.5',
    requiresOpeningCount: false,
  });
  // An edit drops the typed quantity, and its empty cost and reorder point go out as null.
  expect(itemInput({ ...typed, isActive: false }, false)).toEqual({
    name: 'Harina',
    unit: 'kg',
    requiresOpeningCount: false,
    isActive: false,
    reorderPoint: null,
    unitCost: null,
  });
  expect(itemProblem({ ...typed, name: '  ' })).toEqual(new FieldProblem('Nombre', 'Requerido'));
});
