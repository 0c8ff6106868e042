/*
 * Drives the dialog in which a product gets its variant, extras, weight, price or combo parts, and
 * reads the outcome from the cart. Each test starts a shift on a demo service, changes the
 * service's data or adds faults, and then calls open, which loads the product and renders the
 * dialog. Changes come before open where the dialog should start with them, and the query cache is
 * cleared where it would hide them. To edit a line, seedOfLine turns the first line of the cart
 * into what the dialog takes.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import type { Fault } from '#demo/engine/switches';
import { BRANCHES } from '#demo/seed/businesses';
import { componentId, groupId, optionId, productId, variantId } from '#demo/seed/catalog';
import type { State } from '#demo/state';
import { PhoneFrame } from '#tests/PhoneFrame';
import { productNamed } from '#tests/productNamed';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { refuseInBetween } from '@/domain/sales/scanning/refusedScans';
import type { LineEditSeed } from '../types';
import { ConfigurationDialog } from './ConfigurationDialog';
import { selectionFromOptions } from './lineOptions';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();
/**
 * Shared by all tests here. One that replaces the adapter has to put this one back.
 */
const showToast = jest.fn();
setToastAdapter({ add: showToast });

let shift: Awaited<ReturnType<typeof startTestShift>>;
// The cart is a store of the module and would outlive a shift, so it is emptied for each test.
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  useActiveOrderStore.getState().clearOrder();
});
afterEach(() => shift.end());

const cart = () => useActiveOrderStore.getState().items;

/**
 * The product comes from the service, so it carries what the test has changed there. onClose is a
 * mock that leaves the dialog in place, so a test that opens another one first calls close.
 */
async function open(name: string, editing?: LineEditSeed) {
  const product = await apiClient.get(`products/${productId(name)}`).json<Product>();
  const onClose = jest.fn();
  const dialog = render(
    <PhoneFrame>
      <ConfigurationDialog product={product} editing={editing} onClose={onClose} />
    </PhoneFrame>,
    shift,
  );
  return { onClose, close: dialog.unmount };
}

/** The only line of the cart, as its dialog takes it. */
function seedOfLine(): LineEditSeed {
  // Reads the first line alone and fails on an empty cart. Its options are turned back into a
  // selection by group, and a missing note becomes an empty text.
  const [item] = cart();
  if (!item) throw new Error('The cart is empty.');
  return {
    ...item,
    notes: item.notes ?? '',
    selection: selectionFromOptions(item.options),
    bundleSelections: item.bundleComponentSelections,
  };
}

/**
 * Waits until the button is enabled, so each press also proves that the dialog allows it. Disabled
 * buttons have to be pressed by fireEvent directly.
 */
const press = async (name: string) =>
  fireEvent.press(await screen.findByRole('button', { name, disabled: false }));

it('waits for the variant, then chooses its defaults, and adds once however often it is pressed', async () => {
  // The sauce becomes a default of its group, to be chosen without a tap.
  const pebre = shift.demo.state.modifierOptions.get(optionId('Salsas', 'Pebre'));
  if (pebre) pebre.isDefault = true;
  const { onClose, close } = await open('Papas fritas');
  expect(await screen.findByText('Elegí una variante')).toBeVisible();
  fireEvent.press(screen.getByRole('radio', { name: /Para compartir/ }));
  // The default appears once the variant is known, not before.
  expect(screen.getByText('1 elegido')).toBeVisible();
  const add = screen.getByRole('button', { name: 'Agregar' });
  expect(add).toHaveTextContent('Agregar$5.900');
  // Pressed twice without waiting, as by an impatient finger. The dialog closes once and the cart
  // has one line with quantity 1.
  fireEvent.press(add);
  fireEvent.press(add);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(cart()).toMatchObject([
    { name: 'Papas fritas (Para compartir)', quantity: 1, options: [{ name: 'Pebre' }] },
  ]);
  close();

  // A line that was ordered without any stays so, until it becomes another variant.
  await open('Papas fritas', { ...seedOfLine(), selection: {} });
  expect(await screen.findByText('Opcional')).toBeVisible();
  // Taking the variant away and choosing another starts the options anew, so the default is back.
  await press('Quitar variante Para compartir');
  fireEvent.press(screen.getByRole('radio', { name: /Individual/ }));
  expect(screen.getByText('1 elegido')).toBeVisible();
});

it('offers the options of a product that was sold in sizes before', async () => {
  // The product is now simple although its variants still exist. The line has to come without a
  // variant, yet with its options.
  Object.assign(found(shift.demo.state.products.get(productId('Papas fritas')), 'the chips'), {
    productType: 'SIMPLE',
  });
  await open('Papas fritas');
  const [plus] = await screen.findAllByRole('button', { name: 'Agregar uno' });
  // The fallback is there for the type: findAllByRole fails by itself when nothing matches.
  fireEvent.press(plus ?? screen.root);
  await press('Agregar');
  expect(cart()).toMatchObject([{ variantId: null, options: [{ quantity: 1 }] }]);
});

// Two accounts with different roles have to see the same prices of the branch.
it.each(['caja@boldo.test', 'duena@boldo.test'])(
  '%s sells a variant at the price of the branch, and none that it leaves out',
  async (seller) => {
    await shift.handOver(seller);
    // Writes what the branch has of its own for a variant, stored under the variant's id. A price
    // of null sets none.
    const atCenter = (name: string, changes: { price: string | null; isAvailable: boolean }) => {
      const variant = found(shift.demo.state.variants.get(variantId('Papas fritas', name)), name);
      const { id, tenantId } = variant;
      const own = { id, tenantId, variantId: id, locationId: BRANCHES.center, ...changes };
      shift.demo.state.branchPrices.set(id, own);
    };
    atCenter('Individual', { price: '4100.00', isAvailable: true });
    atCenter('Para compartir', { price: null, isAvailable: false });
    await open('Papas fritas');
    // The button is enabled although nobody has chosen a size, because just one is left at this
    // branch.
    const add = await screen.findByRole('button', { name: 'Agregar', disabled: false });
    expect(screen.queryByText('Para compartir')).toBeNull();
    fireEvent.press(add);
    expect(cart()).toMatchObject([{ unitPrice: '4100.00' }]);
  },
);

it('says where to switch options on once a compulsory group has none', async () => {
  const { modifierAssignments, modifierOptions } = shift.demo.state;
  // Every group becomes compulsory while all options are off, so no choice of the cashier could
  // complete the dish.
  for (const offer of modifierAssignments.values()) offer.required = true;
  for (const option of modifierOptions.values()) option.isActive = false;
  await open('Barros Luco');
  expect(await screen.findByText(/^Ninguna opción está activa\./)).toBeVisible();
  expect(screen.getByText('Falta elegir: Agregados')).toBeVisible();
});

it('takes several extras where none can be had twice, and no more than allowed', async () => {
  // Each option can be had once, and two in all.
  for (const offer of shift.demo.state.modifierAssignments.values()) {
    if (offer.productId === productId('Barros Luco')) {
      Object.assign(offer, { allowMultiple: false, maxSelect: 2 });
    }
  }
  await open('Barros Luco');
  for (const name of [/^Palta/, /^Queso/]) {
    fireEvent.press(await screen.findByRole('button', { name }));
  }
  // Two are chosen, so the third is locked until one is given back.
  expect(screen.getByRole('button', { name: /^Tocino/ })).toBeDisabled();
  await press('Agregar');
  expect(cart()).toMatchObject([{ options: [{ name: 'Palta' }, { name: 'Queso' }] }]);
});

const typeInto = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

it('weighs what has sizes and extras, and keeps the weight when its line is edited', async () => {
  // Both sizes are sold by weight, so their prices are per kilo.
  for (const variant of shift.demo.state.variants.of(productId('Papas fritas'))) {
    Object.assign(variant, { sellBy: 'WEIGHT', measureUnit: 'kg' });
  }
  const { close } = await open('Papas fritas');
  // Beside a size that is sold by unit, it would look like the price of one.
  expect(await screen.findByText('$5.900 / kg')).toBeVisible();
  fireEvent.press(screen.getByRole('radio', { name: /Para compartir/ }));
  expect(screen.getByText('Ingresá la cantidad')).toBeVisible();
  // An extra alone is not enough: the button stays disabled until there is a weight.
  fireEvent.press(screen.getAllByRole('button', { name: 'Agregar uno' })[0] ?? screen.root);
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  // Typed with a decimal comma, as the till's language has it. 0,350 becomes 0.35 in the cart.
  typeInto('Cantidad (kg)', '0,350');
  await press('Agregar');
  close();
  // The unit price is that of the weighed portion: 5900 per kilo times 0.35 is 2065. The quantity
  // stays 1.
  const weighed = {
    name: 'Papas fritas (Para compartir)',
    quantity: 1,
    unitPrice: '2065.00',
    measureQuantity: 0.35,
    measureUnit: 'kg',
    options: [{ name: 'Pebre' }],
  };
  expect(cart()).toMatchObject([weighed]);

  await open('Papas fritas', seedOfLine());
  // The other size takes over the weight and the sauce, and just the price is new: 1225 for 0.35
  // kg is 3500 per kilo.
  fireEvent.press(await screen.findByRole('button', { name: 'Quitar variante Para compartir' }));
  fireEvent.press(screen.getByRole('radio', { name: /Individual/ }));
  await press('Guardar');
  expect(cart()).toMatchObject([
    { ...weighed, name: 'Papas fritas (Individual)', unitPrice: '1225.00' },
  ]);
});

it('takes a typed price with its extras once a manager agrees, and again for less', async () => {
  // With permissions enforced, the cashier can not set a price alone. It is switched off again at
  // the end, since the setting does not belong to the shift.
  setPermissionEnforcement(true);
  for (const variant of shift.demo.state.variants.of(productId('Barros Luco'))) {
    Object.assign(variant, { sellBy: 'OPEN', price: '0.00' });
  }
  // Types the manager's code digit by digit, in order, and confirms. The verb is the one on the
  // button, which differs between adding and saving.
  const approve = async (verb: string) => {
    await press(`Autorizar y ${verb}`);
    for (const digit of '2468') await press(digit);
    await press('Autorizar');
  };
  const { onClose, close } = await open('Barros Luco');
  fireEvent.press(
    (await screen.findAllByRole('button', { name: 'Agregar uno' }))[0] ?? screen.root,
  );
  typeInto('Monto (CLP)', '4500');
  await approve('agregar');
  // The approval takes a while, so the dialog closes some time after the last press.
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  const ordered = { unitPrice: '4500.00', isOpenPrice: true, options: [{ name: 'Palta' }] };
  expect(cart()).toMatchObject([ordered]);
  close();

  const edited = await open('Barros Luco', seedOfLine());
  // The price comes back with a separator for thousands, as people read it.
  expect(await screen.findByDisplayValue('4.500')).toBeVisible();
  // Less than what was agreed on still needs a new approval.
  typeInto('Monto (CLP)', '4000');
  await approve('guardar');
  await waitFor(() => expect(edited.onClose).toHaveBeenCalledTimes(1));
  expect(cart()).toMatchObject([{ ...ordered, unitPrice: '4000.00' }]);
  setPermissionEnforcement(false);
});

it('shows how much room the comment has left', async () => {
  await open('Pan amasado');
  // The text has 15 characters with its spaces, which is what the counter shows of 120.
  fireEvent.changeText(await screen.findByLabelText('Comentario (opcional)'), 'Alergia al maní');
  expect(screen.getByText('15/120')).toBeVisible();
});

it('sells nothing that has no price yet', async () => {
  // Its price is that of its variant, so without one there is none.
  shift.demo.state.variants.delete(variantId('Pan amasado'));
  await open('Pan amasado');
  expect(await screen.findByText('Sin precio configurado')).toBeVisible();
  // Pressed directly, as the helper would wait for an enabled button. Nothing may reach the cart.
  fireEvent.press(screen.getByRole('button', { name: 'Agregar' }));
  expect(cart()).toEqual([]);
});

it('leaves a line as it is while its options or variants fail to load', async () => {
  const { close } = await open('Papas fritas');
  fireEvent.press(await screen.findByRole('radio', { name: /Para compartir/ }));
  fireEvent.press(screen.getAllByRole('button', { name: 'Agregar uno' })[0] ?? screen.root);
  // Without its heading the list would move under the finger that taps plus again.
  expect(screen.getByText('Modificadores')).toBeVisible();
  await press('Agregar');
  close();
  // Kept to compare with, after each of the two failed loads.
  const ordered = cart();

  for (const path of ['products/*/modifier-bundle', 'products/*/variants']) {
    // A cached answer would hide the failure, so the dialog has to ask again.
    queryClient.clear();
    // The fault is given no number of times, and the retry below gets through.
    shift.demo.switches.add({ path, answer: { status: 404 } });
    const dialog = await open('Papas fritas', seedOfLine());
    expect(await screen.findByText('No se cargaron todas las opciones')).toBeVisible();
    expect(screen.getByRole('button', { name: 'Guardar' })).toBeDisabled();
    await press('Reintentar');
    await press('Guardar');
    // Saving after the retry changes nothing, neither the variant nor the extra.
    expect(cart()).toEqual(ordered);
    dialog.close();
  }
});

// Each row names a dish, the part that does not load, how it fails, what the dialog says, and
// whether the dish can still be sold. Without its variants the price is unknown. When the service
// keeps silent about the options, one of them could be compulsory, and nobody is there to check.
it.each<[string, string, Partial<Fault>, note: RegExp, isSold: boolean]>([
  ['Cappuccino', 'variants', { answer: { status: 404 } }, /no se sabe a qué precio/, false],
  ['Barros Luco', 'modifier-bundle', { lose: 'silence' }, /puede ser obligatoria/, false],
  // The service is there to refuse the order at once.
  ['Barros Luco', 'modifier-bundle', { answer: { status: 404 } }, /Podés agregarlo sin/, true],
])(
  'says within seconds what %s can not be sold without: %s, %j',
  async (name, part, fault, note, isSold) => {
    // The fault is set for nine requests, so that the dialog's own retries do not get past it.
    shift.demo.switches.add({ path: `products/*/${part}`, times: 9, ...fault });
    await open(name);
    expect(await screen.findByText(note)).toBeVisible();
    // Counts the enabled buttons, so that a disabled one counts the same as none.
    expect(screen.queryAllByRole('button', { name: 'Agregar', disabled: false })).toHaveLength(
      isSold ? 1 : 0,
    );

    shift.demo.switches.clear();
    await press('Reintentar');
    // The query gives null once the note is gone. The comparison turns that into a plain boolean,
    // so a failure does not print the whole element.
    await waitFor(() => expect(screen.queryByText(note) === null).toBe(true));
  },
);

it('asks to take out what another dining mode does not allow, and forgets what is sold no more', async () => {
  const pebre = optionId('Salsas', 'Pebre');
  // Nobody has to unfold them.
  for (const offer of shift.demo.state.modifierAssignments.values()) {
    offer.displayMode = 'ALWAYS_VISIBLE';
  }
  // Set before the dialog opens, because the limits of a group depend on the dining mode.
  useActiveOrderStore.getState().setDiningMode('DELIVERY');
  await open('Papas fritas', {
    localId: 'line',
    variantId: variantId('Papas fritas', 'Individual'),
    selection: {
      [groupId('Salsas')]: [
        { optionId: 'gone', qty: 1 },
        { optionId: pebre, qty: 3 },
      ],
    },
    notes: '',
    quantity: 1,
  });
  // The option that no longer exists is dropped and not counted: of 1 and 3 the dialog shows 3.
  expect(await screen.findByText('3 elegidos')).toBeVisible();
  expect(screen.getByText('Sobran opciones: Salsas')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Guardar' })).toBeDisabled();
  // One less is enough. Three are too many for a delivery, and with two the line can be saved.
  const [minus] = screen.getAllByRole('button', { name: 'Quitar uno', disabled: false });
  fireEvent.press(minus ?? screen.root);
  expect(screen.getByRole('button', { name: 'Guardar' })).toBeEnabled();
});

it('leaves out what was deleted of a combo, says what it always brought, and offers what is only hidden', async () => {
  const { products } = shift.demo.state;
  // One of these is a dish to choose and the other comes with every combo. The first just
  // disappears from the choice, while the second has to be named as missing.
  for (const name of ['Pollo arvejado', 'Ensalada chilena']) {
    Object.assign(products.get(productId(name)) ?? {}, { deletedAt: '2026-08-14' });
  }
  // Hidden from sale by itself, but still part of the combo. As the one dish left, it is chosen at
  // the start.
  Object.assign(products.get(productId('Charquicán')) ?? {}, { isActive: false });
  await open('Colación');
  expect(await screen.findByRole('checkbox', { name: 'Charquicán', checked: true })).toBeVisible();
  expect(screen.queryByText('Pollo arvejado')).toBeNull();
  expect(screen.getByText('Va sin Ensalada chilena')).toBeVisible();
});

it('names a compulsory choice of which nothing is left, and hides one that never had any', async () => {
  const { bundleItemGroups, products } = shift.demo.state;
  const [dish] = [...bundleItemGroups.values()].filter(({ name }) => name === 'Plato');
  // A copy of the group under a new id, to which no item belongs. The text below names the main
  // dish alone, so this one must not appear in it.
  if (dish) bundleItemGroups.set('empty', { ...dish, id: 'empty', name: 'Postre' });
  for (const name of ['Pollo arvejado', 'Charquicán']) {
    Object.assign(products.get(productId(name)) ?? {}, { deletedAt: '2026-08-14' });
  }
  await open('Colación');
  expect(await screen.findByText('Va sin Plato')).toBeVisible();
});

it('offers what the office has put into a combo since the till read its products, and asks for its age', async () => {
  const { bundleItems, products } = shift.demo.state;
  const dishes = [productId('Pollo arvejado'), productId('Charquicán')];
  // Whoever hides one makes the till read the hidden ones, too.
  for (const filters of [{ isActive: true }, {}]) {
    // Both lists are cached before the combo changes, so neither knows the new dish and the dialog
    // has to get it in another way.
    await queryClient.fetchQuery(allProductsQuery(filters));
  }
  const [old] = dishes.map((id) => products.get(id));
  // Copied before the old dishes are deleted below, or the new one would count as deleted, too.
  if (old) products.set('new', { ...old, id: 'new', name: 'Pernil al vino', ageRestriction: 18 });
  // Both old dishes now point to the new one, which is why it is found more than once on the
  // screen.
  for (const item of bundleItems.values()) {
    if (dishes.includes(item.childProductId ?? '')) Object.assign(item, { childProductId: 'new' });
  }
  for (const id of dishes) Object.assign(products.get(id) ?? {}, { deletedAt: '2026-08-14' });
  await open('Colación');
  await screen.findAllByRole('checkbox', { name: 'Pernil al vino' });
  expect(screen.queryByText(/^Va sin/)).toBeNull();
  // The age limit belongs to the part, not to the combo, and the dialog learned of it just now.
  await press('Agregar');
  expect(screen.getByText('¿El cliente es mayor de 18 años?')).toBeOnTheScreen();
});

it('asks for the age that the parts of a combo call for, and not twice for one line', async () => {
  const { products } = shift.demo.state;
  // The combo itself has no age limit, but one of its drinks does.
  Object.assign(products.get(productId('Agua mineral')) ?? {}, { ageRestriction: 18 });
  const choose = async (name: string) =>
    fireEvent.press(await screen.findByRole('checkbox', { name }));
  const question = '¿El cliente es mayor de 18 años?';
  // Waits until the question is gone, so that the next step does not find the old one.
  const answer = async (name: string) => {
    expect(screen.getByText(question)).toBeOnTheScreen();
    await press(name);
    await waitFor(() => expect(screen.queryByText(question) === null).toBe(true));
  };

  const first = await open('Colación');
  await choose('Agua mineral');
  await press('Agregar');
  await answer('Cancelar');
  // A refusal leaves the cart empty and the dialog open, and the cashier can try again.
  expect([cart(), first.onClose.mock.calls]).toEqual([[], []]);
  await press('Agregar');
  await answer('Sí, verificado');
  expect(first.onClose).toHaveBeenCalledTimes(1);
  expect(cart()).toHaveLength(1);
  first.close();

  // The line already has the water, for which the age was confirmed. Going to the can and back
  // within one dialog asks nothing.
  const second = await open('Colación', seedOfLine());
  await choose('Bebida en lata');
  await choose('Agua mineral');
  await press('Guardar');
  expect(second.onClose).toHaveBeenCalledTimes(1);
  second.close();

  // Here the line is saved with the can, so its confirmation goes with the water. When the water
  // returns in the next dialog, the question does, too.
  const third = await open('Colación', seedOfLine());
  await choose('Bebida en lata');
  await press('Guardar');
  third.close();
  await open('Colación', seedOfLine());
  await choose('Agua mineral');
  await press('Guardar');
  await answer('Sí, verificado');
});

it('keeps naming the second bottle, which was scanned while the first one was in its dialog', async () => {
  // The adapter says that its notice is still on the screen, which lets the later title replace
  // the earlier one.
  setToastAdapter({ add: showToast, isShown: () => true });
  const bottle = 'Bebida retornable 1,25 L';
  const expectNotice = (title: string) =>
    expect(showToast).toHaveBeenLastCalledWith(expect.objectContaining({ title }));
  await open(bottle);
  // The code is scanned while the dialog is open, so the bottle is refused and the notice names
  // it.
  act(() => void refuseInBetween('7801234500017'));
  await waitFor(() => expectNotice(`No se agregó ${bottle}`));
  await press('Agregar');
  // The first bottle leaves the cart without being paid by way of this dialog. The notice about
  // the second has to survive that, under another title.
  act(() => useActiveOrderStore.getState().clearOrder());
  expectNotice(`Quedó sin cobrar ${bottle}`);
  setToastAdapter({ add: showToast });
});

it('tells whoever chooses more of a combo than it brings what stands in the way', async () => {
  // The combo brings exactly two main dishes, and it has two to offer until the third is added
  // below.
  for (const group of shift.demo.state.bundleItemGroups.values()) {
    if (group.name === 'Plato') Object.assign(group, { minSelect: 2, maxSelect: 2 });
  }
  const items = [...shift.demo.state.bundleItems.values()];
  const second = found(
    items.find(({ childProductId }) => childProductId === productId('Charquicán')),
    'the second dish',
  );
  const third = { ...second, id: 'third', childProductId: productId('Cazuela de vacuno') };
  // Placed at the end, so the first two are the ones chosen at the start.
  shift.demo.state.bundleItems.set(third.id, { ...third, sortOrder: 99 });
  await open('Colación');
  const choose = async (name: string) =>
    fireEvent.press(await screen.findByRole('checkbox', { name }));
  // Both places are taken, so the tap changes nothing, and the toast names the dishes of which one
  // has to go.
  await choose('Cazuela de vacuno');
  expect(showToast).toHaveBeenLastCalledWith(
    expect.objectContaining({
      title: 'Plato: ya hay 2 elegidos',
      description: 'Quitá uno para cambiarlo: Pollo arvejado, Charquicán',
    }),
  );
  // From here on no toast may appear, since room is made before the third dish is chosen.
  showToast.mockClear();
  await choose('Charquicán');
  await choose('Cazuela de vacuno');
  await press('Agregar');
  expect(cart()).toMatchObject([
    { bundleSummary: expect.stringContaining('Plato: Pollo arvejado, Cazuela de vacuno') },
  ]);
  expect(showToast).not.toHaveBeenCalled();
});

it('names what is sold out of a combo, and leaves it to the guest', async () => {
  // Sold out at this branch, which is less than deleted: the names stay on the screen.
  for (const name of ['Pollo arvejado', 'Ensalada chilena']) {
    shift.demo.state.products.get(productId(name))?.soldOutAt.push(BRANCHES.center);
  }
  // Nobody has switched off the drink itself, but each of its sizes.
  for (const size of shift.demo.state.variants.of(productId('Agua mineral'))) size.isActive = false;
  await open('Colación');
  // The part that comes with the combo is named before those to choose from.
  const soldOut = 'Agotado: Ensalada chilena, Pollo arvejado, Agua mineral';
  expect(await screen.findByText(soldOut)).toBeVisible();
  expect(screen.queryByText(/^Va sin/)).toBeNull();
  expect(screen.getByRole('checkbox', { name: 'Charquicán', checked: true })).toBeVisible();
  // Without the setting that blocks sales lacking stock, the combo can still be sold.
  await press('Agregar');
  expect(cart()).toHaveLength(1);
});

/** What the stock still allows of some dishes. */
function leave(remaining: number, ...names: string[]) {
  // One row of stock for each dish, all with the same amount left. The answer is set for many
  // requests, since the dialog and the cart may ask again.
  const body = names.map((name) => ({ variantId: name, productId: productId(name), remaining }));
  const answer = { status: 200, body };
  shift.demo.switches.add({ path: 'product-recipes/availability', times: 99, answer });
}

it('gives the last of a dish to one combo only', async () => {
  // This makes a lack of stock stop the sale. Without it, the dialog would merely mention it.
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  leave(1, 'Pollo arvejado');
  const { close } = await open('Colación');
  expect(
    await screen.findByRole('checkbox', { name: 'Pollo arvejado', checked: true }),
  ).toBeVisible();
  // Two combos would need two dishes where one is left. Back at one, the button works again.
  await press('Agregar uno');
  expect(await screen.findByText('No queda tanto: Pollo arvejado')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  await press('Quitar uno');
  await press('Agregar');
  close();

  // The service still says one, but the cart already holds a combo with it, so nothing is left for
  // this dialog.
  const second = await open('Colación');
  expect(await screen.findByText('Agotado: Pollo arvejado')).toBeVisible();
  expect(screen.getByRole('checkbox', { name: 'Pollo arvejado', checked: false })).toBeVisible();
  second.close();

  // The first one keeps it.
  await open('Colación', seedOfLine());
  expect(
    await screen.findByRole('checkbox', { name: 'Pollo arvejado', checked: true }),
  ).toBeVisible();
  expect(screen.queryByText(/^Agotado/)).toBeNull();
  await press('Guardar');
});

it('counts each size with what the cart has of it, and moves none after somebody has chosen', async () => {
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  const can = 'Bebida en lata';
  // Replaces the stock while a dialog may be open. The old answer is removed first, and the cached
  // one is marked as out of date so that the dialog asks again. A size that is not named has
  // nothing left.
  const leaveCans = (left: Record<string, number>) => {
    shift.demo.switches.clear();
    const body = ['Cola', 'Cola cero', 'Limón', 'Naranja'].map((name) => ({
      variantId: variantId(can, name),
      productId: productId(can),
      remaining: left[name] ?? 0,
      limitingItemId: name,
    }));
    const answer = { status: 200, body };
    shift.demo.switches.add({ path: 'product-recipes/availability', times: 99, answer });
    return queryClient.invalidateQueries({ queryKey: availabilityKeys.all });
  };
  // With one Cola in the cart, of which there was one, none is left. The dialog starts with Limón,
  // which has two.
  await leaveCans({ Cola: 1, Limón: 2 });
  const cola = productNamed(`${can} (Cola)`, { id: productId(can) });
  const line = productLine(cola, { unitPrice: '1990.00' });
  useActiveOrderStore.getState().addItem({ ...line, variantId: variantId(can, 'Cola') });

  const { close } = await open('Colación');
  expect(await screen.findByText('Limón')).toBeVisible();
  // Two taps make three combos, one more than there are cans of Limón.
  await press('Agregar uno');
  await press('Agregar uno');
  expect(await screen.findByText(`No queda tanto: ${can} (Limón)`)).toBeVisible();
  await press('Quitar uno');
  await press('Quitar uno');
  // Now a Cola would be free and no Limón is. The choice stays where it is and the button is
  // disabled, because a guest may have asked for that size.
  await act(() => leaveCans({ Cola: 2 }));
  expect(await screen.findByText(`Agotado: ${can} (Limón)`)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  // One of each: the Cola belongs to the line in the cart, and the Limón goes to this combo.
  await act(() => leaveCans({ Cola: 1, Limón: 1 }));
  await press('Agregar');
  expect(cart()).toMatchObject([
    {},
    {
      bundleParts: expect.arrayContaining([
        expect.objectContaining({ variantNameSnapshot: 'Limón' }),
      ]),
    },
  ]);
  close();

  // Each has its last one.
  await open('Colación');
  // Both cans are in the cart by now, and the other sizes had none. The drink as a whole is sold
  // out, so the choice starts with the water.
  expect(await screen.findByText(`Agotado: ${can}`)).toBeVisible();
  expect(screen.getByRole('checkbox', { name: 'Agua mineral', checked: true })).toBeVisible();
});

/** In place of this, the combo comes with chips, of which only the dearer size is left. */
function leaveLargeChips(component: string) {
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  const { state, switches } = shift.demo;
  const part = found(state.bundleItems.get(componentId('Colación', component)), 'the component');
  Object.assign(part, { childProductId: productId('Papas fritas') });
  // The position serves as the amount: Individual has 0 left and Para compartir has 1.
  const body = ['Individual', 'Para compartir'].map((name, remaining) => ({
    variantId: variantId('Papas fritas', name),
    productId: productId('Papas fritas'),
    remaining,
    limitingItemId: name,
  }));
  const answer = { status: 200, body };
  switches.add({ path: 'product-recipes/availability', times: 99, answer });
}

it('gives no dearer size unasked once the usual one is sold out', async () => {
  // This part comes with every combo, so there is no other dish to turn to.
  leaveLargeChips('Ensalada chilena');
  await open('Colación');
  expect(await screen.findByText('Agotado: Papas fritas (Individual)')).toBeVisible();
  // The dialog does not move to the larger size by itself. It waits for somebody to decide.
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  // The button bears the name of the size that is chosen now, and opens the list of the others.
  await press('Individual');
  fireEvent.press(await screen.findByText('Para compartir'));
  await press('Agregar');
  expect(cart()).toMatchObject([
    { bundleSummary: expect.stringContaining('Papas fritas: Para compartir') },
  ]);
});

it('starts a choice with what there is rather than with a dearer size', async () => {
  // This part is one of several drinks. The choice starts with another drink that is there, and
  // the larger chips stay an offer.
  leaveLargeChips('Bebida en lata');
  await open('Colación');
  const water = { name: 'Agua mineral', checked: true };
  expect(await screen.findByRole('checkbox', water)).toBeVisible();
  await press('Agregar');
  expect(cart()).toHaveLength(1);
});

it('starts a combo with what there is, and sells none that lacks stock', async () => {
  shift.setBranch({ inventoryBlockOnInsufficient: true });
  // None left of the dishes named.
  const without = (...names: string[]) => leave(0, ...names);
  without('Pollo arvejado');
  const { close } = await open('Colación');
  const soldOut = await screen.findByText('Agotado: Pollo arvejado');
  expect(soldOut).toBeVisible();
  // The dish that is sold out does not change the price of the combo.
  expect(screen.getByText(/^El combo cuesta lo mismo\./)).toBeVisible();
  expect(screen.getByRole('checkbox', { name: 'Charquicán', checked: true })).toBeVisible();
  // The guest insists.
  fireEvent.press(screen.getByRole('checkbox', { name: 'Pollo arvejado' }));
  expect(screen.getAllByText('Agotado: Pollo arvejado')).toHaveLength(2);
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  // Choosing the other dish again is enough to sell the combo.
  fireEvent.press(screen.getByRole('checkbox', { name: 'Charquicán' }));
  await press('Agregar');
  expect(cart()).toMatchObject([{ bundleSummary: expect.stringContaining('Charquicán') }]);
  close();

  // The answer of the first part is still cached and still set, so both have to go before the new
  // one counts.
  queryClient.clear();
  shift.demo.switches.clear();
  // With both main dishes gone there is nothing to start with, and the combo lacks a compulsory
  // part.
  without('Pollo arvejado', 'Charquicán');
  await open('Colación');
  expect(await screen.findByText(/^Falta stock: /)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
});

// A size can be gone from the service's data or still be there and switched off. The dialog has to
// treat both the same.
it.each([
  ['deleted', (state: State, id: string) => state.variants.delete(id)],
  [
    'switched off',
    (state: State, id: string) => Object.assign(state.variants.get(id) ?? {}, { isActive: false }),
  ],
])('asks again for the size of what a combo brings once that was %s', async (_how, change) => {
  const { state } = shift.demo;
  const drink = found(state.bundleItems.get(componentId('Colación', 'Agua mineral')), 'the drink');
  // Without a group, the drink is a part that every combo brings. The new product comes in several
  // sizes.
  Object.assign(drink, { childProductId: productId('Cappuccino'), groupId: null });
  const { close } = await open('Colación');
  await screen.findByText('Cappuccino');
  await press('Agregar');
  close();
  // The summary names the size and serves below to show that nothing else has changed.
  const ordered = cart()[0]?.bundleSummary ?? '';

  expect(ordered).toContain('Cappuccino: Chico');

  change(state, variantId('Cappuccino', 'Chico'));
  // The old size would still be offered from the cache.
  queryClient.clear();
  await open('Colación', seedOfLine());
  // The smaller size was ordered, and no other takes its place unasked. Saving is blocked until
  // somebody chooses.
  expect(await screen.findByText('Elegí una variante: Cappuccino')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Guardar' })).toBeDisabled();
  await press('Elegí variante');
  fireEvent.press(await screen.findByText('Grande'));
  await press('Guardar');
  // The size changes both in the text and in the parts, and the rest of the summary stays as
  // ordered.
  expect(cart()[0]).toMatchObject({
    bundleSummary: ordered.replace('Chico', 'Grande'),
    bundleParts: expect.arrayContaining([
      expect.objectContaining({ variantNameSnapshot: 'Grande' }),
    ]),
  });
});

it('opens a combo as it was ordered, unless it has changed since', async () => {
  const { state } = shift.demo;
  // What stands alone may be left out, and no group has to be chosen from. A combo without any of
  // its parts is therefore valid.
  for (const part of state.bundleItems.values()) part.optional = !part.groupId;
  for (const group of state.bundleItemGroups.values()) group.minSelect = 0;
  const { close } = await open('Colación');
  // These are chosen at the start, so each tap takes one out.
  for (const name of ['Ensalada chilena', 'Pollo arvejado', 'Bebida en lata']) {
    fireEvent.press(await screen.findByRole('checkbox', { name }));
  }
  await press('Agregar');
  close();
  const ordered = cart();
  // Just the part that stands alone is named as left out. The choices that were not made leave no
  // trace, and the price stays that of the whole combo.
  expect(ordered).toMatchObject([
    {
      name: 'Colación',
      variantId: variantId('Colación'),
      unitPrice: '9900.00',
      bundleSummary: 'sin Ensalada chilena',
    },
  ]);

  // Saved without a change, the line stays equal to what it was. The dialog must not choose its
  // usual parts again.
  const second = await open('Colación', seedOfLine());
  await press('Guardar');
  expect(cart()).toEqual(ordered);
  second.close();

  // The line refers to a part that the combo no longer has.
  const third = await open('Colación', {
    ...seedOfLine(),
    bundleSelections: [{ bundleItemId: 'gone' }],
  });
  await screen.findByText('Arma tu combo');
  // The dialog gives up at once and says why. The line in the cart stays as it was ordered.
  expect(third.onClose).toHaveBeenCalledTimes(1);
  expect(showToast).toHaveBeenCalledWith(expect.objectContaining({ title: 'Este combo cambió' }));
  expect(cart()).toEqual(ordered);
});
