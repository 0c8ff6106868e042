import { act, renderHook } from '@testing-library/react-native';
import { useRecordForm } from './useRecordForm';

it('keeps what was touched while the rest follows a record that changes', () => {
  const { result, rerender } = renderHook(useRecordForm<{ name: string; seats: number }>, {
    initialProps: { name: '', seats: 2 },
  });
  act(() => result.current.change({ name: 'Mesa 5' }));
  rerender({ name: 'T5', seats: 4 });
  expect(result.current.fields).toEqual({ name: 'Mesa 5', seats: 4 });
  expect(result.current.changes).toEqual({ name: 'Mesa 5' });

  rerender({ name: 'Mesa 5', seats: 4 });
  expect(result.current.isChanged).toBe(false);

  act(() => result.current.change({ seats: 6 }));
  act(() => result.current.reset());
  expect(result.current.fields).toEqual({ name: 'Mesa 5', seats: 4 });
});
