/*
 * Checks the default view on both sides of the limit of 12 tables, the change to a view that was
 * picked, and the text that then lies in storage.
 */
import { act, renderHook } from '@testing-library/react-native';
import { keyValueStore } from '@/platform/keyValueStore';
import { readTablesView, useTablesView } from './useTablesView';

it('suits the number of tables until somebody picks a view, which the device keeps', async () => {
  const { result, rerender } = renderHook((count: number) => useTablesView(count), {
    initialProps: 11,
  });
  expect(result.current.view).toBe('board');
  rerender(12);
  expect(result.current.view).toBe('compact');
  await act(async () => result.current.setView('plan'));
  expect(result.current.view).toBe('plan');
  expect(await keyValueStore.getItem('kova.tables.view.v1')).toBe('plan');
});

it('knows no view that older releases had', () => {
  // 'list' is not among the three texts that are accepted, so it reads as null.
  expect(['plan', 'list'].map(readTablesView)).toEqual([{ view: 'plan' }, null]);
});
