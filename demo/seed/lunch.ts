/*
 * Plays a lunch through the same flows that real orders take, so that the demo opens with orders
 * in different stages: paid, just placed, cooking, ready and online. It names products, options
 * and tables as the sample data does, so the menu and tables must be in place first.
 */
import type { Service } from '../engine/service';
import { callWaiter, placeOnlineOrder } from '../flows/guests';
import { moveOrder } from '../flows/orderBook';
import { orderAt, payInCash } from './staff';

export function serveLunch(service: Service): void {
  // Null stands where the other orders name a table.
  payInCash(service, orderAt(service, null, [['Completo italiano', 2]]));
  payInCash(service, orderAt(service, null, [['Espresso', 1]]));
  orderAt(service, '2', [
    ['Pastel de choclo', 2],
    ['Jugo natural', 2],
  ]);
  // An item's third entry names the modifier group and the option. Both dishes have a required
  // group, so they can't go without it.
  const cooking = orderAt(service, '4', [
    ['Lomo a lo pobre', 1, ['Punto de la carne', 'Tres cuartos']],
    ['Merluza frita', 1, ['Acompañamiento', 'Puré']],
    ['Copa de carmenere', 2],
  ]);
  moveOrder(service, cooking, 'PREPARING');
  const ready = orderAt(service, 'T1', [
    ['Chorrillana', 1],
    ['Schop 500 cc', 3],
  ]);
  // Taken through PREPARING first, one step at a time, rather than set straight to READY.
  moveOrder(service, ready, 'PREPARING');
  moveOrder(service, ready, 'READY');

  placeOnlineOrder(service, {
    customerName: 'Diego Carrasco',
    items: [{ product: 'Barros Luco', quantity: 2 }, { product: 'Papas fritas' }],
  });
  placeOnlineOrder(service, {
    customerName: 'Mesa 5',
    channel: 'QR',
    diningMode: 'DINE_IN',
    table: '5',
    items: [{ product: 'Cazuela de vacuno' }, { product: 'Agua mineral' }],
  });
  callWaiter(service, { table: 'T1', kind: 'REQUEST_BILL' });
}
