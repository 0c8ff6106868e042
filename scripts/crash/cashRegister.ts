import { paymentMethodId, productId } from '#demo/seed/catalog';
import { runMutation } from '@/core/writes/runMutation';
import { saveCartNow, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { saleKeyOf } from '@/domain/sales/checkout/checkoutState';
import { createCheckout } from '@/domain/sales/checkout/createCheckout';
import { useSentCarts } from '@/domain/sales/checkout/sentCarts';
import {
  type OrderPaymentInput,
  processPaymentMutation,
} from '@/domain/sales/payments/useProcessPayment';
import { useSessionStore } from '@/domain/till/sessionStore';
import type { PosSession } from '@/domain/till/types';
import { BOLDO } from './sampleSales';

/** What is sold, by the name of the dish. */
export type Dishes = Record<string, number>;

export type CartOfSale = { name: string; tableId: string | null; dishes: Dishes };

/** So often at once, by somebody with a queue in front of them. */
export type Charge = { presses: number; method: 'Débito' | 'Crédito' };

/** What credit cards cost extra at this branch. */
const SURCHARGE = 500;

const checkout = createCheckout();
const cart = useActiveOrderStore.getState;

export const openTill = () =>
  useSessionStore
    .getState()
    .setActiveSession({ id: BOLDO.sessionId, locationId: BOLDO.locationId } as PosSession);

/** This process was loaded in advance, before the last one left its cart on the device. */
export async function readCart() {
  const { persist } = useActiveOrderStore;
  persist.setOptions({ merge: (stored, loaded) => ({ ...loaded, ...(stored as object) }) });
  await Promise.all([persist.rehydrate(), useSentCarts.persist.rehydrate()]);
}

export async function fillCart({ name, tableId, dishes }: CartOfSale) {
  cart().clearOrder();
  cart().setOrderName(name);
  cart().setTable(tableId);
  await addToCart(dishes);
}

export async function addToCart(dishes: Dishes) {
  for (const [name, quantity] of Object.entries(dishes)) {
    cart().addItem({
      productId: productId(name, BOLDO.tenantId),
      variantId: null,
      name,
      quantity,
      unitPrice: String(BOLDO.menu.find(([dish]) => dish === name)?.[1]),
      options: [],
      notes: null,
      modifierFreeQuota: {},
    });
  }
  await saveCartNow();
}

export const cartDishes = (): Dishes =>
  Object.fromEntries(cart().items.map(({ name, quantity }) => [name, quantity]));

/** As the sheet shows it, also after the server has asked for another total. */
function shownTotal(methodId: string, estimate: number) {
  const fields = checkout.store.getState();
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
    isGiftCard: false,
    giftCardCode: '',
    reference: '',
  };
  const press = {
    tender,
    offlineBlockedReason: null,
    offlineTabBlockedReason: null,
    plainMethodId: paymentMethodId('Débito', BOLDO.tenantId),
    pay: (payment: OrderPaymentInput) => runMutation(processPaymentMutation, payment),
    resetTip: () => {},
  };
  const results = await Promise.all(Array.from({ length: presses }, () => checkout.charge(press)));
  if (results.includes(true)) return true;
  const { error, joinTablePrompt } = checkout.store.getState();
  if (!joinTablePrompt) return String(error);
  // The last guests' payment is still on its way.
  cart().setTable(null);
  await saveCartNow();
  return 'The table has an open account.';
}
