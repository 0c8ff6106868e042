/*
 * Opens two purchase orders through the purchase book, marks both as sent and then confirms the
 * first. The suppliers and items are looked up by name through the helpers of the inventory seed.
 */
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { confirmOrder, openPurchaseOrder } from '../flows/purchaseBook';
import type { PurchaseOrder } from '../records/purchases';
import { RESTAURANT } from './businesses';
import { itemId, supplierId } from './inventory';

/**
 * The cost is that of a pack: 87000 for Carne molida is what its supplier asks for a box of 10 kg.
 */
type SampleLine = [item: string, packs: string, cost: string];

/** Two orders on their way: one that the supplier confirmed with less, one still to be confirmed. */
export function addPurchaseOrders(service: Service): void {
  const today = isoDateInTz(service.clock.now(), 'America/Santiago');
  // Days count from today's date in Santiago, so the expected dates move along with the service's
  // clock.
  const send = (supplier: string, days: number, lines: SampleLine[]): PurchaseOrder => {
    const seller = supplierId(supplier);
    const order = openPurchaseOrder(service, {
      tenantId: RESTAURANT,
      supplierId: seller,
      expectedDate: addDays(today, days),
      items: lines.map(([item, quantityOrdered, unitCost]) => ({
        inventoryItemId: itemId(item),
        quantityOrdered,
        unitCost,
        productSupplierId: idOf(`supplier link ${seller} ${item}`),
      })),
    });
    // Comes after opening because the token is derived from the order's own number.
    return Object.assign(order, {
      status: 'SENT',
      publicToken: idOf(`link ${order.poNumber}`).replaceAll('-', ''),
    });
  };
  const meat = send('Carnes del Maule', 2, [
    ['Carne molida', '3', '87000'],
    ['Lomo liso', '2', '165000'],
  ]);
  // The map goes from a line's id to the packs confirmed: `lines[1]` is Lomo liso, ordered 2,
  // confirmed 1.
  confirmOrder(service, meat, new Map([[meat.lines[1]?.id ?? '', '1']]));
  send('Pesquera Caleta Portales', 1, [
    ['Reineta', '2', '56000'],
    ['Machas', '3', '45000'],
  ]);
}
