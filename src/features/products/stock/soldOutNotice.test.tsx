/*
 * Checks when a stock write is followed by the notice that a product can no longer be sold. Each
 * case first changes the demo state of a test shift, then saves through the real hooks or the
 * button, and looks at two things: the notices caught by a toast adapter and the number of
 * requests for the availability path. The two are checked apart because a request may be sent and
 * still lead to no notice.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { productId, variantId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { useBackingItem } from '@/domain/stock/inventory/inventoryQueries';
import { useIngredients } from '@/domain/stock/recipes/editor/useIngredients';
import { useRecipeLineForm } from '@/domain/stock/recipes/editor/useRecipeLineForm';
import { PausedDeduction } from '@/domain/stock/recipes/PausedDeduction';
import { useRecipeLines } from '@/domain/stock/recipes/recipeQueries';
import { useVariantStock } from './useVariantStock';

expectFailures();

/**
 * Serves both to count the requests and to hold back or refuse their answer.
 */
const LEFT = 'product-recipes/availability';
const DISH = 'Lomo a lo pobre';
const DRINK = 'Cerveza artesanal';

let shift: Awaited<ReturnType<typeof startTestShift>>;
let notices: AddToastOptions[];

beforeEach(async () => {
  shift = await startTestShift();
  // The starting point is a branch that blocks sales when stock is insufficient; one quiet case
  // turns this off again.
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  notices = [];
  // push returns the new length, which becomes the id of the notice: '1' for the first, '2' for
  // the second.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
});
afterEach(() => shift.end());

/**
 * Changes the demo record in place. For an item without a record the change goes to a throwaway
 * object and nothing is reported.
 */
const setStock = (item: string, quantityOnHand: string) =>
  Object.assign(shift.demo.state.inventoryItems.get(itemId(item)) ?? {}, { quantityOnHand });

const setVariant = (name: string, changes: object) =>
  Object.assign(shift.demo.state.variants.get(variantId(name)) ?? {}, changes);

const setProduct = (name: string, changes: object) =>
  Object.assign(shift.demo.state.products.get(productId(name)) ?? {}, changes);

/**
 * Goes by the end of the title, so the product's name does not matter and other notices are left
 * out.
 */
const soldOut = () => notices.filter(({ title }) => title.endsWith('ya no se puede vender'));

/**
 * Waits until no query is being fetched. Who expects silence needs this first, since an empty list
 * right after the write would prove nothing.
 */
const settled = () => waitFor(() => expect(queryClient.isFetching()).toBe(0));

/** How often, since the write was sent. */
const asked = () => shift.takeCalls().filter((call) => call === `GET ${LEFT}`).length;

/** Adds an ingredient to the dish, or gives the one that it has another quantity. */
async function cookWith(item: string, quantity = '1') {
  const onDone = jest.fn();
  const { result, unmount } = renderHook(
    () => {
      const { data: lines = [] } = useRecipeLines(variantId(DISH));
      const { candidates, latestOf } = useIngredients(variantId(DISH), lines);
      // Undefined while the ingredient is not in the recipe; the form then gets no line to edit.
      const line = lines.find(({ inventoryItemId }) => inventoryItemId === itemId(item));
      const form = { variantId: variantId(DISH), candidates, onDone };
      return {
        isRead: lines.length > 0 && candidates.length > 0,
        form: useRecipeLineForm({ ...form, line: line && latestOf(line) }),
      };
    },
    { wrapper: shift.wrapper },
  );
  // The form is built from the lines and the candidates, so both must be there before an item is
  // chosen.
  await waitFor(() => expect(result.current.isRead).toBe(true));
  // Each step has an act of its own, so that the next one reaches the form as rendered after it,
  // not an older copy.
  act(() => result.current.form.chooseItem(itemId(item)));
  act(() => result.current.form.setQuantity(quantity));
  // Drops the calls made while reading, so that asked() starts counting at the write.
  shift.takeCalls();
  act(() => result.current.form.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  unmount();
}

/** The stock panel of a product's only variant. */
async function openStock(product: string) {
  const { result } = renderHook(
    () => {
      const { data: [variant] = [] } = useVariants(productId(product));
      const { data: backing } = useBackingItem(variantId(product));
      const { data: lines } = useRecipeLines(variantId(product));
      return { variant, backing, lines };
    },
    { wrapper: shift.wrapper },
  );
  // The expression is undefined until both the lines and the variant have been read.
  await waitFor(() => expect(result.current.lines && result.current.variant).toBeDefined());
  // A null backing passes, since toBeDefined refuses undefined alone. That matters for a product
  // whose units nobody counts yet.
  await waitFor(() => expect(result.current.backing).toBeDefined());
  const { variant, backing = null, lines = [] } = result.current;
  if (!variant) throw new Error(`${product} has no variant`);
  shift.takeCalls();
  // The hook keeps the values read above. A later change of the demo state does not reach them,
  // which is why the cases set stock and tracking before they open the panel.
  return renderHook(() => useVariantStock({ variant, backing, lines }), { wrapper: shift.wrapper })
    .result;
}

const activate = async () => {
  // Opened just for its variant, which carries trackInventory as the case has set it.
  const { variant } = (await openStock(DISH)).current;
  render(<PausedDeduction variant={variant} />, { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByText('Activar descuento de ingredientes'));
};

// In each row the save either makes a recipe need more than there is or makes sales count what
// they ignored before. One request and one notice must follow, and the notice must name what is
// lacking.
test.each<[change: string, lacked: string, save: () => Promise<unknown>]>([
  ['an ingredient without stock joins a recipe', 'Merkén', () => cookWith('Merkén')],
  ['a dish takes more than there is', 'Papa', () => cookWith('Papa', '9000')],
  [
    'the deduction is activated beside the recipe',
    'Papa',
    async () => {
      setStock('Papa', '0');
      setVariant(DISH, { trackInventory: false });
      await activate();
    },
  ],
  [
    'the deduction is activated in the stock panel',
    'Papa',
    async () => {
      setStock('Papa', '0');
      setVariant(DISH, { trackInventory: false });
      const stock = await openStock(DISH);
      act(() => stock.current.startTracking());
    },
  ],
  [
    'units are counted without a first stock',
    'Pan amasado',
    async () => {
      // No opening quantity is typed, so the units are counted from the start with nothing to
      // sell.
      const stock = await openStock('Pan amasado');
      act(() => stock.current.resale.save());
    },
  ],
  [
    'the cost of a paused product is saved',
    DRINK,
    async () => {
      // The drink has its item but is not tracked, so startCounting takes it as not counted
      // before. Even a new cost therefore leads to a look at what is left.
      setStock(DRINK, '0');
      setVariant(DRINK, { trackInventory: false });
      const stock = await openStock(DRINK);
      act(() => stock.current.resale.change({ unitCost: '900' }));
      act(() => stock.current.resale.save());
    },
  ],
])('people hear that nobody can sell it any more when %s', async (_change, lacked, save) => {
  setStock('Merkén', '0');
  await save();
  await waitFor(() => expect(soldOut()).toHaveLength(1));
  expect(soldOut()[0]?.description).toContain(lacked);
  expect(asked()).toBe(1);
});

// The number tells how far a case gets: with 0 no request is sent, with 1 it is sent but its
// answer, or its refusal, gives no notice.
test.each<[state: string, asked: number, prepare: () => unknown]>([
  ['another ingredient had run out before', 0, () => setStock('Papa', '0')],
  ['the deduction is paused', 1, () => setVariant(DISH, { trackInventory: false })],
  ['the dish is hidden', 1, () => setProduct(DISH, { isActive: false })],
  ['the branch sells on', 0, () => shift.setBranch({ inventoryBlockOnInsufficient: false })],
  [
    'the look is refused',
    1,
    () => shift.demo.switches.add({ path: LEFT, answer: { status: 403 }, times: 99 }),
  ],
])(
  'an ingredient without stock is saved without a word when %s',
  async (_state, times, prepare) => {
    setStock('Merkén', '0');
    prepare();
    await cookWith('Merkén');
    await settled();
    expect(soldOut()).toEqual([]);
    expect(asked()).toBe(times);
  },
);

test('nobody waits for the look, and who saves the cost of what had run out hears nothing', async () => {
  let answer = () => {};
  // The executor runs at once, so answer already resolves this promise when the switch below is
  // given it.
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  shift.demo.switches.add({ path: LEFT, until });
  setStock('Merkén', '0');
  await cookWith('Merkén');
  // cookWith has come back, so onDone ran while the availability request was still held.
  expect(soldOut()).toEqual([]);
  answer();
  await waitFor(() => expect(soldOut()).toHaveLength(1));

  // Unlike in the table above, tracking is left on. The variant counts as counted before, so
  // saving its cost sends no look although nothing is left.
  setStock(DRINK, '0');
  const stock = await openStock(DRINK);
  act(() => stock.current.resale.change({ unitCost: '900' }));
  act(() => stock.current.resale.save());
  await waitFor(() => expect(shift.takeCalls()).toContain('POST inventory-items/provision-resale'));
  await waitFor(() => expect(stock.current.isBusy).toBe(false));
  await settled();
  // Still the one notice, from the dish.
  expect(soldOut()).toHaveLength(1);
  expect(asked()).toBe(0);
});
