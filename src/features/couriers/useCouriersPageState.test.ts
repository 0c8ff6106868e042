/*
 * Renders the page's state over a demo shift, takes the page out of view, changes a delivery
 * behind its back and expects to find it on return.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { useCouriersPageState } from './useCouriersPageState';

/**
 * Jest lets a hoisted mock factory use outer variables only if their names start with `mock`. It
 * is read at each render, hence the `rerender` in `look`.
 */
let mockIsInView = true;

jest.mock('expo-router', () => {
  const { useEffect } = jest.requireActual('react');
  return {
    useIsFocused: () => mockIsInView,
    useFocusEffect: (effect: () => void) =>
      useEffect(() => (mockIsInView ? effect() : undefined), [effect, mockIsInView]),
  };
});

test('whoever comes back to the page finds what a courier was given a moment ago', async () => {
  const shift = await startTestShift();
  const page = renderHook(useCouriersPageState, { wrapper: shift.wrapper });
  await waitFor(() => expect(page.result.current.isLoading).toBe(false));
  expect(page.result.current.deliveries.rows).toEqual([]);
  const look = (isInView: boolean) => {
    mockIsInView = isInView;
    page.rerender({});
  };
  look(false);
  // Changed straight in the demo's state, so no write of the app's own can refresh the list.
  const [delivery] = shift.demo.state.deliveries.values();
  Object.assign(delivery ?? {}, { status: 'ASSIGNED' });
  look(true);
  await waitFor(() => expect(page.result.current.deliveries.rows).toHaveLength(1));
  await shift.end();
});
