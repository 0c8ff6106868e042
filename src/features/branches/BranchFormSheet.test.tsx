/*
 * Renders the branch form against the demo state and checks that the hint under the active switch
 * warns about an open till, and goes back to the usual text once the branch is active again.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import type { Branch } from '@/domain/branches/types';
import { BranchFormSheet } from './BranchFormSheet';

test('whoever switches off a branch where a till is open reads that its cash would stay uncounted', async () => {
  const shift = await startTestShift();
  // The form gets a clone of this record below, so it shares no object with the demo state.
  const center = found(shift.demo.state.branches.get(BRANCHES.center), 'the branch');
  render(
    <PhoneFrame>
      <BranchFormSheet
        branch={structuredClone(center) as unknown as Branch}
        onClose={() => undefined}
      />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  const active = screen.getByRole('switch', { name: 'Sucursal activa' });
  fireEvent.press(active);
  // The open tills come from a query, so the warning has to be awaited. Switching back changes
  // only the form, and the usual hint can be read at once.
  await screen.findByText(/^Tiene una caja abierta, y su efectivo quedaría sin contar/);
  fireEvent.press(active);
  expect(screen.getByText('Desactivala para ocultarla sin borrar')).toBeOnTheScreen();
  await shift.end();
});
