import type { DraftItem } from '@/domain/orders/types';
import { cartSubtotal } from '@/domain/sales/cart/cartTotals';

const OPTIONS_PER_LINE = 6;

/** Lines as a busy kitchen gets them: options of three groups, half of them on a shared pool. */
const cartOf = (size: number): DraftItem[] =>
  Array.from({ length: size }, (_, line) => ({
    localId: `line-${line}`,
    productId: `product-${line}`,
    variantId: null,
    name: 'Hamburguesa de la casa',
    quantity: 1 + (line % 3),
    unitPrice: '8990.00',
    options: Array.from({ length: OPTIONS_PER_LINE }, (_, option) => ({
      groupId: `group-${option % 3}`,
      optionId: `option-${option}`,
      name: 'Agregado',
      priceDelta: '590.00',
      quantity: 1 + (option % 2),
      ...(option % 2 === 0 && { creditPoolId: 'pool' }),
    })),
    notes: null,
    modifierFreeQuota: { 'group-0': 1, 'group-1': 0, 'group-2': 2 },
    modifierFreePoolQuota: { pool: 2 },
  }));

const smallCart = cartOf(10);
const largeCart = cartOf(100);

/** Results are counted, or the engine would leave out work that nobody reads. */
const tally = { pesos: 0 };

/** The price of a cart may only grow with its length. */
export const benches: { name: string; run(): void; baseline(): void; limit: number }[] = [
  {
    name: 'pricing a cart of 100 lines, against one of 10',
    run() {
      tally.pesos += cartSubtotal(largeCart).toNumber();
    },
    baseline() {
      tally.pesos += cartSubtotal(smallCart).toNumber();
    },
    limit: 12,
  },
];
