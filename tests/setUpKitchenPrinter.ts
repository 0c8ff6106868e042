/*
 * Drives the setup hook without a screen, through search, pairing, route and test print in that
 * order, and hands back the live hook result for the test to go on with.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { useKitchenPrinterSetup } from '@/features/printers/kitchen-setup/useKitchenPrinterSetup';
import type { startTestShift } from './startTestShift';

type Shift = Awaited<ReturnType<typeof startTestShift>>;

type SetUp = {
  /** One that is paired, or that a search hears. */
  deviceId: string;
  destinationId: string;
  onClose?: () => void;
};

/** A person who has seen the test on paper, one press away from saving. */
export async function setUpKitchenPrinter(
  { wrapper }: Pick<Shift, 'wrapper'>,
  { deviceId, destinationId, onClose = () => undefined }: SetUp,
) {
  const { result } = renderHook(() => useKitchenPrinterSetup(onClose), { wrapper });
  // Nothing can be pressed until the hook reports itself ready.
  await waitFor(() => expect(result.current.isReady).toBe(true));
  await act(() => result.current.scan());
  act(() => result.current.chooseDevice(deviceId));
  await act(() => result.current.connect());
  act(() => result.current.chooseDestination(destinationId));
  act(() => result.current.confirmRoute(true));
  // A conflict bars the test print until it is settled by replacing; without one, this step is
  // skipped.
  if (result.current.hasConflict) {
    expect(result.current.canTest).toBe(false);
    act(() => result.current.replace());
  }
  await act(() => result.current.test());
  act(() => result.current.confirmPaper());
  // Stops here if an earlier step left an error, rather than in the caller's test.
  expect(result.current).toMatchObject({ step: 3, isOnPaper: true, error: null });
  return result;
}
