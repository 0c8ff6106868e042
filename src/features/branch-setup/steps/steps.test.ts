/*
 * Runs the hooks of the set-up steps against a demo backend and checks what ends up in its state.
 * Most tests first change that state directly, as a starting point or as a colleague's edit, then
 * open a step, act on it as its form would, and save. The last two tables check the validators on
 * their own, without a hook.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { createElement } from 'react';
import { found } from '#demo/engine/refusal';
import { BRANCHES, defaultSettings, undecidedSettings } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { useOpeningHoursEditorState } from '@/domain/branches/opening-hours/useOpeningHoursEditorState';
import { localFields, validateLocalStep } from './localStep';
import { ServiceStep } from './ServiceStep';
import { validateTaxPercentage } from './taxStep';
import { useBranchSetupIdentityStep } from './useBranchSetupIdentityStep';
import { useBranchSetupLocalStep } from './useBranchSetupLocalStep';
import { useBranchSetupOnlineStep } from './useBranchSetupOnlineStep';
import { useBranchSetupServiceStep } from './useBranchSetupServiceStep';

/**
 * Replaced before each test. The helpers below read it when they are called, so they work only
 * inside a test.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Waits until the step is hydrated, because before that the form holds fallbacks. The result is
 * live: read its current again after each act, or you get the form of an earlier render.
 */
const open = async <Step extends { hydrated: boolean }>(useStep: (branchId: string) => Step) => {
  const { result } = renderHook(() => useStep(BRANCHES.center), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.hydrated).toBe(true));
  return result;
};

/**
 * Gives the demo's own record, so assigning to it changes the backend. An open form learns of it
 * only when it reads the branch again.
 */
const center = () => found(shift.demo.state.branches.get(BRANCHES.center), 'the branch');

test('what a colleague changes meanwhile stays as it is', async () => {
  const service = await open(useBranchSetupServiceStep);
  const local = await open(useBranchSetupLocalStep);
  // Changed behind two forms that are already open. A save that sent the whole form as it was
  // loaded would put the old values back.
  center().settings.relayPrintWhenNoPrinter = false;
  center().phone = '+56 2 2999 9999';
  act(() => service.current.setField({ allowPickupOrders: false }));
  // A blank is trimmed to nothing, so the address has to end up as null.
  act(() => local.current.setField('address', ' '));
  await act(async () => expect(await service.current.save()).toBe(true));
  await act(async () => expect(await local.current.save()).toBe(true));
  expect(center()).toMatchObject({
    address: null,
    phone: '+56 2 2999 9999',
    settings: { allowPickupOrders: false, relayPrintWhenNoPrinter: false },
  });
  // Once saved, the form shows the colleague's value too, though it was never touched here.
  expect(service.current.form.relayPrintWhenNoPrinter).toBe(false);

  const online = await open(useBranchSetupOnlineStep);
  const hours = await open(useOpeningHoursEditorState);
  const credit = paymentMethodId('Crédito');
  const [method] = [...shift.demo.state.branchPaymentMethods.values()].filter(
    (one) => one.locationId === BRANCHES.center && one.posPaymentMethodId === credit,
  );
  // The colleague switches delivery off and the form only takeaway. Both must be off in the end,
  // though the form was opened while the record still had its old delivery flag.
  found(method, 'the method').availableForDelivery = false;
  const sun = [{ open: '10:00', close: '14:00' }];
  // Nothing is edited in the hours, so saving them must keep this Sunday. A day without windows is
  // written as an empty list, as Tuesday shows.
  center().openingHoursJson = { weekly: { sun } };
  act(() => online.current.setChannel(credit, 'takeaway', false));
  await act(async () => expect(await online.current.save()).toBe(true));
  await act(async () => expect(await hours.current.handleSave()).toBe(true));
  expect(method).toMatchObject({ availableForTakeaway: false, availableForDelivery: false });
  expect(center().openingHoursJson).toMatchObject({ weekly: { sun, tue: [] } });
});

test('what a new branch has not decided stays open, and shows what is in force', async () => {
  // The undecided settings are spread last, so that they win over the defaults.
  center().settings = { ...defaultSettings, ...undecidedSettings };
  const service = await open(useBranchSetupServiceStep);
  const ticket = await open(useBranchSetupIdentityStep);
  expect(service.current.form).toMatchObject({
    autoprintReceiptOnPayment: true,
    requiresReviewBeforeFulfillment: false,
  });
  // Both are saved without a change, so only what a step proposes may be written: the way of
  // selling and the ticket's header.
  for (const step of [service, ticket]) {
    await act(async () => expect(await step.current.save()).toBe(true));
  }
  // Compares the whole settings, where toMatchObject would let pass a switch that a save had
  // decided along the way.
  expect(center().settings).toEqual({
    ...defaultSettings,
    ...undecidedSettings,
    posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN',
    ticketHeaderText: 'Boldo Centro',
  });
});

// The last value of each case is whether the kitchen screens are on after the tap, in the form as
// well as in what is saved.
test.each([
  ['sets a new shop up without screens of a kitchen', 'Cobro y listo', undecidedSettings, false],
  ['leaves a kitchen at work its screens', 'Cobro y listo', { kdsEnabled: true }, true],
  [
    'gives none to a kitchen that works with paper',
    'Paso por cocina',
    { kdsEnabled: false },
    false,
  ],
])('a tap on how a branch sells %s', async (_, choice, settings, kdsEnabled) => {
  Object.assign(center().settings, settings);
  // Only the undecided case is made a branch whose set-up isn't complete.
  if (settings === undecidedSettings) center().setupCompletedAt = null;
  const service = await open(useBranchSetupServiceStep);
  // Lets running queries finish first, so that no late answer changes the form after the tap.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  // The hook runs in a render of its own, so its changes don't reach this element. It has to be
  // built again and rendered anew after the press.
  const step = () => createElement(ServiceStep, { step: service.current });
  const { rerender } = render(step());
  fireEvent.press(screen.getByRole('radio', { name: new RegExp(`^${choice}`) }));
  rerender(step());
  const screens = { name: /^Pantallas de cocina/, checked: kdsEnabled };
  expect(screen.getByRole('switch', screens)).toBeVisible();
  await act(async () => expect(await service.current.save()).toBe(true));
  const posOrderCompletionMode =
    choice === 'Cobro y listo' ? 'AUTO_ON_PAYMENT' : 'AUTO_UNLESS_IN_KITCHEN';
  expect(center().settings).toMatchObject({ posOrderCompletionMode, kdsEnabled });
});

// The first case has screens on in a shop where servedAs would switch them off, the last has them
// off where it would switch them on. Tapping the stored mode must change neither.
test.each([
  ['AUTO_ON_PAYMENT', 'AUTO_UNLESS_IN_KITCHEN', true],
  ['AUTO_UNLESS_IN_KITCHEN', 'AUTO_ON_PAYMENT', true],
  ['AUTO_UNLESS_IN_KITCHEN', 'AUTO_ON_PAYMENT', false],
] as const)(
  'at work with an unfinished set-up, %s is chosen again, also after %s, and the screens stay as they were: %s',
  async (posOrderCompletionMode, other, kdsEnabled) => {
    center().setupCompletedAt = null;
    Object.assign(center().settings, { posOrderCompletionMode, kdsEnabled });
    const service = await open(useBranchSetupServiceStep);
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    // Taps the stored mode, goes to the other and comes back. The screens are checked only on the
    // stored mode, as the other may show them differently.
    for (const mode of [posOrderCompletionMode, other, posOrderCompletionMode]) {
      act(() => service.current.chooseCompletion(mode));
      if (mode !== other) expect(service.current.form).toMatchObject({ kdsEnabled });
    }
  },
);

test('a tap on how a new branch sells already leaves it the screens that somebody has switched on by hand', async () => {
  Object.assign(center(), { setupCompletedAt: null, settings: { ...undecidedSettings } });
  const service = await open(useBranchSetupServiceStep);
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  // It is shown as chosen before anybody has decided.
  act(() => service.current.chooseCompletion('AUTO_UNLESS_IN_KITCHEN'));
  expect(service.current.form).toMatchObject({ kdsEnabled: true });
  // This mode alone would leave the screens off. They are then switched on by hand, and a second
  // tap on the same mode must not undo that.
  act(() => service.current.chooseCompletion('AUTO_ON_PAYMENT'));
  act(() => service.current.setField({ kdsEnabled: true }));
  act(() => service.current.chooseCompletion('AUTO_ON_PAYMENT'));
  expect(service.current.form).toMatchObject({ kdsEnabled: true });
});

test('hours being edited outlive other changes of the branch, and exceptions are kept', async () => {
  const exceptions = [{ date: '2026-12-25', windows: [] }];
  center().openingHoursJson = { weekly: {}, exceptions };
  const hours = await open(useOpeningHoursEditorState);
  // A window added to an empty Friday starts out as 09:00 to 18:00, which is what the save is
  // expected to write below.
  act(() => hours.current.addWindow('fri'));
  Object.assign(center(), { name: 'Boldo Norte', timeZone: 'America/Lima' });
  await act(() => queryClient.invalidateQueries());
  // The new time zone shows that the fresh branch has reached the hook. Only then does it mean
  // something that Friday still has its window.
  await waitFor(() => expect(hours.current.timeZone).toBe('America/Lima'));
  expect(hours.current.weekly.fri).toHaveLength(1);
  await act(async () => expect(await hours.current.handleSave()).toBe(true));
  const fri = [{ open: '09:00', close: '18:00' }];
  expect(center().openingHoursJson).toMatchObject({ weekly: { fri }, exceptions });
  expect(center().timeZone).toBe('America/Lima');

  // After the save there is no edit left to protect, so the hook follows the branch again and
  // Friday empties.
  center().openingHoursJson = { weekly: {} };
  await act(() => queryClient.invalidateQueries());
  await waitFor(() => expect(hours.current.weekly.fri).toEqual([]));
});

test('a transfer needs a number to send its proof to, and only what differs is written', async () => {
  const online = await open(useBranchSetupOnlineStep);
  const transfer = () => online.current.rows.find(({ name }) => name === 'Transferencia');
  // A number of blanks counts as none.
  act(() => online.current.setWhatsapp(' '));
  expect(transfer()?.blockedReason).toBeTruthy();
  act(() => online.current.setWhatsapp('+56911112222'));
  expect(transfer()?.blockedReason).toBeUndefined();
  act(() => online.current.setChannel(paymentMethodId('Transferencia'), 'delivery', true));
  // The result is dropped on purpose: it takes out the calls made so far, so that the list below
  // holds those of the save.
  shift.takeCalls();
  await act(async () => expect(await online.current.save()).toBe(true));
  // Reads are left out, since only the writes and their order matter here: first the number, then
  // the one method that differs.
  const writes = shift.takeCalls().filter((call) => !call.startsWith('GET'));
  expect(writes).toEqual([
    `PATCH branches/${BRANCHES.center}/online-config`,
    expect.stringContaining(`PATCH locations/${BRANCHES.center}/payment-methods/`),
  ]);
  expect(center().settings.customerWhatsappNumber).toBe('+56911112222');
});

test('a method that customers can not use is no way to pay, and says why', async () => {
  const { branchPaymentMethods, paymentMethods } = shift.demo.state;
  const online = [paymentMethodId('Crédito'), paymentMethodId('Transferencia')];
  // Leaves two methods that customers could use, both for takeaway only, so that each can be
  // blocked in turn.
  for (const method of branchPaymentMethods.values()) {
    const isOnline = online.includes(method.posPaymentMethodId);
    Object.assign(method, { availableForTakeaway: isOnline, availableForDelivery: false });
  }
  const credit = found(paymentMethods.get(paymentMethodId('Crédito')), 'the method');
  credit.isActive = false;
  const step = await open(useBranchSetupOnlineStep);
  const blocked = () =>
    step.current.rows.flatMap((row) => (row.blockedReason ? [[row.name, row.takeaway]] : []));
  // The blocked method keeps its switch on. The transfer still has a number, so there is a way to
  // pay.
  expect(blocked()).toEqual([['Crédito', true]]);
  expect(step.current.sinMetodoOnline).toBe(false);
  // Without a number the transfer is blocked as well, and no method is left.
  act(() => step.current.setWhatsapp(''));
  expect(blocked()).toEqual([
    ['Crédito', true],
    ['Transferencia', true],
  ]);
  expect(step.current.sinMetodoOnline).toBe(true);

  // The number is still empty, so it is the card alone that makes paying possible again.
  credit.isActive = true;
  await act(() => queryClient.invalidateQueries());
  await waitFor(() => expect(step.current.sinMetodoOnline).toBe(false));
});

// The names miss the bounds by one character, at 1 and 141. The number 1234567 is one digit short
// of the 8 required, and the last one has its plus in the middle.
test.each([
  ['A', '', { name: 'Mínimo 2 caracteres' }],
  ['A'.repeat(141), '', { name: 'Máximo 140 caracteres' }],
  ['La esquina', '+56 (9) 8765-4321', {}],
  ['La esquina', '1234567', { whatsapp: expect.stringContaining('código de país') }],
  ['La esquina', '56+987654321', { whatsapp: expect.stringContaining('código de país') }],
])('a branch named "%s" with the WhatsApp "%s"', (name, whatsapp, errors) => {
  const fields = { ...localFields(undefined, undefined), name, whatsapp };
  expect(validateLocalStep(fields)).toEqual(errors);
});

// A comma is read as a decimal point, and 0 is a valid tax, unlike an empty text.
test.each([
  ['19,5', undefined],
  ['0', undefined],
  ['100.01', 'Entre 0 y 100'],
  ['', 'Escribí el porcentaje, ej. 19'],
  ['diez', 'Escribí el porcentaje, ej. 19'],
])('a tax of "%s"', (text, error) => {
  expect(validateTaxPercentage(text)).toBe(error);
});
