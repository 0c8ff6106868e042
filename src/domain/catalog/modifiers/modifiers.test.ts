/*
 * Runs the modifier hooks against a demo server and waits until the queries show what the
 * mutations wrote. Each test starts its own shift, and the hooks it renders share that shift's
 * wrapper, so a write in one rendering reaches the reads in another. Switches on the demo server
 * lose answers or refuse requests, to check that a write in doubt is neither doubled nor
 * forgotten. The last tests follow changes through to the offers of the terminal and compare the
 * till's price with the server's total.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { groupId, optionId, productId, variantId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { computeLinePrice } from '@/domain/orders/linePrice';
import { createOrderMutation } from '@/domain/orders/orderQueries';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { resolveEffectiveGroups } from '../modifier-selection/resolveEffectiveGroups';
import { useProductModifiers } from '../modifier-selection/useProductModifiers';
import { useAllProducts } from '../products/productQueries';
import {
  creditPoolWrites,
  useCreditPools,
  useDeletePoolVariantRule,
  usePoolVariantRules,
  useUpsertPoolVariantRule,
} from './creditPoolQueries';
import { useDeleteModeRule, useModeRulesForGroups, useUpsertModeRule } from './modeRuleQueries';
import {
  modifierGroupWrites,
  useCreateModifierGroup,
  useModifierGroup,
  useModifierGroups,
} from './modifierGroupQueries';
import {
  modifierOptionWrites,
  useCreateModifierOption,
  useModifierOptions,
  useReorderModifierOptions,
} from './modifierOptionQueries';
import {
  assignmentWrites,
  useProductModifierBundle,
  useProductModifierGroups,
  useReorderAssignments,
} from './productModifierQueries';
import { useDeleteVariantRule, useUpsertVariantRule, useVariantRules } from './variantRuleQueries';

/**
 * Set anew before each test, so helpers must read it when called and not keep a copy.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Returns the result holder, not its value. Read current again after each wait, since every render
 * replaces it.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

/**
 * An optional group with up to three choices, nothing free and no pool. Tests spread it and
 * override just the rule that they are about.
 */
const RULES = {
  minSelect: 0,
  maxSelect: 3,
  required: false,
  freeIncludedQuantity: 0,
  allowMultiple: true,
  ingredientMode: false,
  displayMode: 'AUTO',
  creditPoolId: null,
} as const;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

// Follows one new group through its whole life. The spaces around the search word must be trimmed
// for it to match.
test('a group and its options follow every change', async () => {
  const catalog = use(() => ({
    groups: useModifierGroups({ search: ' salsas ' }),
    create: useCreateModifierGroup(),
    update: useMutation(modifierGroupWrites.change),
    remove: useMutation(modifierGroupWrites.remove),
  }));
  const created = await act(() => catalog.current.create.mutateAsync({ name: 'Salsas frías' }));
  // The search already finds one seeded group, and the new name matches as well, which makes two.
  // Removing the new group at the end brings the list back to one.
  await waitFor(() => expect(catalog.current.groups.data).toHaveLength(2));

  // Rendered only now, because these hooks need the id of the created group.
  const editor = use(() => ({
    group: useModifierGroup(created.id),
    options: useModifierOptions(created.id),
    add: useCreateModifierOption(created.id),
    change: useMutation(modifierOptionWrites(created.id).change),
    reorder: useReorderModifierOptions(created.id),
    remove: useMutation(modifierOptionWrites(created.id).remove),
  }));
  const names = () => editor.current.options.data?.map(({ name }) => name).join();
  // Each creation is awaited before the next one starts, so the expected list is in the order of
  // creation.
  for (const name of ['Ajo', 'Pebre', 'Soya']) {
    await act(() => editor.current.add.mutateAsync({ name, priceDelta: '300' }));
  }
  await waitFor(() => expect(names()).toBe('Ajo,Pebre,Soya'));
  const [garlic, pebre, soy] = editor.current.options.data ?? [];
  if (!garlic || !pebre || !soy) throw new Error('An option is missing.');
  // The order becomes Soya, Ajo, Pebre. Removing Pebre leaves Soya, Ajo, and renaming Soya gives
  // the expected Ponzu, Ajo, so the final check covers all three writes at once.
  await act(() => editor.current.reorder.mutateAsync([soy, garlic, pebre]));
  await act(() => editor.current.remove.mutateAsync(pebre.id));
  await act(() => editor.current.change.mutateAsync({ id: soy.id, input: { name: 'Ponzu' } }));
  await waitFor(() => expect(names()).toBe('Ponzu,Ajo'));

  const renamed = { id: created.id, input: { name: 'Salsas asiáticas' } };
  await act(() => catalog.current.update.mutateAsync(renamed));
  // The rename was sent from the other rendering, so this shows that the single group is refreshed
  // along with the lists.
  await waitFor(() => expect(editor.current.group.data?.name).toBe('Salsas asiáticas'));
  await act(() => catalog.current.remove.mutateAsync(created.id));
  await waitFor(() => expect(catalog.current.groups.data).toHaveLength(1));
});

// Starts from the one group that the seeded product has, adds a second, puts both into a pool and
// takes everything apart again.
test('groups of a product share a pool until it is deleted', async () => {
  const id = productId('Barros Luco');
  const screen = use(() => ({
    assigned: useProductModifierGroups(id),
    pools: useCreditPools(id),
    preview: useProductModifiers(id, true),
    assign: useMutation(assignmentWrites(id).create),
    update: useMutation(assignmentWrites(id).change),
    unassign: useMutation(assignmentWrites(id).remove),
    reorder: useReorderAssignments(id),
    createPool: useMutation(creditPoolWrites(id).create),
    updatePool: useMutation(creditPoolWrites(id).change),
    deletePool: useMutation(creditPoolWrites(id).remove),
  }));
  const assigned = () => screen.current.assigned.data ?? [];
  await waitFor(() => expect(assigned()).toHaveLength(1));
  // The preview is complete only when its three reads have arrived, hence the check of isLoading
  // together with the name, the priority and the number of options.
  await waitFor(() =>
    expect(screen.current.preview).toMatchObject({
      isLoading: false,
      groups: [{ name: 'Agregados', ticketPriority: 1, options: { length: 5 } }],
    }),
  );

  const pool = await act(() =>
    screen.current.createPool.mutateAsync({ name: 'Dos gratis', credits: 2 }),
  );
  const rules = { ...RULES, creditPoolId: pool.id };
  const sauces = { ...rules, modifierGroupId: groupId('Salsas') };
  await act(() => screen.current.assign.mutateAsync(sauces));
  // The same group can't be assigned twice to a product. The refusal must reach the caller with
  // its code, and the list still ends at two.
  await act(() =>
    expect(screen.current.assign.mutateAsync(sauces)).rejects.toMatchObject({
      errorCode: 'PRODUCT_MODIFIER_GROUP_DUPLICATE',
    }),
  );
  await waitFor(() => expect(assigned()).toHaveLength(2));
  const [extras, second] = assigned();
  if (!extras || !second) throw new Error('A group is missing.');
  // Moves the group that was there before into the pool as well, so that both now share it.
  await act(() => screen.current.update.mutateAsync({ id: extras.id, input: rules }));
  const more = { id: pool.id, input: { name: 'Tres gratis', credits: 3 } };
  await act(() => screen.current.updatePool.mutateAsync(more));
  // Only the pool was changed, from 2 credits to 3. Both assignments must show 3 without being
  // written themselves, so their list has to be read again after a write to the pool.
  await waitFor(() => expect(assigned().map((one) => one.creditPoolCredits)).toEqual([3, 3]));
  // Takes whole assignments in the wanted order, not ids.
  await act(() => screen.current.reorder.mutateAsync([second, extras]));
  await waitFor(() => expect(assigned()[0]?.id).toBe(second.id));

  const forVariant = use(() => ({
    rules: usePoolVariantRules(pool.id),
    save: useUpsertPoolVariantRule(pool.id),
    remove: useDeletePoolVariantRule(pool.id),
  }));
  const productVariantId = variantId('Barros Luco');
  // Both saves lose their answer and must resolve all the same. The second replaces the first, so
  // one rule with 5 credits remains, not two with 4 and 5.
  for (const credits of [4, 5]) {
    shift.demo.switches.add({ method: 'POST', path: '**/variant-rules', lose: 'answer' });
    await act(() => forVariant.current.save.mutateAsync({ productVariantId, credits }));
  }
  await waitFor(() => expect(forVariant.current.rules.data).toMatchObject([{ credits: 5 }]));
  await act(() =>
    forVariant.current.remove.mutateAsync(forVariant.current.rules.data?.[0]?.id ?? ''),
  );
  await waitFor(() => expect(forVariant.current.rules.data).toEqual([]));

  // Deleting a pool keeps the assignments and only clears their pool, so two are still there for
  // the next check, and one after the unassignment.
  await act(() => screen.current.deletePool.mutateAsync(pool.id));
  await waitFor(() => expect(assigned().map((one) => one.creditPoolId)).toEqual([null, null]));
  await waitFor(() => expect(screen.current.pools.data).toEqual([]));
  await act(() => screen.current.unassign.mutateAsync(second.id));
  await waitFor(() => expect(assigned()).toHaveLength(1));
});

test('a pool is created once, whatever becomes of the answers', async () => {
  const id = productId('Barros Luco');
  const path = 'products/*/credit-pools';
  const screen = use(() => ({
    pools: useCreditPools(id),
    create: useMutation(creditPoolWrites(id).create),
  }));
  // An empty list at the start makes the final list proof of what this test created.
  await waitFor(() => expect(screen.current.pools.data).toEqual([]));
  const { switches } = shift.demo;
  // Turns a rejection into a plain word, so that each attempt can be compared by its outcome.
  const create = (name: string) =>
    act(() => screen.current.create.mutateAsync({ name, credits: 2 }).catch(() => 'unknown'));

  // Only the answer is lost while the list can still be read, so the caller gets the pool at the
  // first attempt.
  switches.add({ method: 'POST', path, lose: 'answer' });
  expect(await create('Salsas')).toMatchObject({ name: 'Salsas' });
  // The next switches count reads of this same list. A refresh still under way could use one of
  // them up.
  await waitFor(() => expect(screen.current.pools.isFetching).toBe(false));

  // Now the list can't be read either, for three requests. Two attempts end without knowing
  // whether the pool exists. The third returns it, and the list shows Quesos once although it was
  // asked for three times.
  switches.add({ method: 'POST', path, lose: 'answer' });
  switches.add({ method: 'GET', path, times: 3, answer: { status: 400 } });
  expect(await create('Quesos')).toBe('unknown');
  expect(await create('Quesos')).toBe('unknown');
  expect(await create('Quesos')).toMatchObject({ name: 'Quesos' });
  await waitFor(() =>
    expect(screen.current.pools.data?.map(({ name }) => name)).toEqual(['Salsas', 'Quesos']),
  );
});

/**
 * This hook and the next two return the same shape, so one table can test all three. The name
 * stays Ajo while the price varies, which makes a second attempt the same option with another
 * value.
 */
function useOptions() {
  const { data } = useModifierOptions(groupId('Salsas'));
  const { mutateAsync } = useCreateModifierOption(groupId('Salsas'));
  return { rows: data, add: (priceDelta: number) => mutateAsync({ name: 'Ajo', priceDelta }) };
}

function usePools() {
  const { data } = useCreditPools(productId('Barros Luco'));
  const { mutateAsync } = useMutation(creditPoolWrites(productId('Barros Luco')).create);
  return { rows: data, add: (credits: number) => mutateAsync({ name: 'Salsas', credits }) };
}

/**
 * An assignment has no name to be known by. Here the modifier group stays the same and maxSelect
 * varies.
 */
function useAssignments() {
  const { data } = useProductModifierGroups(productId('Barros Luco'));
  const { mutateAsync } = useMutation(assignmentWrites(productId('Barros Luco')).create);
  const sauces = { ...RULES, modifierGroupId: groupId('Salsas') };
  return { rows: data, add: (maxSelect: number) => mutateAsync({ ...sauces, maxSelect }) };
}

// Each row names the hook, the path whose requests are disturbed and the fields expected in the
// end. The option's price is sent as the number 7 and comes back as the text 7.00.
test.each<
  [string, () => { rows?: object[]; add: (value: number) => Promise<object> }, string, object]
>([
  ['an option', useOptions, 'modifier-groups/*/options', { priceDelta: '7.00' }],
  ['a pool', usePools, 'products/*/credit-pools', { credits: 7 }],
  ['an assignment', useAssignments, 'products/*/modifier-groups', { maxSelect: 7 }],
])('%s is created once, as it was typed last', async (_what, useRows, path, typedLast) => {
  const list = use(useRows);
  await waitFor(() => expect(list.current.rows).toBeDefined());
  // Seeded rows may exist already, so only those beyond this count belong to the test.
  const before = list.current.rows?.length ?? 0;
  // With the answer lost and the following read refused, the first attempt can't find out what
  // happened and has to reject.
  shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
  shift.demo.switches.add({ method: 'GET', path, answer: { status: 400 } });
  await act(() => expect(list.current.add(5)).rejects.toThrow());
  await act(() => list.current.add(7));
  // The first attempt sent 5, the second 7. Exactly one new row with 7 may remain: two rows would
  // mean a double creation, and a 5 would mean that the later input was lost.
  await waitFor(() => expect(list.current.rows?.slice(before)).toMatchObject([typedLast]));
});

test('an assignment has one rule per dining mode and per variant', async () => {
  const id = productId('Barros Luco');
  const assigned = use(() => useProductModifierGroups(id));
  await waitFor(() => expect(assigned.current.data).toHaveLength(1));
  const pmgId = assigned.current.data?.[0]?.id ?? '';
  // These hooks take the assignment's id, so they are rendered after it has loaded.
  const rules = use(() => ({
    modes: useModeRulesForGroups([pmgId]),
    variants: useVariantRules(pmgId),
    saveMode: useUpsertModeRule(pmgId),
    saveVariant: useUpsertVariantRule(pmgId),
    deleteMode: useDeleteModeRule(pmgId),
    deleteVariant: useDeleteVariantRule(pmgId),
  }));
  const numbers = { minSelect: null, freeIncludedQuantity: 0 };
  const productVariantId = variantId('Barros Luco');
  const modifierGroupIdOverride = groupId('Salsas');
  // Saves a maximum of 3 and then of 2 for the same mode and the same variant. Every save loses
  // its answer, and still one rule with 2 must be left in each list.
  for (const maxSelect of [3, 2]) {
    const rule = { ...numbers, maxSelect };
    for (const path of ['**/mode-rules', '**/variant-rules']) {
      shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
    }
    await act(() => rules.current.saveMode.mutateAsync({ ...rule, diningMode: 'DELIVERY' }));
    await act(() =>
      rules.current.saveVariant.mutateAsync({ ...rule, productVariantId, modifierGroupIdOverride }),
    );
  }
  // The null and the zero must both come back as they were sent, not be taken for one another.
  const saved = [{ ...numbers, maxSelect: 2 }];
  await waitFor(() => expect(rules.current.modes.get(pmgId)).toMatchObject(saved));
  await waitFor(() => expect(rules.current.variants.data).toMatchObject(saved));

  const modeRule = rules.current.modes.get(pmgId)?.[0]?.id ?? '';
  const variantRule = rules.current.variants.data?.[0]?.id ?? '';
  // A delete whose answer is lost must still resolve, and the lists must end up empty.
  shift.demo.switches.add({ method: 'DELETE', path: '**/*', lose: 'answer' });
  await act(() => rules.current.deleteMode.mutateAsync(modeRule));
  await act(() => rules.current.deleteVariant.mutateAsync(variantRule));
  await waitFor(() => expect(rules.current.modes.get(pmgId)).toEqual([]));
  await waitFor(() => expect(rules.current.variants.data).toEqual([]));
});

test('the terminal offers at once what is changed on its own device', async () => {
  // One product already has modifiers and the other has none, so the second can show the change
  // from false to true.
  const [dish, plain] = [productId('Barros Luco'), productId('Arroz graneado')];
  const offered = use(() => ({
    bundle: useProductModifierBundle(dish, true),
    products: useAllProducts({ isActive: true }),
    assign: useMutation(assignmentWrites(plain).create),
    change: useMutation(modifierOptionWrites(groupId('Agregados')).change),
  }));
  const option = () => offered.current.bundle.data?.groups[0]?.options[0];
  const hasModifiers = () =>
    offered.current.products.data?.items.find(({ id }) => id === plain)?.hasModifiers;
  // Both reads are awaited together, so neither write starts before there is something to refresh.
  // Any name will do for the option.
  await waitFor(() =>
    expect([option()?.name, hasModifiers()]).toEqual([expect.any(String), false]),
  );

  const input = { priceDelta: '1234.00' };
  // The option is written through its group, yet the check reads it from the product's bundle,
  // which is another cache entry.
  await act(() => offered.current.change.mutateAsync({ id: option()?.id ?? '', input }));
  await waitFor(() => expect(option()).toMatchObject(input));

  const sauces = { ...RULES, modifierGroupId: groupId('Salsas') };
  await act(() => offered.current.assign.mutateAsync(sauces));
  // The flag comes from the list of products, so an assignment must refresh that list too.
  await waitFor(() => expect(hasModifiers()).toBe(true));
});

// The same two sauces add 500 to the individual size when eaten in (3500 + 500 = 4000) and 1000
// when delivered (3500 + 1000 = 4500). They add nothing to the size for sharing in either mode.
// The four rows thus cover every pairing of variant and mode.
test.each<[form: string, price: string, mode: DiningMode, total: string]>([
  ['Individual', '3500.00', 'DINE_IN', '4000.00'],
  ['Para compartir', '5900.00', 'DINE_IN', '5900.00'],
  ['Individual', '3500.00', 'DELIVERY', '4500.00'],
  ['Para compartir', '5900.00', 'DELIVERY', '5900.00'],
])(
  'fries "%s" for %s with two sauces cost the same at the till and on the server',
  async (form, unitPrice, diningMode, total) => {
    const till = use(() => ({
      bundle: useProductModifierBundle(productId('Papas fritas'), true),
      sell: useMutation(createOrderMutation),
    }));
    await waitFor(() => expect(till.current.bundle.isSuccess).toBe(true));
    const chosenVariant = variantId('Papas fritas', form);
    // Variant and mode are applied on the device here, from the bundle alone.
    const [sauces] = resolveEffectiveGroups(till.current.bundle.data, chosenVariant, diningMode);
    if (!sauces) throw new Error('There are no sauces.');
    const chosen = [optionId('Salsas', 'Pebre'), optionId('Salsas', 'Ají verde')];
    const { groupId: sauceGroup, freeIncludedQuantity } = sauces;
    // Filtering keeps the order of the group's options, not the order in which they were chosen.
    const options = sauces.options
      .filter(({ id }) => chosen.includes(id))
      .map(({ priceDelta }) => ({ priceDelta, groupId: sauceGroup }));
    // The free quantity is keyed by group, so every option must carry the same group id for it to
    // count.
    const price = computeLinePrice(unitPrice, options, 1, { [sauceGroup]: freeIncludedQuantity });
    expect(price.toFixed(2)).toBe(total);

    // The order carries the unit price and the ids of the options, but neither their prices nor
    // the free quantity. The server has to work out the surcharge itself, which makes the equal
    // totals a real comparison.
    const dto: CreatePosOrderDto = {
      sessionId: SAMPLE_TILL,
      waiterId: memberId('caja@boldo.test'),
      channel: 'POS',
      diningMode,
      offlineId: 'sale-1',
      items: [
        {
          productId: productId('Papas fritas'),
          variantId: chosenVariant,
          quantity: 1,
          unitPrice,
          options: chosen.map((modifierOptionId) => ({ modifierOptionId })),
        },
      ],
    };
    const order = await act(() => till.current.sell.mutateAsync({ dto }));
    expect(order.total).toBe(total);
  },
);
