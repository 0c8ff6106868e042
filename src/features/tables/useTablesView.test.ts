import { act, renderHook, waitFor } from '@testing-library/react-native';
import { keyValueStore } from '@/platform/keyValueStore';
import { type TablesView, useTablesView } from './useTablesView';

const KEY = 'kova.tables.view.v1';

const open = (count: number) =>
  renderHook((unmerged: number) => useTablesView(unmerged), { initialProps: count });

it.each<[stored: string | null, count: number, view: TablesView]>([
  [null, 0, 'board'],
  [null, 11, 'board'],
  [null, 12, 'compact'],
  ['list', 12, 'compact'],
  ['plan', 12, 'plan'],
])('with "%s" stored, %d tables open as %s', async (stored, count, view) => {
  await (stored ? keyValueStore.setItem(KEY, stored) : keyValueStore.removeItem(KEY));
  const { result } = open(count);
  await act(async () => void (await keyValueStore.getItem(KEY)));
  expect(result.current.view).toBe(view);
});

it('keeps what people pick, also before the stored view was read', async () => {
  await keyValueStore.setItem(KEY, 'plan');
  const { result } = open(12);
  act(() => result.current.setView('board'));
  await act(async () => void (await keyValueStore.getItem(KEY)));
  expect(result.current.view).toBe('board');
  await waitFor(async () => expect(await keyValueStore.getItem(KEY)).toBe('board'));
});
