/*
 * Gives testRights the inventory pages, from items and counts to suppliers and purchase orders.
 * Before it returns them it changes one item in the state, which works because testRights calls
 * this before any page is opened.
 */
import './OnePage';
import { itemId, supplierId } from '#demo/seed/inventory';
import { firstOf } from './firstOf';
import { testRights } from './testRights';

// The item is altered in place, so the demo sees it too; if it weren't in the map, the change
// would be lost without an error.
testRights(({ purchaseOrders, inventoryItems }) => {
  // What is low otherwise is on its way.
  Object.assign(inventoryItems.get(itemId('Cebolla')) ?? {}, { quantityOnHand: '1' });
  // Relies on startLunch having made the last purchase order a draft: of three that were all sent,
  // the first would be taken here and the third below.
  const ordered = firstOf(purchaseOrders, ({ status }) => status !== 'DRAFT').id;
  const draft = firstOf(purchaseOrders, ({ status }) => status === 'DRAFT').id;
  return [
    {
      name: 'Inventory',
      path: '/inventory',
    },
    {
      name: 'Items',
      path: '/inventory/stock',
    },
    {
      name: 'Item',
      path: `/inventory/${itemId('Harina')}`,
    },
    { name: 'New item', path: '/inventory/new' },
    { name: 'What can be sold', path: '/inventory/sellable' },
    { name: 'Restocking', path: '/inventory/restock' },
    { name: 'Reception', path: '/inventory/receive' },
    { name: 'Adjustments', path: '/inventory/adjustments' },
    { name: 'Transfers', path: '/inventory/transfers' },
    { name: 'Counts', path: '/inventory/opening-counts' },
    { name: 'Stock movements', path: '/inventory/movements' },
    { name: 'Forecast', path: '/inventory/forecast' },
    {
      name: 'Production',
      path: '/inventory/production',
      sheets: [{ name: 'a recipe', steps: [/^Torta tres leches,/] }],
    },
    { name: 'Suppliers', path: '/inventory/suppliers' },
    {
      name: 'Supplier',
      path: `/inventory/suppliers/${supplierId('Carnes del Maule')}`,
    },
    {
      name: 'Purchase orders',
      path: '/inventory/purchase-orders',
    },
    {
      name: 'Purchase order',
      path: `/inventory/purchase-orders/${ordered}`,
    },
    {
      name: 'Drafted purchase order',
      path: `/inventory/purchase-orders/${draft}`,
    },
  ];
});
