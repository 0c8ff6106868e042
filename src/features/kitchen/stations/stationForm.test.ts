/*
 * Checks the station form from its pure rules up to saving against the demo service. The tables
 * cover the alert minutes and the settings under which sales leave the kitchen too early. The
 * other tests open the real form hook on a seeded station, change the stored record or the answers
 * of the service behind its back, submit, and then read the demo state. They share one shift, one
 * list of toasts and one onDone mock, which are set up anew before each test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId } from '#demo/seed/catalog';
import { stationId } from '#demo/seed/stations';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { hasKitchenCompletionGap } from './completion-mode/kitchenCompletion';
import { fromScreen, validateAlertAfterMinutes } from './screenForm';
import { useScreenConfigForm } from './useScreenConfigForm';

// The checks run in this order: empty, digits only, then at least 1. So "2.5" fails for its point
// before its size matters, and "007" passes because it is read as the number 7.
test.each([
  ['', 'Ingresá cuántos minutos.'],
  ['2.5', 'Sólo números enteros.'],
  ['0', 'Tiene que ser 1 minuto o más.'],
  ['007', null],
])('the alert minutes "%s" are answered with %p', (text, message) => {
  expect(validateAlertAfterMinutes(text)).toBe(message);
});

// Only a usable number is taken from the stored settings. The text '15' is not converted, which is
// why it shows as 10 too.
test.each([[undefined], [0], [-3], ['15']])(
  'stored alert minutes of %p show as 10',
  (alertAfterMinutes) => {
    // Only the settings are given, as the minutes are worked out from nothing else; the cast
    // stands in for the remaining fields.
    const screen = { configJson: { alertAfterMinutes } } as unknown as KdsScreen;
    expect(fromScreen(screen).alertAfterMinutes).toBe('10');
  },
);

// AUTO_UNLESS_IN_KITCHEN is a gap only while the kitchen screens are off, whereas AUTO_ON_PAYMENT
// is one even with them on. Settings without a mode count as a gap, but settings that are missing
// altogether do not.
test.each([
  [undefined, false],
  [{ posOrderCompletionMode: 'MANUAL', kdsEnabled: false } as const, false],
  [{ posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN', kdsEnabled: true } as const, false],
  [{ posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN', kdsEnabled: false } as const, true],
  [{ posOrderCompletionMode: 'AUTO_ON_PAYMENT', kdsEnabled: true } as const, true],
  [{ kdsEnabled: true }, true],
])('with %j sales leave the kitchen too early: %p', (settings, isGap) => {
  expect(hasKitchenCompletionGap(settings)).toBe(isGap);
});

describe('a station', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  const toasts: AddToastOptions[] = [];
  // Stands for closing the sheet. It is called after a save went through, so the tests wait for it
  // before they read what is stored.
  const onDone = jest.fn();

  beforeEach(async () => {
    jest.clearAllMocks();
    jest.spyOn(console, 'error').mockReturnValue();
    toasts.length = 0;
    // push returns the new length, so the first toast gets the id "1", the second "2".
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
    shift = await startTestShift();
  });
  afterEach(() => shift.end());

  // Reads the demo record itself on each call, so it shows the state after a save and can also be
  // changed to play a colleague.
  const stored = (name: string) => shift.demo.state.kdsScreens.get(stationId(name));

  // Without a name no station matches, and the form opens for a new one.
  async function openForm(name?: string) {
    const { result: list } = renderHook(() => useKdsScreens(BRANCHES.center), {
      wrapper: shift.wrapper,
    });
    // The wait matters: with no list yet, a named station would be undefined too and the form
    // would open as a new one.
    await waitFor(() => expect(list.current.data).toBeDefined());
    // Found once, outside the hook's callback, so the form keeps this record as its starting point
    // while a test changes the stored one.
    const screen = list.current.data?.find((one) => one.name === name);
    const form = renderHook(() => useScreenConfigForm(screen, BRANCHES.center, onDone), {
      wrapper: shift.wrapper,
    });
    return form.result;
  }

  it('keeps what a colleague changed meanwhile, and settings that the app does not know', async () => {
    const form = await openForm('Barra');
    // The form was opened before this change, so it still holds the old type and knows nothing of
    // columns.
    Object.assign(stored('Barra') ?? {}, {
      type: 'CUSTOM',
      configJson: { alertAfterMinutes: 10, columns: 3 },
    });
    // Covers the reading of the fields as well: the name is trimmed and "007" is stored as 7.
    act(() => form.current.change({ name: ' Barra de la terraza ', alertAfterMinutes: '007' }));
    act(() => form.current.submit());
    await waitFor(() => expect(onDone).toHaveBeenCalled());
    expect(stored('Barra')).toMatchObject({
      name: 'Barra de la terraza',
      type: 'CUSTOM',
      configJson: { alertAfterMinutes: 7, columns: 3 },
    });
  });

  const BAR = ['Bebidas', 'Cafetería', 'Cervezas y copas'];
  // In the first case the user drops Bebidas and adds Acompañamientos, while the colleague drops
  // Cervezas y copas and adds Postres. Both removals and both additions count, with the
  // colleague's addition last. In the second the colleague empties the filter, which means all
  // categories; adding Postres to that would narrow the station to a single one, so it stays
  // empty.
  it.each([
    [
      'and does without those taken away',
      ['Bebidas', 'Cafetería', 'Postres'],
      ['Cafetería', 'Cervezas y copas', 'Acompañamientos'],
      ['Cafetería', 'Acompañamientos', 'Postres'],
    ],
    ['also where these are all', [], [...BAR, 'Postres'], []],
  ])('keeps the categories that a colleague gives it meanwhile, %s', async (_how, ...lists) => {
    // The three lists are what the colleague stores, what the user picks and what should be left,
    // turned from names into ids.
    const [given, chosen, left] = lists.map((names) => names.map((name) => categoryId(name)));
    const form = await openForm('Barra');
    // Makes sure that the form started from BAR, since the expected results follow from the
    // difference to it.
    expect(form.current.fields.filterCategoryIds).toEqual(BAR.map((name) => categoryId(name)));
    Object.assign(stored('Barra') ?? {}, { filterCategoryIds: given });
    act(() => form.current.change({ filterCategoryIds: chosen }));
    act(() => form.current.submit());
    await waitFor(() => expect(onDone).toHaveBeenCalled());
    expect(stored('Barra')?.filterCategoryIds).toEqual(left);
  });

  it('is saved whole before another branch takes over', async () => {
    const form = await openForm('Barra');
    // Keeps the save under way for 200 ms, so that the branch changes while it is still running.
    shift.demo.switches.add({ method: 'PATCH', path: 'kds-screens/*', delayMs: 200 });
    act(() => form.current.change({ isActive: false }));
    await act(async () => form.current.submit());
    // There is no waitFor after this: the save has to be complete by the time that changeBranch
    // resolves.
    await act(() => changeBranch(BRANCHES.beach));
    expect(stored('Barra')?.isActive).toBe(false);
    expect(toasts).toMatchObject([{ title: 'Pantalla actualizada' }]);
  });

  // These submits change no field. They reach the service because the form is set to save
  // unchanged records too.
  it('keeps hidden and deleted categories, and receives orders again once all of them are deleted', async () => {
    const { categories } = shift.demo.state;
    const [drinks, coffees] = [categoryId('Bebidas'), categoryId('Cafetería')];
    Object.assign(stored('Barra') ?? {}, { filterCategoryIds: [drinks, coffees] });
    // Bebidas is only hidden and still exists, so the filter has one living category and keeps
    // both ids.
    Object.assign(categories.get(drinks) ?? {}, { isActive: false });
    Object.assign(categories.get(coffees) ?? {}, { deletedAt: 'today' });
    const form = await openForm('Barra');
    act(() => form.current.submit());
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
    expect(stored('Barra')?.filterCategoryIds).toEqual([drinks, coffees]);

    // While nobody can tell which categories there are, the filter stays.
    Object.assign(categories.get(drinks) ?? {}, { deletedAt: 'today' });
    // Now both categories are deleted, but the list of them can't be read. An unreadable list must
    // not pass for an empty one, or the station would suddenly receive everything.
    shift.demo.switches.add({ path: 'categories', answer: { status: 500 } });
    act(() => form.current.submit());
    // The count has to rise with each submit; a plain toHaveBeenCalled would already hold from the
    // one before.
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2));
    expect(stored('Barra')?.filterCategoryIds).toEqual([drinks, coffees]);

    // The list can be read again, and none of the ids is left in it. An empty filter means all
    // products, so the station gets orders once more.
    act(() => form.current.submit());
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(3));
    expect(stored('Barra')?.filterCategoryIds).toEqual([]);
  });

  it('is made once, also when the answer is lost, and stays open to be corrected when refused', async () => {
    const form = await openForm();
    act(() => form.current.change({ name: 'Postres' }));
    // First the service refuses: the form has to report the failure and stay open.
    shift.demo.switches.add({ method: 'POST', path: 'kds-screens', answer: { status: 500 } });
    act(() => form.current.submit());
    await waitFor(() => expect(form.current.failure).not.toBeNull());
    expect(onDone).not.toHaveBeenCalled();

    // Here the station is made but the answer gets lost, so the form must end as saved without
    // making a second one.
    shift.demo.switches.add({ method: 'POST', path: 'kds-screens', lose: 'answer' });
    act(() => form.current.submit());
    await waitFor(() => expect(onDone).toHaveBeenCalled());
    const made = [...shift.demo.state.kdsScreens.values()].filter(({ name }) => name === 'Postres');
    // The array must match in length too, so this also proves that there is exactly one.
    expect(made).toMatchObject([{ locationId: BRANCHES.center, isActive: true }]);
  });
});
