import { act, renderHook } from '@testing-library/react-native';
import { useSavedFields } from './useSavedFields';

test('what was typed stays until the record changes', () => {
  const { result, rerender } = renderHook(useSavedFields<{ max: string }>, {
    initialProps: { max: '3' },
  });
  act(() => result.current.change({ max: '4' }));
  rerender({ max: '3' });
  expect(result.current.fields).toEqual({ max: '4' });
  rerender({ max: '5' });
  expect(result.current.fields).toEqual({ max: '5' });
});
