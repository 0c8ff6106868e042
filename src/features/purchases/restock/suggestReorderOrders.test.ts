/*
 * Runs `suggestReorderOrders` on small hand-made items and links, without hooks or a server. The
 * first table covers rounding to packs, the second what earlier orders take off, and the last test
 * the choice of supplier and the sorting.
 */
import type { PurchaseOrder, PurchaseOrderItem } from '@/domain/stock/purchases/types';
import { type ReorderLink, suggestReorderOrders } from './suggestReorderOrders';

const item = (quantityOnHand: string, reorderPoint: string, name = 'Harina') => ({
  id: name,
  name,
  unit: 'kg',
  quantityOnHand,
  reorderPoint,
});

const link = (changes: Partial<ReorderLink> = {}): ReorderLink => ({
  id: 'link',
  inventoryItemId: 'Harina',
  supplierId: 'mill',
  supplierName: 'Molino',
  purchaseUnit: 'saco',
  packSize: '1',
  costPerPurchaseUnit: '900',
  minOrderQty: null,
  orderMultiple: null,
  isPreferred: false,
  isActive: true,
  ...changes,
});

// Seven kilos in packs of 6 make 2 packs, a minimum of 3 lifts that to 3, and steps of 2 round it
// up to 4. A pack size of 0 counts as 1, so 2.5 becomes 3. The last row needs exact decimals: in
// floating point 2.2 - 1.2 is slightly above 1 and would round up to 2.
test.each([
  ['5', '5', {}, undefined],
  ['0', '7', { packSize: '6' }, 2],
  ['0', '7', { packSize: '6', minOrderQty: '3' }, 3],
  ['0', '7', { packSize: '6', minOrderQty: '3', orderMultiple: '2' }, 4],
  ['0', '0.5', { packSize: '12' }, 1],
  ['0', '2.5', { packSize: '0' }, 3],
  ['1.2', '2.2', {}, 1],
])('with %s of %s, sold as %j, it orders %s packs', (stock, point, pack, packs) => {
  const { orders } = suggestReorderOrders([item(stock, point)], [link(pack)]);
  expect(orders[0]?.lines[0]?.quantityOrdered).toBe(packs);
});

// All rows need 25 kg. Two sacks of 10 leave 5, so 1 pack; 12 kg leave 13, so 2. A unit that can't
// be converted counts as endless stock and leaves 0.
test.each<[string, string, Partial<PurchaseOrder>, packs: number, packSize?: string]>([
  ['2', 'saco', {}, 1],
  ['3', 'saco', {}, 0],
  ['12', 'kg', {}, 2],
  ['3', 'saco', { status: 'CANCELLED' }, 3],
  ['20', 'saco', {}, 5, '0'],
  // Its supplier no longer sells it, and nobody knows what was in a net.
  ['3', 'malla', { supplierId: 'gone' }, 0],
  ['12', 'KG', { supplierId: 'gone' }, 2],
  ['12000', 'g', { supplierId: 'gone' }, 2],
])(
  'it orders less by the %s %s that are on their way',
  (...[quantityOrdered, unit, order, packs, packSize = '10']) => {
    const line = { inventoryItemId: 'Harina', quantityOrdered, unit } as PurchaseOrderItem;
    const items = [{ ...line, quantityReceived: '0', confirmedQuantity: null }];
    const earlier = { status: 'SENT', supplierId: 'mill', items, ...order } as PurchaseOrder;
    const { orders } = suggestReorderOrders([item('0', '25')], [link({ packSize })], [earlier]);
    // The line stays even with 0 packs, and `stockNeeded` is still the full 25.
    expect(orders[0]?.lines).toMatchObject([{ stockNeeded: '25', quantityOrdered: packs }]);
  },
);

test('each item goes to its preferred supplier, or else to the first that still sells it', () => {
  const items = [item('0', '2'), item('0', '1', 'Azúcar'), item('0', '3', 'Levadura')];
  const { orders, unassigned } = suggestReorderOrders(items, [
    link(),
    link({ id: 'better', supplierId: 'fair', supplierName: 'Feria', isPreferred: true }),
    link({ id: 'gone', inventoryItemId: 'Azúcar', supplierId: 'mill', isActive: false }),
    link({ id: 'sugar', inventoryItemId: 'Azúcar', supplierId: 'fair', supplierName: 'Feria' }),
    link({ id: 'yeast', inventoryItemId: 'Levadura', isActive: false }),
  ]);
  // One order holds both items because they share a supplier, and Azúcar sorts before Harina.
  expect(
    orders.map(({ lines }) => lines.map(({ productSupplierId }) => productSupplierId)),
  ).toEqual([['sugar', 'better']]);
  expect(unassigned).toMatchObject([{ itemName: 'Levadura', stockNeeded: '3', unit: 'kg' }]);
});
