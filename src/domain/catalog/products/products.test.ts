/*
 * Runs the hooks for products, variants, branch prices and combos against a simulated service
 * whose stored state the tests can read and change. Each test gets a shift of its own; hooks are
 * rendered in its wrapper, and `shift.demo.switches` makes chosen requests fail, wait or lose
 * their answer. A fault has to be added before the call that it is meant for. Most checks then
 * compare what the hook shows with what the service holds, since a lost answer leaves the two
 * apart.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { addException } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { collectUndo } from '#tests/collectUndo';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { queryClient } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { restoredLook } from '@/core/writes/deleteRecord';
import { finishLook } from '@/core/writes/lookLater';
import { useBranchPrices, useUpsertBranchPrice } from './branchPriceQueries';
import {
  bundleItemGroupWrites,
  bundleItemWrites,
  useBundleItemGroups,
  useBundleItems,
  useReorderBundleItems,
} from './bundleQueries';
import {
  allProductsQuery,
  useAllProducts,
  useAttachProductImage,
  useCreateSimpleProduct,
  useDeleteProduct,
  useProduct,
  useProducts,
  useRemoveProductImage,
  useToggleProductActive,
  useToggleProductAvailability,
  useUpdateProduct,
} from './productQueries';
import { showProducts } from './showProducts';
import type { Product, ProductVariant } from './types';
import {
  useCreateVariant,
  useDeleteVariant,
  useReorderVariants,
  useSaveFirstVariant,
  useUpdateVariant,
  useVariants,
  variantsQuery,
} from './variantQueries';
import { variantsOnSale } from './variantsOnSale';

/**
 * Replaced before each test. The helpers below read it when they are called, because at the time
 * they are defined there is no shift yet.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Returns the live result: `current` changes with every render, so a test should read it anew
 * after a write unless it wants the functions of one particular render.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

/**
 * Passes only if the write rejects; one that succeeds breaks the test. It runs inside `act`, so
 * the updates that the failure causes are applied before the next line.
 */
const failing = (write: () => Promise<unknown>) => act(() => expect(write()).rejects.toThrow());

/**
 * The service carries the deletion out but its answer gets lost. The removal still has to resolve,
 * or the awaiting test fails.
 */
const deleteOverBadLine = (remove: () => Promise<unknown>) => {
  shift.demo.switches.add({ method: 'DELETE', path: '**', lose: 'answer' });
  return act(remove);
};

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Deleted products stay in the state with a `deletedAt`, so they have to be left out by hand.
 */
const productsNamed = (name: string) =>
  [...shift.demo.state.products.values()].filter(
    (product) => product.name === name && !product.deletedAt,
  );

/**
 * Looks at the first product of that name only. A map keeps the order of insertion, so among twins
 * this is the older one; if there is no such product, the list comes out empty.
 */
const variantsOf = (name: string) =>
  [...shift.demo.state.variants.values()].filter(
    (variant) => variant.productId === productsNamed(name)[0]?.id,
  );

/**
 * For the tests that don't care about twins.
 */
const useCreate = () => useCreateSimpleProduct(() => {});

describe('a new product', () => {
  const soup = { name: 'Sopa del día', description: 'Con pan' };

  // Each row holds what is typed besides name and description, and the body expected for the first
  // variant. Null stands for no such write: a price of 0 sold by `UNIT` says nothing that needs
  // storing. `OPEN` also sends `measureUnit: null`.
  test.each([
    [{}, null],
    [{ price: 0, sellBy: 'UNIT' }, null],
    [{ price: 1500 }, { price: 1500 }],
    [
      { sellBy: 'WEIGHT', measureUnit: 'g' },
      { sellBy: 'WEIGHT', measureUnit: 'g' },
    ],
    [
      { price: 900, sellBy: 'OPEN' },
      { price: 900, sellBy: 'OPEN', measureUnit: null },
    ],
  ] as const)('with %j writes %j to its first variant', async (mode, written) => {
    const form = use(useCreate);
    await act(() => form.current.mutateAsync({ ...soup, ...mode }));
    // Readings are dropped, so the comparison covers the writes alone, in the order they were
    // sent.
    const writes = shift.demo.switches.received.filter(({ method }) => method !== 'GET');
    const price = 'price' in mode && mode.price > 0;
    // With a price, the product starts off sale and goes on sale last, so nobody can sell it
    // without its price: 1500 gives three writes, the product with `isActive: false`, `{ price:
    // 1500 }` and `{ isActive: true }`. Without one, `isActive` isn't sent at all, and
    // `filter(Boolean)` takes out the null: `{}` leaves one write, `WEIGHT` two.
    const expected = price
      ? [{ ...soup, isActive: false }, written, { isActive: true }]
      : [soup, written].filter(Boolean);
    expect(writes.map(({ body }) => body)).toEqual(expected);
  });

  // One fault for each step at which saving can break off. The last path begins with `*` on
  // purpose: the test below tells by it that the service must not create the first variant itself.
  const losses = [
    ['the product on its way', { method: 'POST', path: 'products', lose: 'request' }],
    ['the list of variants', { path: 'products/*/variants', answer: { status: 503 } }],
    ['the answer to the price', { path: 'products/*/variants/*', lose: 'answer', times: 2 }],
    ['the answer to the first variant', { method: 'POST', path: '*/*/variants', lose: 'answer' }],
  ] as const;
  // Four losses, each finished in the same form and in a new one, make eight cases.
  test.each(
    losses.flatMap(([what, fault]) => [
      [what, 'and is finished', fault, false] as const,
      [what, 'and typed again in a new form', fault, true] as const,
    ]),
  )('exists once when %s was lost %s', async (_what, _how, fault, leaves) => {
    shift.demo.settings.createsFirstVariant = !fault.path.startsWith('*');
    let form = use(useCreate);
    shift.demo.switches.add(fault);
    await failing(() => form.current.mutateAsync({ ...soup, price: 3900 }));
    // Nobody may come back to it.
    expect(productsNamed(soup.name).filter(({ isActive }) => isActive)).toEqual([]);
    // A newly rendered hook makes its own `save`, so it can't go on from what the first form
    // remembered in its state.
    if (leaves) form = use(useCreate);
    // The second try differs on purpose: no description and another price. What was typed last has
    // to win, on one and the same product, hence the null and `4500.00` below.
    await act(() => form.current.mutateAsync({ name: soup.name, price: 4500 }));
    expect(productsNamed(soup.name)).toMatchObject([{ description: null, isActive: true }]);
    expect(variantsOf(soup.name)).toMatchObject([{ name: 'Estándar', price: '4500.00' }]);

    // Once a product is finished, the same name means a new one. Otherwise this third save would
    // change the price of the second instead of adding a product.
    await act(() => form.current.mutateAsync({ ...soup, price: 5500 }));
    expect(productsNamed(soup.name)).toHaveLength(2);
  });

  it('is called unfinished when nobody could look what had become of it', async () => {
    const form = use(useCreate);
    const tell = jest.fn(() => 'notice');
    setToastAdapter({ add: tell });
    // Set up before the save, so that neither the creation nor the look for its outcome gets
    // through and the product's fate stays unknown.
    stumbleAfter(shift.demo.switches, { method: 'POST', path: 'products' });
    await failing(() => form.current.mutateAsync({ ...soup, price: 3900 }));
    // The faults have to go first, or the postponed look couldn't reach the service either.
    shift.demo.switches.clear();
    const { user } = useCurrentUserStore.getState();
    // The key has to match the one under which the look was put off, which is made of the tenant
    // and the name as typed.
    await act(() => finishLook(`unheard product ${user?.tenantId} ${soup.name}`));
    const description = expect.stringMatching(/^“Sopa del día” está en el catálogo, sin terminar/);
    expect(tell).toHaveBeenLastCalledWith(expect.objectContaining({ description }));
  });

  it('is on sale with its price when somebody made it who may not change products', async () => {
    const { demo } = shift;
    setPermissionEnforcement(true);
    const owner = found(demo.state.members.get(memberId('duena@boldo.test')), 'the owner');
    // The permission is taken away on both sides, at the service here and in the session of the
    // device below. With one side alone, the two would disagree about what this person may do.
    addException(demo.state, owner, { permission: 'CATALOG_EDIT_PRODUCT', granted: false });
    // Copies all the other permissions and leaves this one out, without changing the object in the
    // store.
    const { CATALOG_EDIT_PRODUCT: _taken, ...permissions } =
      useCurrentUserStore.getState().permissions;
    useCurrentUserStore.setState({ permissions });
    const form = use(useCreate);
    // Breaks the first save after the product was created, at the reading of its variants. The
    // second save must end with one product that is active and costs `3900.00`, although this
    // person may not edit it.
    demo.switches.add({ path: 'products/*/variants', answer: { status: 503 } });
    await failing(() => form.current.mutateAsync({ ...soup, price: 3900 }));
    await act(() => form.current.mutateAsync({ ...soup, price: 3900 }));
    // Switched on above for this test alone, so it is put back before the checks.
    setPermissionEnforcement(false);
    expect(productsNamed(soup.name)).toMatchObject([{ isActive: true }]);
    expect(variantsOf(soup.name)).toMatchObject([{ price: '3900.00' }]);
  });

  it('is never mistaken for an older one of the same name', async () => {
    const form = use(useCreate);
    // Name and category are those of a product that is there from the start, which makes it as
    // easy to confuse as possible.
    const twin = { name: 'Barros Luco', categoryId: productsNamed('Barros Luco')[0]?.categoryId };
    // The request itself is lost, so nothing was created. The only product that the second try
    // could find is the older one, and it must not take that for its own.
    shift.demo.switches.add({ method: 'POST', path: 'products', lose: 'request' });
    await failing(() => form.current.mutateAsync(twin));
    await act(() => form.current.mutateAsync({ ...twin, price: 100 }));
    expect(productsNamed('Barros Luco')).toHaveLength(2);
    // `variantsOf` reads the older product here. Its price is still `7900.00`; had it been
    // mistaken for the new one, it would be `100.00`.
    expect(variantsOf('Barros Luco')).toMatchObject([{ price: '7900.00' }]);
  });

  it('is reported when the device sent it twice, and takes nothing else along', async () => {
    // The device posts the first variant itself this way, which gives the switch below something
    // to count.
    shift.demo.settings.createsFirstVariant = false;
    const onTwin = jest.fn();
    const form = use(() => useCreateSimpleProduct(onTwin));
    const { variants } = shift.demo.state;
    let sent = 0;
    shift.demo.switches.add({
      method: 'POST',
      path: 'products/*/variants',
      // Used as a hook into the traffic rather than as a fault: it returns false, so no request is
      // disturbed. At the second post of a variant it slips another size into the same product,
      // whose id is the second part of the path: `products/abc/variants` gives `abc`.
      when({ path }) {
        sent += 1;
        const [sample] = variants.values();
        // A colleague adds a size in between.
        const size = { id: 'size', name: 'Familiar', productId: path.split('/')[1] ?? '' };
        if (sent === 2 && sample) variants.set(size.id, { ...sample, ...size, sortOrder: 1 });
        return false;
      },
    });
    // Sends posts twice while the save runs. It is undone right afterwards, so the rest of the
    // test isn't affected.
    const twice = repeatPosts();
    await act(() => form.current.mutateAsync({ ...soup, price: 3900 }));
    twice.mockRestore();
    // The twin isn't deleted: both products stay, and the form is told of the other one through
    // `onTwin`.
    expect(productsNamed(soup.name)).toHaveLength(2);
    expect(onTwin).toHaveBeenCalledWith(expect.objectContaining(soup));
    const ids = productsNamed(soup.name).map(({ id }) => id);
    // Gathers the variants of both products together. One `Estándar` and the colleague's
    // `Familiar` are left, so clearing up a duplicate must not sweep away a size that somebody
    // else added.
    const left = [...variants.values()].filter(({ productId }) => ids.includes(productId));
    expect(left.map(({ name }) => name)).toEqual(['Estándar', 'Familiar']);
  });

  it('leaves alone what a colleague made of the same name meanwhile', async () => {
    const mine = use(useCreate);
    // Two separate forms stand for two people, as each keeps its own memory of what it has begun.
    const theirs = use(useCreate);
    // Lost on its way, so when the colleague's product appears, it is the only one of that name.
    // The second try of the first form must not take it over.
    shift.demo.switches.add({ method: 'POST', path: 'products', lose: 'request' });
    await failing(() => mine.current.mutateAsync({ ...soup, price: 3900 }));
    await act(() => theirs.current.mutateAsync({ ...soup, price: 2000 }));
    await act(() => mine.current.mutateAsync({ ...soup, price: 3900 }));
    const prices = productsNamed(soup.name).map(
      ({ id }) =>
        [...shift.demo.state.variants.values()].find(({ productId }) => productId === id)?.price,
    );
    // In order of creation: the colleague's price is untouched and the own product comes after it.
    expect(prices).toEqual(['2000.00', '3900.00']);
  });

  it.each([
    ['in the same form', false],
    ['after leaving the form', true],
  ])(
    'is found again as it was typed last %s, when its answer and the look for it were lost',
    async (_where, leaves) => {
      const form = use(useCreate);
      shift.demo.switches.add({
        method: 'POST',
        path: 'products',
        lose: 'answer',
        // Runs when the creation arrives, and only then adds the fault for the reading that would
        // look for the product. Added earlier, it could be used up by another reading. Returning
        // true lets the loss of the answer go ahead.
        when() {
          shift.demo.switches.add({ method: 'GET', path: 'products', lose: 'request' });
          return true;
        },
      });
      await failing(() => form.current.mutateAsync({ ...soup, price: 3900 }));
      const next = leaves ? use(useCreate) : form;
      // The product does exist at the service, so this save has to find it and apply the newer
      // input. A second product would break the check for exactly one.
      await act(() => next.current.mutateAsync({ name: soup.name, price: 4500 }));
      expect(productsNamed(soup.name)).toMatchObject([{ description: null }]);
      expect(variantsOf(soup.name)).toMatchObject([{ price: '4500.00' }]);
    },
  );

  it('gets no variant that nobody named when it has several', async () => {
    const form = use(useCreate);
    const sizes = { ...soup, productType: 'VARIANTED' } as const;
    // Only the answer is lost. This save is expected to succeed at the first call, without a
    // second product.
    shift.demo.switches.add({ method: 'POST', path: 'products', lose: 'answer' });
    await act(() => form.current.mutateAsync(sizes));
    expect(productsNamed(soup.name)).toHaveLength(1);
    // For a product with several sizes the device can't know a name, so it must not add the usual
    // `Estándar`.
    expect(variantsOf(soup.name)).toEqual([]);
  });
});

test('a product changes, leaves the menu and comes back', async () => {
  const id = productId('Espresso');
  const undo = collectUndo();
  // All hooks share one render and one cache, so each write can be followed in both the list and
  // the single product.
  const screen = use(() => ({
    found: useProducts({ search: 'espresso', isActive: undefined }),
    product: useProduct(id),
    none: useProduct(''),
    update: useUpdateProduct(),
    remove: useDeleteProduct(),
    setAvailable: useToggleProductAvailability(),
    setActive: useToggleProductActive(),
    attach: useAttachProductImage(),
    detach: useRemoveProductImage(),
    price: useSaveFirstVariant(id),
  }));
  const listed = () => screen.current.found.data?.items[0];
  await waitFor(() => expect(listed()).toMatchObject({ id, defaultPrice: '1990.00' }));
  expect(screen.current.none.fetchStatus).toBe('idle');

  await act(() => screen.current.update.mutateAsync({ id, input: { name: 'Espresso doble' } }));
  // Needs no waiting: the update puts its answer into the cache before it resolves. The list is
  // read again in the background, so the next check waits.
  expect(screen.current.product.data?.name).toBe('Espresso doble');
  await waitFor(() => expect(listed()?.name).toBe('Espresso doble'));
  await act(() => screen.current.setAvailable.mutateAsync({ id, available: false }));
  await waitFor(() => expect(listed()?.isAvailableAtBranch).toBe(false));

  const body = new FormData();
  body.append('file', new Blob(['…'], { type: 'image/png' }), 'image.png');
  // The picture is stored but the answer is lost. Attaching sends it again when in doubt, so the
  // call still resolves.
  shift.demo.switches.add({ method: 'POST', path: 'products/*/image', lose: 'answer' });
  await act(() => screen.current.attach.mutateAsync({ productId: id, body }));
  await waitFor(() => expect(screen.current.product.data?.imageUrl).toContain('/media/files/'));
  await deleteOverBadLine(() => screen.current.detach.mutateAsync(id));
  await waitFor(() => expect(screen.current.product.data?.imageUrl).toBeNull());

  // The delay leaves time to see the list change before the service has answered; the loss then
  // makes the write fail, and the list must go back to active. `mutate` is used because its
  // failure needs no catching.
  shift.demo.switches.add({ method: 'PATCH', path: 'products/*', delayMs: 50, lose: 'request' });
  act(() => screen.current.setActive.mutate({ id, isActive: false }));
  await waitFor(() => expect(listed()?.isActive).toBe(false));
  await waitFor(() => expect(listed()?.isActive).toBe(true));
  await act(() => screen.current.setActive.mutateAsync({ id, isActive: false }));
  expect(shift.demo.state.products.get(id)?.isActive).toBe(false);

  await deleteOverBadLine(() => screen.current.remove.mutateAsync(id));
  await waitFor(() => expect(listed()).toBeUndefined());
  // Whoever still has its form open must not read that it sells at the new price.
  await failing(() => screen.current.price.mutateAsync({ price: 2100 }));
  // Bringing the product back must also survive a lost answer, as the user has already been
  // offered the undo.
  shift.demo.switches.add({ method: 'PATCH', path: 'products/*/restore', lose: 'answer' });
  act(undo);
  await waitFor(() => expect(listed()).toBeDefined());
});

test('a product that was brought back stays, though a deletion arrives late, until it is deleted again', async () => {
  const path = `products/${productId('Espresso')}`;
  const undo = collectUndo();
  const { mutateAsync: remove } = use(useDeleteProduct).current;
  // Compares with null exactly, so a product that isn't in the state at all doesn't count as
  // there.
  const isThere = () => shift.demo.state.products.get(productId('Espresso'))?.deletedAt === null;
  // A promise runs its function at once, so `arrive` is the real resolver before anything uses it.
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds the deletion on its way until `arrive` is called, which lets the restoration overtake
  // it.
  shift.demo.switches.add({ method: 'DELETE', path, arrives });
  await act(() => remove(productId('Espresso')));
  act(undo);
  await waitFor(() => expect(isThere()).toBe(true));
  arrive();
  await waitFor(() => expect(isThere()).toBe(false));
  // The late deletion has just won at the service. The look that was left behind by the
  // restoration notices this and brings the product back.
  await act(() => finishLook(restoredLook(path)));
  expect(isThere()).toBe(true);

  await act(() => remove(productId('Espresso')));
  // The same look must not undo a deletion that came after the restoration, as this one is wanted.
  await act(() => finishLook(restoredLook(path)));
  expect(isThere()).toBe(false);
});

test('a branch has its own price, whatever becomes of the answer, beside the general one', async () => {
  const variant = variantId('Espresso');
  const screen = use(() => ({
    variants: useVariants(productId('Espresso')),
    prices: useBranchPrices(productId('Espresso'), variant),
    save: useUpsertBranchPrice(productId('Espresso'), variant),
  }));
  await waitFor(() => expect(screen.current.variants.data).toBeDefined());
  // Sent as the number 2200, but read back as the text `2200.00`, like the other prices here.
  const input = { locationId: BRANCHES.center, price: 2200, isAvailable: true };
  // The price is stored although the device doesn't hear of it, so saving has to find out by
  // reading the prices of the branch.
  shift.demo.switches.add({ method: 'POST', path: '**/branch-prices', lose: 'answer' });
  await act(() => screen.current.save.mutateAsync(input));
  await waitFor(() => expect(screen.current.prices.data).toMatchObject([{ price: '2200.00' }]));
  // The variants are refreshed as well, and they keep both prices: the general one stays
  // `1990.00`.
  await waitFor(() =>
    expect(screen.current.variants.data).toMatchObject([
      { price: '1990.00', branchPrice: '2200.00' },
    ]),
  );
});

test('only who may read them asks for prices of branches, and only where there are several', async () => {
  const { state, switches } = shift.demo;
  const sizesOf = (name: string) => readNow(queryClient, variantsQuery(productId(name)));
  // Taking the calls also empties the record, so each check counts only what was asked since the
  // one before.
  const pricesAsked = () => shift.takeCalls().filter((call) => call.endsWith('branch-prices'));
  // Repeated often enough to refuse every reading in this test, so an absent call can't be
  // explained by a fault that ran out.
  switches.add({ path: '**/branch-prices', times: 99, answer: { status: 403 } });
  // The refusal doesn't fail the variants; they come with their general price.
  expect(await sizesOf('Espresso')).toMatchObject([{ price: '1990.00' }]);
  expect(pricesAsked()).toHaveLength(1);
  // After one refusal, the same person isn't asked for on another product either.
  await sizesOf('Cappuccino');
  expect(pricesAsked()).toEqual([]);

  // The refusal counts for one person only: after the handover the question is put again.
  await shift.handOver('duena@boldo.test');
  await sizesOf('Espresso');
  expect(pricesAsked()).toHaveLength(1);
  await shift.handOver('encargada@boldo.test');
  // Leaves a single branch, where a price of its own would differ from nothing. The cache is
  // emptied next, so the branches are read anew and not remembered as several.
  found(state.branches.get(BRANCHES.beach), 'the other branch').deletedAt = shift.demo.clock.iso();
  queryClient.clear();
  await sizesOf('Cappuccino');
  expect(pricesAsked()).toEqual([]);
});

test('a size whose own price can’t be read doesn’t cost the others theirs', async () => {
  const { state, switches } = shift.demo;
  for (const [size, price] of [
    ['Frutilla', '3700.00'],
    ['Piña', '3900.00'],
  ] as const) {
    const id = variantId('Jugo natural', size);
    const { tenantId } = found(state.variants.get(id), size);
    // The id of the variant serves as the id of its price too, which is enough because each size
    // gets just one.
    const own = { id, tenantId, variantId: id, locationId: BRANCHES.center, isAvailable: true };
    state.branchPrices.set(id, { ...own, price });
  }
  switches.add({
    path: `**/${variantId('Jugo natural', 'Frutilla')}/branch-prices`,
    answer: { status: 500 },
  });
  const sizes = await readNow(queryClient, variantsQuery(productId('Jugo natural')));
  // `Frutilla` falls back to its general `3200.00` because its own `3700.00` couldn't be read,
  // while `Piña` is sold at its own `3900.00`.
  const prices = variantsOnSale(sizes).map(({ name, price }) => [name, price]);
  expect(prices).toEqual(
    expect.arrayContaining([
      ['Frutilla', '3200.00'],
      ['Piña', '3900.00'],
    ]),
  );
});

test.each([
  [
    'the list of branches stumbles',
    { path: 'branches', answer: { status: 503 }, times: 9 },
    '2200.00',
  ],
  ['its own price stumbles', { path: '**/branch-prices', answer: { status: 503 } }, '1990.00'],
  ['its own price is slow', { path: '**/branch-prices', delayMs: 2500 }, '1990.00'],
])(
  'a size is sold though %s, and at its own price once that is known',
  async (_what, fault, first) => {
    const { state, switches } = shift.demo;
    const id = variantId('Espresso');
    const { tenantId } = found(state.variants.get(id), 'the size');
    const own = { id, tenantId, variantId: id, locationId: BRANCHES.center, isAvailable: true };
    state.branchPrices.set(id, { ...own, price: '2200.00' });
    const price = (sizes: ProductVariant[] | undefined) => variantsOnSale(sizes)[0]?.price;
    switches.add(fault);
    const shown: unknown[] = [];
    // Records the price at every render. The result of the hook shows just the latest one, and the
    // test needs to know which price came first.
    use(() => shown.push(price(useVariants(productId('Espresso')).data)));
    // The slow row takes 2500 ms to answer, longer than `waitFor` waits by default.
    await waitFor(() => expect(shown.at(-1)).toBe('2200.00'), { timeout: 4000 });
    // The renders before any data hold undefined and are skipped. When only the branches stumble,
    // the own price is there from the start; in the other two rows the size is sold at `1990.00`
    // until it is known.
    expect(shown.find(Boolean)).toBe(first);

    // What is known stays.
    switches.add({ path: '**/branch-prices', answer: { status: 503 } });
    // With an own price already known, a failed reading rejects instead of answering with the
    // general price, which would replace `2200.00` on the screen.
    await failing(() => readNow(queryClient, variantsQuery(productId('Espresso'))));
    expect(shown.at(-1)).toBe('2200.00');
  },
);

test('a change stays although an older answer arrives after it', async () => {
  const id = productId('Espresso');
  const screen = use(() => ({ product: useProduct(id), update: useUpdateProduct() }));
  await waitFor(() => expect(screen.current.product.data).toBeDefined());
  const { fetch } = globalThis;
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds back one answer only, that of the reading begun next. It is fetched before the change
  // and so still carries the old name; later calls go through as usual.
  const late = jest.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...call) => {
    const answer = await fetch(...call);
    await arrival;
    return answer;
  });
  const reading = screen.current.product.refetch();
  // Saves while the older answer is pending. The update cancels that reading before it writes its
  // own result to the cache; without this, the late answer would put the old name back.
  await act(() => screen.current.update.mutateAsync({ id, input: { name: 'Espresso doble' } }));
  arrive();
  await act(() => reading);
  expect(screen.current.product.data?.name).toBe('Espresso doble');
  late.mockRestore();
});

describe('the variants of a product', () => {
  const id = productId('Bebida en lata');
  const open = () =>
    use(() => ({
      variants: useVariants(id),
      product: useProduct(id),
      create: useCreateVariant(id),
      update: useUpdateVariant(id),
      remove: useDeleteVariant(id),
      reorder: useReorderVariants(id),
    }));
  type Screen = ReturnType<typeof open>;
  // One string compares names and order at once. It is undefined until the variants have loaded,
  // which the tests use to wait.
  const names = ({ current }: Screen) => current.variants.data?.map(({ name }) => name).join();
  // Picks the rows from the list on screen, since reordering takes whole variants. The cast holds
  // only for names that are there.
  const order = ({ current }: Screen, ...wanted: string[]) =>
    wanted.map((name) =>
      current.variants.data?.find((variant) => variant.name === name),
    ) as ProductVariant[];

  it('follow every change, and the price of the product with them', async () => {
    const screen = open();
    await waitFor(() => expect(names(screen)).toBe('Cola,Cola cero,Limón,Naranja'));
    const ginger = await act(() =>
      screen.current.create.mutateAsync({ name: 'Ginger', price: 990 }),
    );
    // The cheapest size sets the price of the product: `Ginger` at 990 pulls it down, and raising
    // it to 1500 brings it up again.
    await waitFor(() => expect(screen.current.product.data?.defaultPrice).toBe('990.00'));
    await act(() => screen.current.update.mutateAsync({ id: ginger.id, input: { price: '1500' } }));
    await waitFor(() => expect(screen.current.product.data?.defaultPrice).toBe('1500.00'));
    await deleteOverBadLine(() => screen.current.remove.mutateAsync(ginger.id));
    await waitFor(() => expect(names(screen)).toBe('Cola,Cola cero,Limón,Naranja'));
  });

  it('show a new order at once and write only what has moved', async () => {
    const screen = open();
    await waitFor(() => expect(names(screen)).toBeDefined());
    // Drops the readings made so far, so that the check at the end sees the calls of the
    // reordering.
    shift.takeCalls();
    // Swaps the two in the middle. `Cola` and `Naranja` keep their places, so just two rows have
    // to be written.
    const moved = order(screen, 'Cola', 'Limón', 'Cola cero', 'Naranja');
    shift.demo.switches.add({ method: 'PATCH', path: '**', times: 2, delayMs: 50 });
    shift.demo.switches.add({ method: 'PATCH', path: '**', answer: { status: 500 } });
    act(() => screen.current.reorder.mutate(moved));
    await waitFor(() => expect(names(screen)).toBe('Cola,Limón,Cola cero,Naranja'));
    await waitFor(() => expect(screen.current.reorder.isSuccess).toBe(true));
    const patch = (name: string) =>
      `PATCH products/${id}/variants/${variantId('Bebida en lata', name)}`;
    const writes = shift.takeCalls().filter((call) => call.startsWith('PATCH'));
    // Sorted on both sides because the order in which the two were sent doesn't matter.
    expect(writes.sort()).toEqual([patch('Limón'), patch('Cola cero')].sort());
  });

  it('show the order that the server holds when a part of the new one was refused', async () => {
    jest.spyOn(console, 'error').mockReturnValue();
    const screen = open();
    await waitFor(() => expect(names(screen)).toBeDefined());
    const path = `products/*/variants/${variantId('Bebida en lata', 'Naranja')}`;
    shift.demo.switches.add({ path, answer: { status: 409 } });
    const reversed = order(screen, 'Naranja', 'Limón', 'Cola cero', 'Cola');
    await failing(() => screen.current.reorder.mutateAsync(reversed));
    // Counted from 0, the wish was `Naranja` 0, `Limón` 1, `Cola cero` 2, `Cola` 3. `Naranja` was
    // refused and keeps its 3, so it shares the last place with `Cola` and shows after it, while
    // the other three have moved.
    await waitFor(() => expect(names(screen)).toBe('Limón,Cola cero,Cola,Naranja'));
  });

  it('end as the last of two quick moves left them, also when the server stumbles once', async () => {
    const screen = open();
    await waitFor(() => expect(names(screen)).toBeDefined());
    // Slows the first writes down, so the second move is made while those of the first are still
    // under way.
    shift.demo.switches.add({ method: 'PATCH', path: '**', times: 2, delayMs: 50 });
    const first = order(screen, 'Cola cero', 'Cola', 'Limón', 'Naranja');
    act(() => screen.current.reorder.mutate(first));
    await waitFor(() => expect(names(screen)).toBe('Cola cero,Cola,Limón,Naranja'));
    const second = order(screen, 'Cola cero', 'Limón', 'Cola', 'Naranja');
    await act(() => screen.current.reorder.mutateAsync(second));
    expect(names(screen)).toBe('Cola cero,Limón,Cola,Naranja');
    // The screen shows a new order before it is stored, so the state of the service is checked as
    // well.
    const stored = variantsOf('Bebida en lata').sort((a, b) => a.sortOrder - b.sortOrder);
    expect(stored.map(({ name }) => name).join()).toBe('Cola cero,Limón,Cola,Naranja');
  });
});

test('a choice of a combo takes its components along', async () => {
  const id = productId('Colación');
  const screen = use(() => ({
    items: useBundleItems(id),
    groups: useBundleItemGroups(id),
    addItem: useMutation(bundleItemWrites(id).create),
    addGroup: useMutation(bundleItemGroupWrites(id).create),
    removeGroup: useMutation(bundleItemGroupWrites(id).remove),
    reorder: useReorderBundleItems(id),
  }));
  const parts = () => screen.current.items.data?.map((item) => item.childProductName);
  await waitFor(() => expect(parts()).toHaveLength(5));
  const dessert = { name: 'Postre', minSelect: 0, maxSelect: 1 };
  const { id: groupId } = await act(() => screen.current.addGroup.mutateAsync(dessert));
  const cake = { childProductId: productId('Leche asada'), quantity: 1, optional: false, groupId };
  await act(() => screen.current.addItem.mutateAsync(cake));
  await waitFor(() => expect(parts()?.at(-1)).toBe('Leche asada'));
  // Copied before it is reversed, because `reverse` works in place and would change the array in
  // the cache.
  const last = screen.current.items.data?.slice().reverse() ?? [];
  await act(() => screen.current.reorder.mutateAsync(last));
  // Reads again to prove that the order was stored and isn't just what the screen had shown ahead.
  await act(() => screen.current.items.refetch());
  expect(parts()?.[0]).toBe('Leche asada');
  // Removing the choice also removes `Leche asada`, the component that was put into it: six become
  // five again.
  await deleteOverBadLine(() => screen.current.removeGroup.mutateAsync(groupId));
  await waitFor(() => expect(parts()).toHaveLength(5));
  await waitFor(() => expect(screen.current.groups.data).toHaveLength(2));
});

it('tells a long menu of one product by itself, whatever was changed of it', async () => {
  const { products } = shift.demo.state;
  const sample = found(products.get(productId('Cazuela de vacuno')), 'the stew');
  // Adds 1001 products, from `more 0` to `more 1000`, so the menu counts as long and isn't read
  // whole after a change.
  for (let count = 0; count <= 1000; count++) {
    products.set(`more ${count}`, { ...sample, id: `more ${count}`, name: `Vino ${count}` });
  }
  const onSale = use(() => useAllProducts({ isActive: true }));
  const stew = () => onSale.current.data?.items.find(({ id }) => id === sample.id);
  await waitFor(() => expect(stew()).toMatchObject({ defaultPrice: '8900.00' }));
  const price = use(() => useSaveFirstVariant(sample.id));
  const mark = use(useToggleProductAvailability);
  const change = use(useUpdateProduct);
  shift.takeCalls();

  await act(() => price.current.mutateAsync({ price: 9500 }));
  await waitFor(() => expect(stew()).toMatchObject({ defaultPrice: '9500.00' }));
  await act(() => mark.current.mutateAsync({ id: sample.id, available: false }));
  await waitFor(() => expect(stew()).toMatchObject({ isAvailableAtBranch: false }));
  await act(() => change.current.mutateAsync({ id: sample.id, input: { isActive: false } }));
  // The list holds active products only, so one that is taken off sale has to leave it, not just
  // change.
  await waitFor(() => expect(stew()).toBeUndefined());
  // None of the three writes may have read the list; the product was read by its own path.
  expect(shift.takeCalls()).not.toContain('GET products');

  // What could not be read again is still sold.
  const { length = 0 } = onSale.current.data?.items ?? [];
  const isFifth = ({ query }: { query: Record<string, string> }) => query.page === '5';
  // Fails one page in the middle, also when it is tried again. The reading goes on without it, and
  // the products of that page are taken over from the list known before, so the length stays the
  // same.
  shift.demo.switches.add({ path: 'products', when: isFifth, times: 2, answer: { status: 500 } });
  await act(() => onSale.current.refetch());
  expect(onSale.current.error).toBeNull();
  expect(onSale.current.data?.items).toHaveLength(length);

  const priceOfGone = use(() => useSaveFirstVariant('more 0'));
  // The position in this array is also the number in the id: the first write goes to `more 0`, the
  // second to `more 1`, the third to `more 2`.
  for (const [count, write] of [
    () => priceOfGone.current.mutateAsync({ price: 9500 }),
    () => mark.current.mutateAsync({ id: 'more 1', available: false }),
    () => change.current.mutateAsync({ id: 'more 2', input: { name: 'Chicha' } }),
  ].entries()) {
    const listed = () => onSale.current.data?.items.some(({ id }) => id === `more ${count}`);
    expect(listed()).toBe(true);
    // Deleted straight in the state, as if by a colleague, so the cache knows nothing of it. The
    // write then fails because the product is gone, and that failure is what makes the list be
    // read again.
    Object.assign(products.get(`more ${count}`) ?? {}, { deletedAt: shift.demo.clock.iso() });
    await failing(write);
    await waitFor(() => expect(listed()).toBe(false));
  }

  const remove = use(useDeleteProduct);
  // The list can't be read any more, so the deleted product can disappear only because the
  // deletion itself takes it out of the cache.
  shift.demo.switches.add({ path: 'products', answer: { status: 403 }, times: 99 });
  await act(() => remove.current.mutateAsync('more 3'));
  expect(onSale.current.data?.items.some(({ id }) => id === 'more 3')).toBe(false);
});

// Each row gives what the list knows, what the single reading tells, and what must show, which is
// the told one unless stated. Options that aren't mentioned are kept, but an explicit false
// removes them; a description that isn't mentioned counts as empty, so `Frío` must not survive.
test.each<[string, object, object, object?]>([
  [
    'options, though they are not told',
    { hasModifiers: true, imageUrl: null },
    { imageUrl: null },
    { hasModifiers: true, imageUrl: null },
  ],
  ['no options any more', { hasModifiers: true }, { hasModifiers: false }],
  ['no sizes any more', { productType: 'VARIANTED' }, { productType: 'SIMPLE' }],
  ['no description any more', { description: 'Frío' }, { description: null }],
  ['none, where the service leaves out what is empty', { description: 'Frío' }, { name: 'Jugo' }],
])('a product that is read by itself has %s', (_what, known, told, shown = told) => {
  const { queryKey } = allProductsQuery({ isActive: true });
  const whole = (fields: object) => ({ id: 'juice', ...fields }) as Product;
  // Put into the cache by hand: this test is about merging two answers and needs no request.
  queryClient.setQueryData(queryKey, { items: [whole(known)], total: 1, truncated: false });
  showProducts(queryClient, [whole(told)]);
  expect(queryClient.getQueryData(queryKey)?.items).toEqual([whole(shown)]);
});
