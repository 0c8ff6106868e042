/*
 * Runs the production hooks against a demo server and checks what happens when answers or requests
 * get lost, or when a browser sends a request twice. Switches on the demo decide which request
 * fails and how, and the tests then compare the demo's stock and the toasts shown. A fresh shift
 * is started for each test and ended after it, so bookings do not carry over.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { moveStock } from '#demo/flows/stockBook';
import { itemId } from '#demo/seed/inventory';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useManageProductionRecipe, useRunProductionForm } from './productionForms';
import { useRecipeDraft } from './useRecipeDraft';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Titles of the toasts in the order they appeared. Tests empty it midway to look just at what
 * comes after.
 */
const told: string[] = [];

beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  told.length = 0;
  // push returns the new length, so the toasts get the ids 1, 2 and so on.
  setToastAdapter({ add: ({ title = '' }) => String(told.push(title)) });
  shift = await startTestShift();
});
afterEach(() => shift.end());

const cakes = () =>
  Number(shift.demo.state.inventoryItems.get(itemId('Torta tres leches'))?.quantityOnHand);

/**
 * Renders the form for the first demo recipe and returns a function that submits a run of it.
 * Called again, that function uses the same mounted form, so what the form remembers of a lost run
 * is still there.
 */
function openForm() {
  const [{ id = '' } = {}] = [...shift.demo.state.productionRecipes.values()];
  const { result } = renderHook(() => useRunProductionForm(), { wrapper: shift.wrapper });
  return (multiplier: string) =>
    act(() => result.current.submit({ mode: 'recipe', recipeId: id, multiplier }));
}

/** The work is done, and then nothing can be asked any more. */
function loseTheLine(path = 'production/runs') {
  const { switches } = shift.demo;
  // Flipped by the first switch when the matching POST arrives. Until then the second switch lets
  // requests pass; from then on it loses them, so the form cannot ask whether its work was done.
  let isCut = false;
  switches.add({
    method: 'POST',
    path,
    lose: 'answer',
    when: () => {
      isCut = true;
      return true;
    },
  });
  switches.add({ path: '**', times: 99, lose: 'request', when: () => isCut });
}

test('a run that nobody heard of counts when it is tried again, and is not repeated', async () => {
  const run = openForm();
  const before = cakes();
  loseTheLine();
  // The server has booked the 12 cakes, but the form has no way to know and gives no run.
  expect(await run('1')).toBeUndefined();
  shift.demo.switches.clear();
  // With the line back, the same run is recognised as done. The movements are empty because their
  // answer was never received.
  expect(await run('1')).toEqual({ movements: [] });
  expect(cakes()).toBe(before + 12);
  // The lost run is settled by now, so the same input is a new run and books another 12.
  expect((await run('1'))?.movements).toHaveLength(4);
  expect(cakes()).toBe(before + 24);

  // A cake is sold while the next one gets lost on its way.
  const cake = found(shift.demo.state.inventoryItems.get(itemId('Torta tres leches')), 'the cake');
  // The sale changes the stock just as the request is lost. A form that took any change of stock
  // for its own run would be fooled by it.
  const when = () => {
    moveStock(shift.demo, cake, -1, { type: 'ORDER_DEDUCTION' });
    return true;
  };
  shift.demo.switches.add({ path: 'production/runs', lose: 'request', when });
  expect(await run('1')).toBeUndefined();
  // 24 from the two runs that arrived, less the cake that was sold.
  expect(cakes()).toBe(before + 23);
});

test('another run does not begin before people know of the one that went unheard', async () => {
  const run = openForm();
  const before = cakes();
  loseTheLine();
  await run('1');
  shift.demo.switches.clear();
  told.length = 0;
  // Half a batch differs from the lost run, so it is held back while the toast tells of the
  // earlier one. The second press below goes through and adds 6, from 12 to 18.
  expect(await run('0.5')).toBeUndefined();
  expect(told).toEqual(['Ya estaba hecho']);
  expect(cakes()).toBe(before + 12);
  await run('0.5');
  expect(cakes()).toBe(before + 18);
});

test('a run that a browser has sent twice is taken back whole at one press', async () => {
  const [recipe] = [...shift.demo.state.productionRecipes.values()];
  const stock = () =>
    recipe?.items.map(({ inventoryItemId }) =>
      Number(shift.demo.state.inventoryItems.get(inventoryItemId)?.quantityOnHand),
    ) ?? [];
  const say = jest.fn();
  // Replaces the adapter that collects titles, since this test also has to press the action in the
  // toast.
  setToastAdapter({ add: say });
  const run = openForm();
  const before = stock();
  await run('1');
  // The change that a single run makes to each ingredient, used below as the measure.
  const once = stock().map((now, at) => now - (before[at] ?? 0));
  const twice = repeatPosts(1);
  await run('1');
  twice.mockRestore();
  await waitFor(() => expect(say.mock.lastCall?.[0].title).toContain('dos veces'));
  say.mock.lastCall?.[0].action.onPress();
  await waitFor(() => expect(say.mock.lastCall?.[0].title).toBe('Se quitó el repetido'));
  // Three runs were booked and one was taken back, so two remain: cakes end 24 above the start,
  // not 36. The comparison is approximate because the amounts are floating-point numbers.
  expect(stock()).toEqual(before.map((amount, at) => expect.closeTo(amount + 2 * (once[at] ?? 0))));
});

/**
 * Returns a function that creates a bread recipe in which just the yield and the name vary, so
 * that a second attempt can differ from the first in one of them.
 */
function openNewRecipe() {
  const { result } = renderHook(() => useManageProductionRecipe(), { wrapper: shift.wrapper });
  return (loaves: string, name = 'Pan de la casa') => {
    const lines = [
      { inventoryItemId: itemId('Harina'), role: 'INPUT', quantity: '0.75' },
      { inventoryItemId: itemId('Pan frica'), role: 'OUTPUT', quantity: loaves },
    ] as const;
    return act(() => result.current.submit({ name, note: '', lines }));
  };
}

test('a recipe that a browser has sent twice is created, not refused for its own name', async () => {
  const create = openNewRecipe();
  // The recipe is created, but the form hears a refusal for a duplicate name, as it would if the
  // second of two identical requests answered.
  shift.demo.switches.add({
    method: 'POST',
    path: 'production/recipes',
    lose: 'answer',
    answer: { status: 409, body: { errorCode: 'PRODUCTION_RECIPE_NAME_DUPLICATE' } },
  });
  await create('10');
  expect(told).toEqual(['Receta de producción creada']);
});

// The columns are the loaves and the name of the second attempt, and the toasts expected from it.
// The same recipe counts as created, another yield under the same name is reported as already
// done, and another name creates a second recipe and mentions the first.
test.each([
  ['10', 'Pan de la casa', ['Receta de producción creada']],
  ['12', 'Pan de la casa', ['Ya estaba hecho']],
  ['12', 'Pan', ['«Pan de la casa» también quedó creada', 'Receta de producción creada']],
])(
  'a recipe for 10 loaves that went unheard, sent for %s as %s now',
  async (loaves, name, texts) => {
    const create = openNewRecipe();
    loseTheLine('production/recipes');
    expect(await create('10')).toBeUndefined();
    shift.demo.switches.clear();
    told.length = 0;
    await create(loaves, name);
    expect(told).toEqual(texts);
  },
);

test('a recipe that has lost an ingredient says which one', async () => {
  const { state } = shift.demo;
  const [recipe] = [...state.productionRecipes.values()];
  const lost = state.inventoryItems.get(recipe?.items[0]?.inventoryItemId ?? '');
  // Marks the item as deleted in the demo's own state, while the recipe keeps pointing to it.
  Object.assign(lost ?? {}, { deletedAt: new Date().toISOString() });
  const run = openForm();
  // Lets the reads started by the form finish first, so that the run is judged with nothing still
  // under way.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(await run('1')).toBeUndefined();
  expect(told).toEqual([`Falta "${lost?.name}" en el inventario`]);
});

test('a new recipe is asked for anew where the unit beside a quantity has changed', async () => {
  const { inventoryItems, productionRecipes } = shift.demo.state;
  const [flour, cake] = ['Harina', 'Torta tres leches'].map((name) => {
    const item = inventoryItems.get(itemId(name));
    if (!item) throw new Error(`There is no ${name}.`);
    return item;
  });
  if (!flour || !cake) return;
  const { result } = renderHook(() => useRecipeDraft(jest.fn()), { wrapper: shift.wrapper });
  act(() => result.current.setName('Torta grande'));
  for (const [item, role] of [
    [flour, 'INPUT'],
    [cake, 'OUTPUT'],
  ] as const) {
    act(() => result.current.pickFor(role));
    // The draft gets a copy. With the shared object, the change of unit below would reach the
    // draft too and there would be no difference to find.
    act(() => result.current.add({ ...item }));
    act(() => result.current.setQuantity(item.id, '2'));
  }
  // Changes the unit on the server's side after 2 was typed under the old one.
  flour.unit = 'g';
  act(() => result.current.submit());
  await waitFor(() => expect(result.current.error).toMatch(/^Harina ahora se lleva en g/));
  // The flour takes the new unit and loses its quantity, since 2 meant something else before. The
  // cake's unit is unchanged, so its 2 stays.
  expect(result.current.lines).toMatchObject([
    { item: { unit: 'g' }, quantity: '' },
    { item: { unit: cake.unit }, quantity: '2' },
  ]);
  // The refusal has to come before anything is created.
  const names = [...productionRecipes.values()].map(({ name }) => name);
  expect(names).not.toContain('Torta grande');
});
