import { paymentMethodId, productId } from '#demo/seed/catalog';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { saveCartNow, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { CartDiscount } from '@/domain/sales/cart/types';
import { chargeCart } from '@/domain/sales/checkout/chargeCart';
import { saleKeyOf } from '@/domain/sales/checkout/on-screen/checkoutState';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { BOLDO, CHEESE } from './sampleSales';

/** What is sold, by the name of the dish. */
export type Dishes = Record<string, number>;

export type CartOfSale = {
  name: string;
  tableId: string | null;
  dishes: Dishes;
  discount?: CartDiscount;
  /** An open order that gets the dishes. */
  round?: { id: string; orderNumber: number };
};

/** So often at once, by somebody with a queue in front of them. */
export type Charge = { presses: number; method: 'Débito' | 'Crédito' };

/** What credit cards cost extra at this branch. */
const SURCHARGE = 500;

const cart = useActiveOrderStore.getState;

export const openTill = (id = BOLDO.sessionId, locationId = BOLDO.locationId) =>
  useSessionStore.getState().setActiveSession({ id, locationId } as PosSession);

/** What the app left on the device when it was killed. */
export async function readCart() {
  const { persist } = useActiveOrderStore;
  if (persist.hasHydrated()) return;
  await new Promise((resolve) => persist.onFinishHydration(resolve));
}

export async function fillCart({ name, tableId, dishes, discount, round }: CartOfSale) {
  cart().clearOrder();
  if (round) cart().attachToOrder(round);
  cart().setOrderName(name);
  cart().setTable(tableId);
  if (discount) cart().setDiscount(discount);
  await addToCart(dishes);
}

export async function addToCart(dishes: Dishes) {
  for (const [name, quantity] of Object.entries(dishes)) {
    cart().addItem({
      productId: productId(name, BOLDO.tenantId),
      variantId: null,
      name,
      quantity,
      ...priceOf(name),
      options: [],
      notes: null,
      modifierFreeQuota: {},
    });
  }
  await saveCartNow();
}

const priceOf = (name: string) =>
  name === CHEESE.name
    ? { unitPrice: CHEESE.price, measureQuantity: CHEESE.kilos }
    : { unitPrice: String(BOLDO.menu.find(([dish]) => dish === name)?.[1]) };

export const cartDishes = (): Dishes =>
  Object.fromEntries(cart().items.map(({ name, quantity }) => [name, quantity]));

/** As the sheet shows it, also after the server has asked for another total. */
function shownTotal(methodId: string, estimate: number) {
  const fields = checkoutStore.getState();
  const asked = fields.asked?.saleKey === saleKeyOf(cart(), fields) ? fields.asked : null;
  const surcharge = asked?.methodId === methodId ? asked.surcharge : estimate;
  return { surcharge, amount: (asked?.base ?? cart().grandTotal().toNumber()) + surcharge };
}

/** True once the sale is made, with network or without; otherwise what the sheet says. */
export async function charge({ presses, method }: Charge): Promise<true | string> {
  const methodId = paymentMethodId(method, BOLDO.tenantId);
  const tender = {
    methodId,
    ...shownTotal(methodId, method === 'Crédito' ? SURCHARGE : 0),
    tip: 0,
    cash: 0,
    needsService: null,
    isCash: false,
    giftCardCode: '',
    reference: '',
  };
  const press = {
    offlineBlockedReason: null,
    offlineTabBlockedReason: null,
    plainMethodId: paymentMethodId('Débito', BOLDO.tenantId),
  };
  const results = await Promise.all(
    Array.from({ length: presses }, () => chargeCart(press, tender)),
  );
  if (results.includes(true)) return true;
  const { error, joinTablePrompt } = checkoutStore.getState();
  if (!joinTablePrompt) return String(error);
  // The last guests' payment is still on its way.
  cart().setTable(null);
  await saveCartNow();
  return 'The table has an open account.';
}
