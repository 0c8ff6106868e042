/*
 * Gives testRights the pages for orders, refunds, web orders and the kitchen. It picks one sample
 * order for each situation from the state after the lunch has been set up, and builds the
 * addresses from their ids. Each sheet starts from its page opened anew, so the steps repeat the
 * press on the menu whenever they need it.
 */
import './OnePage';
import { tableId } from '#demo/seed/floor';
import { firstOf } from './firstOf';
import { testRights } from './testRights';

// Jest hoists this above the imports, so the pages load with the flag already on. Both spreads
// matter: without the inner one, env would hold featureDte and nothing else.
jest.mock('@/core/config/env', () => {
  const config = jest.requireActual('@/core/config/env');
  return { ...config, env: { ...config.env, featureDte: true } };
});

const MORE = 'Más acciones de la orden';

testRights(({ orders, onlineOrders }) => {
  // The field is renamed to table because tableId is also the imported function that the
  // comparison calls.
  const eating = firstOf(orders, ({ tableId: table }) => table === tableId('2')).id;
  const cooking = firstOf(orders, ({ tableId: table }) => table === tableId('4')).id;
  const delivery = firstOf(orders, ({ diningMode }) => diningMode === 'DELIVERY').id;
  const paid = firstOf(orders, ({ status }) => status === 'COMPLETED').id;
  const asked = firstOf(onlineOrders, ({ status }) => status === 'PENDING').id;
  const unpaid = firstOf(onlineOrders, ({ channel }) => channel === 'QR').id;
  const accepted = firstOf(onlineOrders, ({ status }) => status === 'PREPARING').id;
  // A pair such as the percentage and '90' writes into a field, while a lone name or pattern is
  // pressed. If a step finds no control, the owner's run fails and other roles skip the sheet.
  return [
    {
      name: 'Orders',
      path: '/orders',
    },
    {
      name: 'Order of a table',
      path: `/orders/${eating}`,
      sheets: [
        { name: 'more', steps: [MORE] },
        { name: 'charge', steps: [/^Cobrar/] },
        {
          name: 'discount of a dish',
          steps: [
            /^Aplicar descuento/,
            'Porcentaje %',
            [/^Porcentaje \(/, '90'],
            [/^Motivo/, 'Cumpleaños'],
          ],
        },
        { name: 'another table', steps: [MORE, 'Mover de mesa'] },
        { name: 'voiding', steps: [MORE, 'Anular orden'] },
      ],
    },
    {
      name: 'Order in the kitchen',
      path: `/orders/${cooking}`,
      sheets: [{ name: 'more', steps: [MORE] }],
    },
    {
      name: 'Order to deliver',
      path: `/orders/${delivery}`,
      sheets: [{ name: 'more', steps: [MORE] }],
    },
    {
      name: 'Paid order',
      path: `/orders/${paid}`,
      sheets: [
        { name: 'more', steps: [MORE] },
        { name: 'refund', steps: [MORE, 'Reembolsar'] },
      ],
    },
    { name: 'Past orders', path: '/orders/historial' },
    { name: 'Refunds', path: '/pos-refunds' },
    {
      name: 'Web orders',
      path: '/pos-online-orders',
    },
    {
      name: 'Web order',
      path: `/pos-online-orders/${asked}`,
    },
    {
      name: 'Order from a table that pays first',
      path: `/pos-online-orders/${unpaid}`,
    },
    {
      name: 'Accepted web order',
      path: `/pos-online-orders/${accepted}`,
    },
    {
      name: 'Kitchen',
      path: '/kds',
    },
  ];
});
