/*
 * Opens edit forms against the demo backend of one shared shift, works them as people do and
 * compares the stored record with what should be in it. The forms come as data: an entry tells
 * where its record lies, what its fields are called, and their values before and after. `openForm`
 * reads the record through the API and draws the form, and `changeTogether` changes half of the
 * labelled fields there while the store changes the rest. Since the tests share one state, the
 * last one puts its record back, and some wait until no mutation is under way.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { expectFailures } from '#tests/expectFailures';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { useModifierAssignForm } from '@/features/modifiers/assignment/useModifierAssignForm';
import { EditProductPage } from '@/features/products/wizard/EditProductPage';
import { ReservationSettingsPage } from '@/features/reservations/settings/ReservationSettingsPage';
import { BUSINESS_FORMS } from './businessForms';
import { CATALOG_FORMS } from './catalogForms';
import { type Field, HIDDEN, ignore, type RecordForm } from './RecordForm';
import { ROOM_FORMS } from './roomForms';
import { STOCK_FORMS } from './stockForms';

// Jest lifts this call above the imports, so the factory asks for React itself instead of using an
// imported name.
jest.mock('expo-router', () => {
  const { useEffect } = jest.requireActual('react');
  // Gives back a function, so an effect that returns it as its cleanup has something to call.
  const addListener = () => () => undefined;
  return {
    router: { canGoBack: () => true, back: () => undefined },
    usePathname: () => '/',
    // The page counts as focused all the time, so this is a plain effect that runs again when its
    // callback changes.
    useFocusEffect: (effect: () => void) => useEffect(effect, [effect]),
    useNavigationContainerRef: () => ({ addListener }),
    useNavigation: () => ({ isFocused: () => true, addListener }),
  };
});

expectFailures();

/**
 * Set once in `beforeAll` and shared: what one test stores is still there for the next.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeAll(async () => {
  shift = await startTestShift();
  // Records may still point to things that are switched off. The kitchen station keeps this
  // category in its filter, and saving must not drop it.
  const { categories, products } = shift.demo.state;
  found(categories.get(HIDDEN.category), 'the category').isActive = false;
  found(products.get(HIDDEN.product), 'the product').isActive = false;
});
afterAll(() => shift.end());

/**
 * `getByRole` throws unless exactly one button has this name.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/** Which may lie behind a tab, or in a section that is folded up. */
function fieldNamed(label: string, parts: readonly string[] = []) {
  // The null stands for the form as it is: parts are pressed in their order, and only while the
  // field has not turned up.
  for (const part of [null, ...parts]) {
    if (part) press(part);
    const [field] = screen.queryAllByLabelText(label, { includeHiddenElements: true });
    if (field) return field;
  }
  // Throwing, instead of returning nothing, is what lets `waitFor` try again while the form still
  // loads.
  throw new Error(`The form has no field “${label}”.`);
}

/** As people write it, and as its field shows it but for the points between thousands. */
function textOf([, before, after, texts]: Field, when: 'before' | 'after') {
  // For fields that show something else than they store, such as a share of 0.1 shown as 10.
  if (texts) return texts[when === 'before' ? 0 : 1];
  const value = String(when === 'before' ? before : after);
  return /^\d+(\.\d+)?$/.test(value) ? String(Number(value)).replace('.', ',') : value;
}

/**
 * Used on both sides of a comparison, so a shown '10.000' equals '10000', and texts with points of
 * their own still match.
 */
const ungrouped = (text: string) => text.replace(/\./g, '');

/**
 * Zero and false are values, not gaps.
 */
const isEmpty = (value: unknown) => value === null || value === undefined || value === '';

async function openForm({ record, path, opens, form }: RecordForm) {
  // Otherwise the form might open with an answer cached by the form before it.
  queryClient.clear();
  const id = opens ?? (record(shift.demo.state) as { id?: string }).id;
  // The form gets the record as the API tells it, not the object in the store. Without a path it
  // gets nothing and has to read for itself.
  const read = path ? findRecord(await apiClient.get(path).json(), id) : undefined;
  return render(<PhoneFrame>{form(read as never)}</PhoneFrame>, shift);
}

/** One of two people writes every other field, and the other one has changed the rest by then. */
async function changeTogether(form: RecordForm, half: 0 | 1) {
  const { record, fields, parts } = form;
  // Looks the record up at each call, so it also sees one that a save has put in place of the old.
  const stored = () => record(shift.demo.state) as Record<string, unknown>;
  const all = Object.entries(fields);
  const written = all.filter(([, [label]]) => label !== null);
  // Places count among labelled fields only. Of a table, half 0 writes its code and seats, half 1
  // its area and whether it is active.
  const own = written.filter((_field, place) => place % 2 === half);
  // With a single labelled field, half 1 has nothing to write.
  if (own.length === 0) return;
  const valuesOf = (some: typeof all, when: 1 | 2) =>
    Object.fromEntries(some.map(([name, field]) => [name, field[when]]));

  // Also undoes what the other half has left.
  Object.assign(stored(), valuesOf(all, 1));
  // A copy, as the stored object itself is changed further down.
  const before = structuredClone(stored());
  // An empty field has to be listed with the form, even if it stays empty, or the test fails with
  // its name.
  const forgotten = Object.keys(before).filter(
    (name) => isEmpty(before[name]) && !(name in fields) && name !== 'deletedAt',
  );
  expect(forgotten).toEqual([]);

  const { unmount } = await openForm(form);
  const [[, [first = '']] = ['', ['']]] = written;
  await waitFor(() => fieldNamed(first ?? '', parts));
  for (const [, field] of written) {
    const shown = fieldNamed(field[0] ?? '', parts);
    // A switch has to start as true and end as false, because a press can only turn it over.
    if (typeof field[1] === 'boolean') expect(shown).toBeChecked();
    else expect(ungrouped(shown.props.value)).toBe(ungrouped(textOf(field, 'before')));
  }

  const others = all.filter((field) => !own.includes(field));
  // The form is already open and still holds the old values. If it sent them all, it would undo
  // these, and the comparison at the end would fail.
  Object.assign(stored(), valuesOf(others, 2));
  for (const [, field] of own) {
    const touched = fieldNamed(field[0] ?? '', parts);
    if (typeof field[1] === 'boolean') fireEvent.press(touched);
    else fireEvent.changeText(touched, textOf(field, 'after'));
  }
  // An empty list presses nothing: such a form saves at the touch of its field.
  for (const button of form.save ?? ['Guardar cambios']) press(button);
  // Fields that the entry does not list must come out as they were.
  const after = { ...before, ...valuesOf(all, 2) };
  await waitFor(() => expect(stored()).toEqual(after));
  // What the answer brings belongs to this form, and not to the next one.
  await waitFor(() => expect(queryClient.isMutating()).toBe(0));
  unmount();
}

/** Wherever an answer has it. */
function findRecord(answer: unknown, id: unknown): unknown {
  if (typeof answer !== 'object' || answer === null) return undefined;
  // Looks at the object itself before its parts, so lists, wrapped lists and single records all
  // work.
  if ('id' in answer && answer.id === id) return answer;
  return Object.values(answer)
    .map((part) => findRecord(part, id))
    .find(Boolean);
}

const QUESTION = '¿Descartar lo que escribiste?';

const FORMS = [...CATALOG_FORMS, ...STOCK_FORMS, ...ROOM_FORMS, ...BUSINESS_FORMS];

test('a product whose new price is refused stays open with it', async () => {
  const { switches, state } = shift.demo;
  const price = () => screen.getByLabelText('Precio').props.value;
  const mockBack = jest.spyOn(router, 'back');
  render(
    <PhoneFrame>
      <EditProductPage productId={productId('Ave palta')} section="pricing" />
    </PhoneFrame>,
    shift,
  );
  const field = await screen.findByLabelText('Precio');
  fireEvent.changeText(field, '7100');
  // The test counts on this refusal for the first save only, as the second has to get through.
  switches.add({ method: 'PATCH', path: 'products/*/variants/*', answer: { status: 409 } });
  press('Guardar cambios');
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Guardar cambios' })).toBeEnabled(),
  );
  expect([price(), mockBack.mock.calls]).toEqual(['7.100', []]);

  press('Guardar cambios');
  await waitFor(() => expect(mockBack).toHaveBeenCalledTimes(1));
  // Typed as 7100, shown as 7.100 and stored with two decimals.
  expect(state.variants.get(variantId('Ave palta'))?.price).toBe('7100.00');
});

test('what a form refuses by now is mended in it, and the rest is left to colleagues', async () => {
  const { received } = shift.demo.switches;
  const [stored] = shift.demo.state.modifierAssignments.values();
  const refused = { minSelect: 2, maxSelect: 3, allowMultiple: false, creditPoolId: 'sauces' };
  // A copy: the form starts from these values while the store keeps its own.
  const rule = { ...found(stored, 'a rule'), ...refused };
  const form = renderHook(() => useModifierAssignForm(rule.productId, rule, ignore), shift);
  // Two separate acts, so that `submit` is taken from the render that already knows the change.
  act(() => form.result.current.change({ allowMultiple: true, creditPoolId: null }));
  act(() => form.result.current.submit());
  // The limits are missing from the body because nobody touched them here.
  await waitFor(() =>
    expect(received.at(-1)?.body).toEqual({ allowMultiple: true, creditPoolId: null }),
  );
  await waitFor(() => expect(queryClient.isMutating()).toBe(0));
});

test('what was just saved on a page that stays open can be taken back there', async () => {
  const { state, switches } = shift.demo;
  const takesReservations = () => state.branches.get(BRANCHES.center)?.settings.reservationsEnabled;
  render(
    <PhoneFrame>
      <ReservationSettingsPage />
    </PhoneFrame>,
    shift,
  );
  await waitFor(() => fieldNamed('Recibir reservas en esta sucursal'));
  // Starts and ends switched on, which the part below relies on.
  for (const isOn of [false, true, false, true]) {
    fireEvent.press(fieldNamed('Recibir reservas en esta sucursal'));
    press('Guardar cambios');
    await screen.findByRole('button', { name: 'Sin cambios' });
    expect(takesReservations()).toBe(isOn);
  }

  // Also before the first save has its answer.
  let answer: () => void = ignore;
  // The promise hands out its own resolver, so the test decides when the held answer may come.
  const until = new Promise<void>((resolve) => (answer = resolve));
  switches.add({ method: 'PATCH', path: 'reservations/settings/availability', until });
  fireEvent.press(fieldNamed('Recibir reservas en esta sucursal'));
  press('Guardar cambios');
  await waitFor(() => expect(queryClient.isMutating()).toBe(1));
  // Switched on again while the save that switches it off still waits. Its answer must not take
  // this press away, so there is something to save again.
  fireEvent.press(fieldNamed('Recibir reservas en esta sucursal'));
  answer();
  await waitFor(() => expect(takesReservations()).toBe(false));
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Guardar cambios' })).toBeEnabled(),
  );
  press('Guardar cambios');
  await waitFor(() => expect(takesReservations()).toBe(true));
  await screen.findByRole('button', { name: 'Sin cambios' });
  screen.unmount();
});

// The last label takes the choice back. Without one, the same control is pressed twice.
test.each([
  ['a variant', 'Variante activa'],
  ['the surcharge of a payment method', 'Cobrar recargo al cliente'],
  ['what a supplier sells', 'Proveedor preferido'],
  ['a reservation', 'Más personas', 'Menos personas'],
])(
  'what was chosen in the form of %s is only lost if people say so',
  async (name, there, back = there) => {
    await openForm(
      found(
        FORMS.find((form) => form.name === name),
        name,
      ),
    );
    const choose = (label: string) => fireEvent.press(screen.getByLabelText(label));
    await screen.findByLabelText(there);
    choose(there);
    press('Cerrar');
    fireEvent.press(await screen.findByRole('button', { name: 'Seguir editando' }));
    await waitFor(() => expect(screen.queryByText(QUESTION) === null).toBe(true));
    // Back at what the form opened with, there is nothing to lose, and closing asks nothing.
    choose(back);
    press('Cerrar');
    expect(screen.queryByText(QUESTION) === null).toBe(true);
  },
);

test.each(FORMS.map((form) => [form.name, form] as const))(
  'the form of %s saves what was touched, and leaves the rest to colleagues',
  async (_name, form) => {
    const record = form.record(shift.demo.state);
    // Copied before the first half, which overwrites the record as soon as it starts.
    const sample = structuredClone(record);
    await changeTogether(form, 0);
    await changeTogether(form, 1);
    // Other forms need the sample restaurant as it was.
    Object.assign(record ?? {}, sample);
  },
);
