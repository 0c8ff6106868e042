/*
 * Builds printed orders for tests from complete defaults, so that a test names just what it
 * varies. The order nests the two smaller builders, and each of the three spreads its argument
 * last: a given key replaces the default whole, lists included, and no sum is worked out again.
 */
import type { PrintedOrder } from '@/domain/orders/printedOrder';

type Item = PrintedOrder['items'][number];
type Option = Item['options'][number];

export const sampleOption = (optionNameSnapshot: string, option: Partial<Option> = {}): Option => ({
  optionNameSnapshot,
  label: null,
  quantity: 1,
  unitPrice: '0.00',
  lineTotal: '0.00',
  ...option,
});

export const sampleItem = (productNameSnapshot: string, item: Partial<Item> = {}): Item => ({
  productNameSnapshot,
  variantNameSnapshot: null,
  measureQuantity: null,
  measureUnit: null,
  quantity: 1,
  unitPrice: '4500.00',
  lineTotal: '4500.00',
  ticketPriority: 0,
  options: [],
  ...item,
});

/**
 * The sums agree: 2 × 8900 for the dish and 2 × 1000 for its extra make 19800, the cheese brings
 * 24300, and the discount leaves 23300. Tax of 19 % is inside that: 23300 × 19 / 119 = 3720.17.
 */
export const sampleOrder = (order: Partial<PrintedOrder> = {}): PrintedOrder => ({
  id: '7d9f2f0e-5b1c-4a55-9d1e-0c8b7a6f5e4d',
  orderNumber: 128,
  orderName: 'José Ñandú',
  createdAt: '2025-01-15T16:05:00Z',
  diningMode: 'DINE_IN',
  items: [
    sampleItem('Lomo saltado', {
      quantity: 2,
      unitPrice: '8900.00',
      lineTotal: '19800.00',
      ticketPriority: 2,
      notes: 'Término medio, por favor',
      options: [
        sampleOption('Sin cebolla', { ticketPriority: 3 }),
        sampleOption('Ají', { isRemoval: true }),
        sampleOption('Huevo frito', { quantity: 2, lineTotal: '1000.00' }),
        sampleOption('Papas fritas', { ticketPriority: 3 }),
      ],
    }),
    sampleItem('Queso', {
      variantNameSnapshot: 'Mantecoso',
      measureQuantity: '0.250',
      measureUnit: 'kg',
    }),
  ],
  subtotal: '24300.00',
  discountTotal: '1000.00',
  taxTotal: '3720.17',
  depositTotal: null,
  total: '23300.00',
  taxModeSnapshot: 'INCLUSIVE',
  notes: 'Cumpleaños en la mesa',
  ...order,
});
