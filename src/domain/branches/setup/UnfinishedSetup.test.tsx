/*
 * Checks with the demo's data that the warning about an open set-up goes away once its last step
 * is done, though nobody declared it finished.
 */
import '@/core/device/writeBehindStorage';
import { render, screen, waitForElementToBeRemoved } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { refresh } from '@/core/cache/refresh';
import { UnfinishedSetup } from './UnfinishedSetup';

let shift: Awaited<ReturnType<typeof startTestShift>>;
afterEach(() => shift.end());

test('a branch whose steps were all done elsewhere is not called unfinished', async () => {
  shift = await startTestShift();
  const { branches, printers } = shift.demo.state;
  // A copy, because clear() below empties the demo's own map.
  const stored = new Map(printers);
  Object.assign(branches.get(BRANCHES.center) ?? {}, { setupCompletedAt: null });
  printers.clear();
  render(<UnfinishedSetup branchId={BRANCHES.center} />, { wrapper: shift.wrapper });
  // Seven steps count; without printers just that one is open.
  await screen.findByText('6 de 7 pasos listos');
  for (const [id, printer] of stored) printers.set(id, printer);
  refresh(queryClient, ['onboarding']);
  // Throws if the text is already gone when the wait begins.
  await waitForElementToBeRemoved(() => screen.queryByText(/pasos listos/));
});
