/*
 * Checks that the switches for charging agree with whoCharges, the rule of the tills, when a
 * branch has stored no decision. Both must then show as on and a waiter's table can be charged;
 * with both switched off the charge is refused and the warning appears.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import type { BranchSettings } from '@/domain/branches/types';
import { whoCharges } from '@/domain/sales/payments/whoCharges';
import { useBranchSettingsForm } from '../useBranchSettingsForm';
import { ToggleSections } from './ToggleSections';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const Switches = () => <ToggleSections form={useBranchSettingsForm()} />;

it('where a branch never decided who charges, the switches show what the tills go by', async () => {
  const settings: BranchSettings = shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {};
  // Undefined and null both stand for "never decided". They are set before rendering, so that the
  // form loads them.
  Object.assign(settings, { allowWaiterCharge: undefined, allowCrossCashierSettlement: null });
  // Reads the very settings object of the demo's state, so it sees what the switches have saved
  // since.
  const isRefused = () => {
    const waiter = { id: 'waiter', userType: 'WAITER', settings };
    return whoCharges(waiter, { amount: 100, waiterId: 'somebody else' }) !== null;
  };
  render(<Switches />, { wrapper: shift.wrapper });
  // Waits for the switch to be enabled too, as a press on a disabled one would do nothing.
  const isShown = (name: string, isOn: boolean) =>
    waitFor(() => expect(screen.getByRole('switch', { name, checked: isOn })).toBeEnabled());
  const note = () => screen.queryByText('Nadie puede cobrar las mesas de los meseros');

  await isShown('El mesero puede cobrar', true);
  await isShown('Cobrar órdenes de otro cajero', true);
  expect([isRefused(), note()]).toEqual([false, null]);

  for (const name of ['El mesero puede cobrar', 'Cobrar órdenes de otro cajero']) {
    fireEvent.press(screen.getByRole('switch', { name }));
    await isShown(name, false);
  }
  expect(isRefused()).toBe(true);
  expect(note()).toBeVisible();
});
