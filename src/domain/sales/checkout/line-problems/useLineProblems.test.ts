/*
 * Checks which text a cart line gets once the catalogue no longer allows its sale, on two levels.
 * The first table calls `lineProblem` directly with hand-made facts. The other tests put lines in
 * the cart store, render `useLineProblems` and read its result, while the demo server's state or
 * answers are altered underneath. The order of steps carries the meaning there: what is altered
 * before the hook renders is its starting point, what is altered later has to reach it through a
 * new read. The cart store outlives a single test, so it is cleared before each one, and the shift
 * is started anew.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { componentId, groupId, optionId, productId, variantId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { State } from '#demo/state';
import { productNamed } from '#tests/productNamed';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { menusQuery } from '@/domain/catalog/menus/menuQueries';
import type { SellBy } from '@/domain/catalog/products/types';
import { mapDraftItem } from '@/domain/orders/orderItems';
import { createOrder } from '@/domain/orders/ordersApi';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { NewLine } from '../../cart/cartLines';
import { productLine } from '../../cart/productLine';
import { lineProblem, type SoldNow } from './lineProblem';
import { useLineProblems } from './useLineProblems';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  shift = await startTestShift();
  useActiveOrderStore.getState().clearOrder();
});
afterEach(() => shift.end());

/**
 * `choices` is spread last, so it overrides what `productLine` fills in, such as the quantity or
 * the variant.
 */
const line = (name: string, choices: Partial<NewLine> = {}): NewLine => ({
  ...productLine(productNamed(name, { id: productId(name) }), { unitPrice: '1000.00' }),
  ...choices,
});

const withCheese = line('Barros Luco', {
  options: [
    {
      groupId: groupId('Agregados'),
      optionId: optionId('Agregados', 'Queso'),
      name: 'Queso',
      priceDelta: '1200.00',
      quantity: 1,
    },
  ],
});

const STILL_WATER = variantId('Agua mineral', 'Sin gas');

/**
 * Only the water carries a chosen size. `partWithoutVariant` skips a selection without
 * `selectedVariantId`, so the Charquicán can't be the part that is named.
 */
const comboWithWater = line('Colación', {
  bundleComponentSelections: [
    { bundleItemId: componentId('Colación', 'Charquicán') },
    { bundleItemId: componentId('Colación', 'Agua mineral'), selectedVariantId: STILL_WATER },
  ],
});

const product = ({ products }: State, name: string) => found(products.get(productId(name)), name);

/**
 * The product stays in the map and only gets a deletion time, unlike the variants and options
 * below, which are removed from theirs.
 */
const deleteProduct = (name: string) => (state: State) => {
  product(state, name).deletedAt = '2026-08-14T12:00:00Z';
};

type Case = [sold: NewLine, change: (state: State) => void, problem: RegExp];

/**
 * With no group and no `optional`, it counts as brought by the combo even if nobody chose it. Its
 * `id` has to equal the `bundleItemId` of the selection in the test below.
 */
const SALAD = { id: 'part', childProductId: 'salad', childProductName: 'Ensalada', groupId: null };

/**
 * The size is called `loaf` like the `variantId` of the tested line. With another id the line
 * would be told that its variant is gone, before weighing is looked at.
 */
const soldBy = (general: SellBy, ofSize: SellBy): SoldNow => ({
  product: productNamed('Pan', { sellBy: general }),
  variants: [{ id: 'loaf', sellBy: ofSize }],
});

// A fact that a row omits counts as unknown and raises no problem, so a row shows the effect of
// just what it names.
test.each<[SoldNow, string | null]>([
  [soldBy('WEIGHT', 'UNIT'), null],
  [soldBy('UNIT', 'WEIGHT'), 'Ahora se vende por peso. Quitalo y agregalo con su cantidad.'],
  // Its sizes aren't read yet.
  [{ ...soldBy('WEIGHT', 'UNIT'), variants: undefined }, null],
  [{ stockLeft: 0 }, 'Se agotó en esta sucursal. Quitalo del pedido.'],
  [{ stockLeft: 1 }, 'Solo queda 1 en stock. Bajá la cantidad.'],
  [{ stockLeft: 2, lacks: 'Reineta' }, 'Solo quedan 2 en stock: falta Reineta. Bajá la cantidad.'],
  [{ shortPart: 'Ensalada' }, 'No queda tanto de Ensalada. Editalo, o bajá la cantidad.'],
  [{ comboItems: [SALAD] }, null],
  [
    { comboItems: [SALAD], deletedProducts: new Set(['salad']) },
    'El combo ya no trae Ensalada. Quitalo y armalo de nuevo.',
  ],
  [
    { comboItems: [{ ...SALAD, childProductId: 'fried', childProductName: 'Sopaipillas' }] },
    'El combo ya no trae Ensalada. Quitalo y armalo de nuevo.',
  ],
  [{ comboItems: [SALAD], partVariants: new Map([['salad', [{ id: 'big' }]]]) }, null],
  [
    { comboItems: [SALAD], partVariants: new Map([['salad', [{ id: 'small' }]]]) },
    'Ensalada: esa variante ya no se vende. Editalo y elegí otra.',
  ],
])('of a line for which the catalogue has %j, people read: %s', (sold, text) => {
  // This part has no `productId`, so `changeOfCombo` never takes it for a replaced dish. The salad
  // has one: once the combo brings `fried` instead of `salad`, it is the salad that is reported.
  const part = { quantity: 1, productNameSnapshot: 'componente', variantNameSnapshot: null };
  const salad = { ...part, productNameSnapshot: 'Ensalada', productId: 'salad' };
  // The size `big` decides the last two rows: offered `big`, the line passes; offered only
  // `small`, the salad is named.
  const bundleComponentSelections = [{ bundleItemId: 'part', selectedVariantId: 'big' }];
  const combo = line('Colación', { bundleComponentSelections, bundleParts: [salad, part] });
  const ordered = { ...combo, localId: 'a', variantId: 'loaf' };
  expect(lineProblem(ordered, 'TAKEAWAY', sold)).toBe(text);
});

// The patterns are anchored at the start, because `lineProblem` returns the first problem it meets
// and that one has to be the expected one.
test.each<Case>([
  [line('Espresso'), deleteProduct('Espresso'), /^Ya no se vende/],
  [
    line('Espresso'),
    (state) => Object.assign(product(state, 'Espresso'), { salesChannel: 'COMMERCE' }),
    /^Se vende solo online/,
  ],
  [
    line('Espresso'),
    ({ menus }) => menus.get(menuId('Carta'))?.products.splice(1),
    /^No está en la carta «Carta»/,
  ],
  [
    line('Ceviche de reineta', { quantity: 4 }),
    (state) => {
      const { branches, inventoryItems } = state;
      Object.assign(found(branches.get(BRANCHES.center), 'the branch').settings, {
        inventoryBlockOnInsufficient: true,
      });
      for (const item of inventoryItems.values()) item.quantityOnHand = '0';
    },
    /^Se agotó en esta sucursal: falta Reineta/,
  ],
  [
    {
      ...comboWithWater,
      bundleParts: [
        {
          quantity: 1,
          productNameSnapshot: 'Agua mineral',
          variantNameSnapshot: 'Sin gas',
          productId: productId('Agua mineral'),
        },
      ],
    },
    ({ branches, inventoryItems }) => {
      // The same shortage as above, but the line has `bundleParts`. The missing part is looked for
      // before the stock of the combo itself, so the text names the water with its size.
      const { settings } = found(branches.get(BRANCHES.center), 'the branch');
      settings.inventoryBlockOnInsufficient = true;
      for (const item of inventoryItems.values()) item.quantityOnHand = '0';
    },
    /^No queda tanto de Agua mineral \(Sin gas\)/,
  ],
  [
    line('Cappuccino', { variantId: variantId('Cappuccino', 'Grande') }),
    ({ variants }) => variants.delete(variantId('Cappuccino', 'Grande')),
    /^Esa variante ya no se vende/,
  ],
  [
    line('Pan amasado'),
    ({ variants }) => {
      for (const variant of variants.values()) {
        if (variant.productId === productId('Pan amasado')) variant.sellBy = 'WEIGHT';
      }
    },
    /^Ahora se vende por peso/,
  ],
  [
    withCheese,
    ({ modifierOptions }) => modifierOptions.delete(optionId('Agregados', 'Queso')),
    /^«Queso» ya no se ofrece. Editalo/,
  ],
  [
    line('Barros Luco'),
    ({ modifierAssignments }) => {
      for (const assignment of modifierAssignments.values()) assignment.required = true;
    },
    /^Falta elegir: Agregados/,
  ],
  [
    line('Colación', {
      bundleComponentSelections: ['Charquicán', 'Agua mineral'].map((part) => ({
        bundleItemId: componentId('Colación', part),
      })),
    }),
    deleteProduct('Charquicán'),
    /^El combo ya no trae Charquicán/,
  ],
  [
    comboWithWater,
    ({ variants }) => variants.delete(STILL_WATER),
    /^Agua mineral: esa variante ya no se vende. Editalo/,
  ],
  [
    comboWithWater,
    ({ variants }) => Object.assign(found(variants.get(STILL_WATER), 'it'), { isActive: false }),
    /^Agua mineral: esa variante ya no se vende. Editalo/,
  ],
])('a refused order tells what is wrong with its line (%#)', async (sold, change, problem) => {
  const { state } = shift.demo;
  useActiveOrderStore.getState().addItem(sold);
  const { result } = renderHook(useLineProblems, shift);
  const order = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('caja@boldo.test'),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: 'sale-1',
    items: useActiveOrderStore.getState().items.map(mapDraftItem),
  } as Parameters<typeof createOrder>[0];
  // An empty result before the change proves that the text seen later comes from the change and
  // not from the line as it was added.
  await waitFor(() => expect(shift.takeCalls()).toContain('GET menus'));
  expect(result.current).toEqual([]);

  change(state);
  await act(() => expect(createOrder(order)).rejects.toThrow());
  await waitFor(() => expect(result.current[0]?.text).toMatch(problem));
});

// Chico has 1 left and Grande 0, both limited by `milk`. Grande can't be sold even alone, so it is
// left out when Chico is measured, and Chico still fits.
it('blames no size that can be sold for one that can’t', async () => {
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  const sizes = { Chico: 1, Grande: 0 };
  const body = Object.entries(sizes).map(([name, remaining]) => ({
    variantId: variantId('Cappuccino', name),
    productId: productId('Cappuccino'),
    remaining,
    limitingItemId: 'milk',
  }));
  const answer = { status: 200, body };
  shift.demo.switches.add({ path: 'product-recipes/availability', times: 99, answer });
  for (const name of Object.keys(sizes)) {
    const size = { name, variantId: variantId('Cappuccino', name) };
    useActiveOrderStore.getState().addItem(line('Cappuccino', size));
  }
  const { result } = renderHook(useLineProblems, shift);
  // `toMatchObject` also compares the length of an array, so a second entry for Chico would fail
  // here.
  await waitFor(() => expect(result.current).toMatchObject([{ name: 'Grande' }]));
});

it('goes by the menus that the terminal below it knows', async () => {
  await queryClient.fetchQuery(menusQuery(false));
  const clock = setClockAhead(120_000);
  useActiveOrderStore.getState().addItem(line('Espresso'));
  // Drops the calls made so far, as the `GET menus` of the fetch above would otherwise fail the
  // last check.
  shift.takeCalls();
  renderHook(useLineProblems, shift);
  const calls: string[] = [];
  // `waitFor` may run this several times, so the calls of all rounds are gathered for the check
  // after it.
  await waitFor(() => {
    calls.push(...shift.takeCalls());
    expect(calls).toContain('GET menus/active');
  });
  expect(calls).not.toContain('GET menus');
  clock.mockRestore();
});

it('asks again before it says that a menu lacks what the office has put there since', async () => {
  const { menus } = shift.demo.state;
  const card = found(menus.get(menuId('Carta')), 'the menu');
  const { products } = card;
  // Builds a new list and leaves `products` whole, so that the full menu can be put back once the
  // shortened one is cached.
  card.products = products.filter((entry) => entry.productId !== productId('Espresso'));
  await queryClient.fetchQuery(menusQuery(false));
  card.products = products;
  const clock = setClockAhead(120_000);
  useActiveOrderStore.getState().addItem(line('Espresso'));
  shift.takeCalls();
  const texts: string[] = [];
  // Gathers the texts of all renders, since a warning that shows briefly and vanishes would not be
  // seen in the final result.
  renderHook(() => texts.push(...useLineProblems().map(({ text }) => text)), shift);
  await waitFor(() => expect(shift.takeCalls()).toContain('GET menus'));
  // Without this wait the empty list could be checked before the new answer is in.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(texts).toEqual([]);
  clock.mockRestore();
});

// Both lines lack a readable product, but only the one with `pricedIn` is warned about. Espresso
// has none and stays silent.
it('warns of the price of another branch where that of this one cannot be read', async () => {
  shift.demo.switches.add({ path: 'products', times: 99, answer: { status: 403 } });
  const { addItem } = useActiveOrderStore.getState();
  addItem(line('Espresso'));
  addItem(line('Cappuccino', { pricedIn: BRANCHES.beach }));
  const { result } = renderHook(useLineProblems, shift);
  await waitFor(() => expect(result.current).toMatchObject([{ name: 'Cappuccino' }]));
});
