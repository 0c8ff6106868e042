/*
 * Places orders that the stock can't cover and checks the Spanish text that names the dish and
 * what it lacks. Each case sets the stock on hand, orders through `createOrder` and reads the text
 * from the error. The explainer must be registered and the product list cached before the order
 * goes out.
 */
import { BRANCHES } from '#demo/seed/businesses';
import { componentId, productId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { errorText } from '@/core/errors/errorText';
import { createOrder } from '@/domain/orders/ordersApi';
import { setShortageExplainer } from '@/domain/orders/shortage';
import { allProductsQuery } from '../products/productQueries';
import { explainShortage } from './explainShortage';

expectFailures();

/**
 * The parts are picked without a size, so `takenBy` falls back on the size that the combo itself
 * sets, if there is one.
 */
const COMBO = {
  bundleComponentSelections: ['Charquicán', 'Agua mineral'].map((part) => ({
    bundleItemId: componentId('Colación', part),
  })),
};

// In the last case either sandwich alone would fit into 3 rolls, but 2 + 2 do not, so both are
// named. The espresso takes no bread and stays out of the text.
test.each<[stock: Record<string, string>, ordered: [string, number, object?][], text: string]>([
  [{ Reineta: '0.3' }, [['Ceviche de reineta', 2]], 'Ceviche de reineta: falta Reineta'],
  [{ 'Cerveza artesanal': '1' }, [['Cerveza artesanal', 2]], 'Cerveza artesanal: no queda tanto'],
  // What runs out is in a part of it.
  [
    { 'Agua mineral Sin gas': '0', 'Agua mineral Con gas': '0' },
    [['Colación', 1, COMBO]],
    'Colación: falta Agua mineral Sin gas',
  ],
  // There is bread for either of them.
  [
    { 'Pan frica': '3' },
    [
      ['Barros Luco', 2],
      ['Ave palta', 2],
      ['Espresso', 1],
    ],
    'Barros Luco, Ave palta: falta Pan frica',
  ],
])('with %j in stock, a refused order says what is short (%#)', async (stock, ordered, text) => {
  const { demo, end } = await startTestShift();
  setShortageExplainer(explainShortage);
  const { branches, inventoryItems } = demo.state;
  Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, {
    inventoryBlockOnInsufficient: true,
  });
  for (const [name, quantityOnHand] of Object.entries(stock)) {
    Object.assign(inventoryItems.get(itemId(name)) ?? {}, { quantityOnHand });
  }
  // `takenBy` reads this very query from the cache and doesn't fetch it. A line without a name of
  // its own would be dropped, and a combo would not be split into parts.
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  // The rejection is kept as a value, so that its text can be compared below.
  const refusal = await createOrder({
    sessionId: SAMPLE_TILL,
    waiterId: memberId('caja@boldo.test'),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: 'sale',
    items: ordered.map(([name, quantity, choices]) => ({
      productId: productId(name),
      quantity,
      unitPrice: demo.state.variants.of(productId(name))[0]?.price ?? '',
      ...choices,
    })),
  }).catch((error: unknown) => error);
  // `shortageText` yields only what follows the colon of the prefix.
  expect(errorText(refusal)).toBe(`Stock insuficiente: ${text}`);
  await end();
});
