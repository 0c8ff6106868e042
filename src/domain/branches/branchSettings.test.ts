import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { taxModeOfBranch } from '@/domain/sales/cart/cartTotals';
import { useBranchSettingsPatch } from './useBranchSettingsPatch';

// Faults that the user is told of are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const toasts: AddToastOptions[] = [];

beforeEach(async () => {
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  toasts.length = 0;
  shift = await startTestShift();
});
afterEach(() => shift.end());

const open = async () => {
  const { result } = renderHook(useBranchSettingsPatch, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.settings).toBeDefined());
  return result;
};

it('a new tax mode is in force at the till as soon as it is saved', async () => {
  const screen = await open();
  const taxMode = () => taxModeOfBranch(useCurrentUserStore.getState());
  expect(taxMode()).toBe('INCLUSIVE');
  await act(async () => {
    expect(await screen.current.save({ taxMode: 'EXCLUSIVE' })).toBe(true);
  });
  expect(taxMode()).toBe('EXCLUSIVE');
  await waitFor(() => expect(screen.current.settings?.taxMode).toBe('EXCLUSIVE'));
  expect(toasts.map(({ title }) => title)).toEqual(['Ajustes guardados']);
});

it('a refused change says so until the next attempt, and other settings leave the session alone', async () => {
  const screen = await open();
  shift.takeCalls();
  shift.demo.switches.add({
    method: 'PATCH',
    path: 'branches/*/settings',
    answer: { status: 500 },
  });
  await act(async () => {
    expect(await screen.current.save({ kdsEnabled: false })).toBe(false);
  });
  expect(screen.current.errorMessage).toMatch(/^Error en el servidor\. /);
  expect(screen.current.settings?.kdsEnabled).toBe(true);
  await act(() => screen.current.save({ kdsEnabled: false }));
  expect(screen.current.errorMessage).toBeNull();
  await waitFor(() => expect(screen.current.settings?.kdsEnabled).toBe(false));
  expect(shift.takeCalls()).not.toContain('POST auth/refresh');
});

it('without an active branch nothing is sent', async () => {
  const screen = await open();
  act(() => useCurrentUserStore.getState().setActiveBranch(null));
  shift.takeCalls();
  expect(await screen.current.save({ kdsEnabled: false })).toBe(false);
  expect(shift.takeCalls()).toEqual([]);
});
