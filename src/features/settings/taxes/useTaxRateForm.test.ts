/*
 * Runs the rate form hook against the demo server of a test shift, covering what goes wrong around
 * a save: a change made elsewhere, a lost answer and a refusal after closing. The form and the
 * list of rates share the shift's wrapper, and results are checked in the server's state, the
 * query data, the session store or the notices.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { useTaxRateForm } from './useTaxRateForm';

let shift: Awaited<ReturnType<typeof startTestShift>>;
const onDone = jest.fn();

beforeEach(async () => {
  // The tests provoke failures on purpose, so console errors are silenced.
  jest.spyOn(console, 'error').mockReturnValue();
  onDone.mockReset();
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Returns the live result and not the data, so that reading current later gives the rates as they
 * are after a save.
 */
const readRates = async () => {
  const { result } = renderHook(() => useTaxRates(), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.data).toBeDefined());
  return result;
};
const openForm = (rate?: TaxRate) =>
  renderHook(() => useTaxRateForm(rate, onDone), { wrapper: shift.wrapper });

test('what a colleague changed meanwhile stays', async () => {
  const rates = await readRates();
  const { result: form } = openForm(rates.current.data?.find(({ isDefault }) => isDefault));
  // This is the server's own record, changed behind the form's back once the form has been opened
  // with the old percentage.
  const stored = [...shift.demo.state.taxRates.values()].find(({ isDefault }) => isDefault);
  Object.assign(stored ?? {}, { percentage: '21' });
  act(() => form.current.change({ name: 'IVA general' }));
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  // Only the name was edited, so only the name may be written; sending the whole record would put
  // the old percentage back over 21.
  expect(stored).toMatchObject({ name: 'IVA general', percentage: '21' });
});

test('a new rate whose answer was lost is made once, and holds at the till', async () => {
  const rates = await readRates();
  const { result: form } = openForm();
  act(() => form.current.change({ name: 'Reducido', percentage: '10', isDefault: true }));
  // The server carries out the POST but its answer is dropped, so the client cannot know that the
  // rate exists.
  shift.demo.switches.add({ method: 'POST', path: 'tax-rates', lose: 'answer' });
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  const made = rates.current.data?.filter(({ name }) => name === 'Reducido');
  expect(made).toHaveLength(1);
  // Typed as text, the new default has to reach the session store as the number 10.
  expect(useCurrentUserStore.getState().taxRate).toBe(10);
});

test('a refusal that comes after the sheet was closed shows as a notice', async () => {
  const told: string[] = [];
  // The push returns the new length, so the first notice gets '1' as its return value.
  setToastAdapter({ add: ({ title = '' }) => String(told.push(title)) });
  const rates = await readRates();
  const form = openForm(rates.current.data?.[0]);
  act(() => form.result.current.change({ percentage: '8' }));
  shift.demo.switches.add({
    method: 'PATCH',
    path: 'tax-rates/*',
    times: 2,
    answer: { status: 500 },
  });
  act(() => form.result.current.submit());
  // Closing right after submitting leaves the refusal no form to show in, so it has to arrive as a
  // notice.
  form.unmount();
  await waitFor(() => expect(told).toEqual(['Error en el servidor']));
});
