/*
 * Plays the hook through edits, saves and records that change from outside, to pin which fields
 * stay as typed and which follow. A save is imitated by keeping the `reset` of an earlier render
 * and calling it after further typing, so that it knows only the texts from before.
 */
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

  // The record has caught up with the typed name, so the hook lets that field go by itself,
  // without a reset.
  rerender({ name: 'Mesa 5', seats: 4 });
  expect(result.current.isChanged).toBe(false);

  act(() => result.current.change({ seats: 6 }));
  act(() => result.current.reset());
  expect(result.current.fields).toEqual({ name: 'Mesa 5', seats: 4 });
});

it('keeps what was typed while the rest was being saved', () => {
  const { result } = renderHook(() => useRecordForm({ unit: 'unidad', cost: '100' }));
  act(() => result.current.change({ unit: 'lata', cost: '150' }));
  const { reset: endSave } = result.current;
  act(() => result.current.change({ cost: '1500' }));
  // The old `reset` releases "lata" and "150" only. The cost holds "1500" by now, so it still
  // counts as touched.
  act(() => endSave());
  expect(result.current.changes).toEqual({ cost: '1500' });
});

it('keeps an old text that was typed back during a save, whatever else was typed', () => {
  const { result, rerender } = renderHook(useRecordForm<{ unit: string; cost: string }>, {
    initialProps: { unit: 'unidad', cost: '100' },
  });
  act(() => result.current.change({ cost: '150' }));
  const { reset: endSave } = result.current;
  act(() => result.current.change({ cost: '100' }));
  act(() => result.current.change({ unit: 'lata' }));
  // "100" equals the record again, but the save is about to store "150". Ending it makes "150" the
  // text to compare with, so "100" becomes a change once the record shows "150".
  act(() => endSave());
  act(() => result.current.change({ unit: 'caja' }));
  rerender({ unit: 'unidad', cost: '150' });
  expect(result.current.changes).toEqual({ unit: 'caja', cost: '100' });
});

it('follows the record again where the old text was typed back, but for what a save has just changed', () => {
  const { result, rerender } = renderHook(useRecordForm<{ name: string }>, {
    initialProps: { name: 'Mesa 5' },
  });
  act(() => result.current.change({ name: 'Mesa 55' }));
  act(() => result.current.change({ name: 'Mesa 5' }));
  // Typed back to what the record held, the name is no longer touched, so nothing holds it against
  // the new one.
  rerender({ name: 'Terraza 5' });
  expect(result.current).toMatchObject({ fields: { name: 'Terraza 5' }, changes: {} });

  act(() => result.current.change({ name: 'Barra 5' }));
  const { reset: endSave } = result.current;
  act(() => result.current.change({ name: 'Terraza 5' }));
  act(() => endSave());
  rerender({ name: 'Barra 5' });
  expect(result.current.changes).toEqual({ name: 'Terraza 5' });
});

it('takes back what was just saved, also in a form that is saved twice and beside a colleague', () => {
  const { result, rerender } = renderHook(useRecordForm<{ deposit: string; party: number }>, {
    initialProps: { deposit: '10000', party: 8 },
  });
  const type = (...texts: string[]) => {
    for (const deposit of texts) act(() => result.current.change({ deposit }));
  };
  type('1000', '5000');
  rerender({ deposit: '5000', party: 8 });
  // The stored "5000" has replaced "10000" as the text to compare with. Otherwise going back to
  // "10000" would pass for no change and couldn't be saved.
  type('1000', '10000');
  expect(result.current).toMatchObject({
    fields: { deposit: '10000' },
    changes: { deposit: '10000' },
  });

  rerender({ deposit: '10000', party: 8 });
  // The second save has arrived one render before, so a colleague's "7000" shows.
  rerender({ deposit: '7000', party: 8 });
  expect(result.current).toMatchObject({ fields: { deposit: '7000' }, changes: {} });
});
