/*
 * Checks that typed texts outlive a rerender with a new but equal record, and go once a value
 * differs.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useSavedFields } from './useSavedFields';

test('what was typed stays until the record changes', () => {
  const { result, rerender } = renderHook(useSavedFields<{ min: string; max: string }>, {
    initialProps: { min: '1', max: '3' },
  });
  act(() => result.current.change({ max: '4' }));
  rerender({ min: '1', max: '3' });
  expect(result.current).toMatchObject({ fields: { min: '1', max: '4' }, isChanged: true });
  // The 5 in place of 3 drops the typed 4.
  rerender({ min: '1', max: '5' });
  expect(result.current).toMatchObject({ fields: { min: '1', max: '5' }, isChanged: false });
});
