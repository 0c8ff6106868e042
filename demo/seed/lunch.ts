import { newId } from '../engine/ids';
import { found } from '../engine/refusal';
import type { Actor, Service } from '../engine/service';
import { callWaiter, placeOnlineOrder } from '../flows/guests';
import { moveOrder } from '../flows/orderBook';
import { placeOrder } from '../flows/placeOrder';
import { balanceOf } from '../flows/pricing';
import type { Order } from '../records/sales';
import { BRANCHES, RESTAURANT } from './businesses';
import { optionId, paymentMethodId, productId } from './catalog';
import { tableId } from './floor';
import { memberId } from './people';
import { SAMPLE_TILL } from './tills';

type Line = [name: string, quantity: number, option?: [group: string, name: string]];

function orderAt(service: Service, waiter: Actor, table: string | null, lines: Line[]): Order {
  return placeOrder(service, waiter, {
    sessionId: SAMPLE_TILL,
    waiterId: waiter.member.id,
    channel: 'POS',
    diningMode: table ? 'DINE_IN' : 'TAKEAWAY',
    offlineId: newId(),
    ...(table && { tableId: tableId(table) }),
    items: lines.map(([name, quantity, option]) => ({
      productId: productId(name),
      quantity,
      unitPrice: firstPrice(service, name),
      ...(option && { options: [{ modifierOptionId: optionId(...option) }] }),
    })),
  });
}

function firstPrice({ state }: Service, name: string): string {
  const variants = [...state.variants.values()].filter((one) => one.productId === productId(name));
  return found(variants[0], name).price;
}

function payInCash(service: Service, order: Order): void {
  order.payments.push({
    id: newId(),
    posOrderId: order.id,
    sessionId: SAMPLE_TILL,
    offlineId: newId(),
    paymentMethodId: paymentMethodId('Efectivo'),
    amount: balanceOf(order).toFixed(2),
    tip: '0.00',
    amountTendered: null,
    reference: null,
    refundedAmount: '0.00',
    status: 'COMPLETED',
    createdAt: service.clock.iso(),
  });
  moveOrder(service, order, 'COMPLETED');
}

export function serveLunch(service: Service): void {
  const { state } = service;
  const waiter: Actor = {
    member: found(state.members.get(memberId('garzon@boldo.test')), 'la garzona'),
    tenant: found(state.tenants.get(RESTAURANT), 'el negocio'),
    branchId: BRANCHES.center,
  };

  payInCash(service, orderAt(service, waiter, null, [['Completo italiano', 2]]));
  payInCash(service, orderAt(service, waiter, null, [['Espresso', 1]]));
  orderAt(service, waiter, '2', [
    ['Pastel de choclo', 2],
    ['Jugo natural', 2],
  ]);
  const cooking = orderAt(service, waiter, '4', [
    ['Lomo a lo pobre', 1, ['Punto de la carne', 'Tres cuartos']],
    ['Merluza frita', 1, ['Acompañamiento', 'Puré']],
    ['Copa de carmenere', 2],
  ]);
  moveOrder(service, cooking, 'PREPARING');
  const ready = orderAt(service, waiter, 'T1', [
    ['Chorrillana', 1],
    ['Schop 500 cc', 3],
  ]);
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
