/*
 * Takes categories through their life with the demo service: create, refuse a duplicate, reorder,
 * hide, delete and restore. All the hooks live in one rendered screen, so a write has to show up
 * in the lists beside it. The steps build on one another: the category that is moved to the end is
 * the one hidden, deleted and restored later.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { categoryId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import {
  categoryWrites,
  useAllCategories,
  useCategories,
  useCategory,
  useManageableCategories,
  useReorderCategories,
  useRestoreCategory,
} from './categoryQueries';

test('categories are added, sorted, taken off sale, deleted and brought back', async () => {
  const shift = await startTestShift();
  const { result: screen } = renderHook(
    () => ({
      offered: useCategories(),
      all: useAllCategories(),
      managed: useManageableCategories(),
      found: useManageableCategories({ search: '  ' }),
      deleted: useManageableCategories({ deleted: true }),
      desserts: useCategory(categoryId('Postres')),
      create: useMutation(categoryWrites.create),
      update: useMutation(categoryWrites.change),
      remove: useMutation(categoryWrites.remove),
      restore: useRestoreCategory(),
      reorder: useReorderCategories(),
    }),
    { wrapper: shift.wrapper },
  );
  // Undefined until the list has loaded, so the first expectations have to wait.
  const names = (list: 'offered' | 'all' | 'managed' | 'deleted') =>
    screen.current[list].data?.map(({ name }) => name);
  await waitFor(() => expect(names('managed')).toHaveLength(10));
  // The two blanks are trimmed away, so this search is the same query as the plain list and yields
  // the very same array.
  expect(screen.current.found.data).toBe(screen.current.managed.data);
  await waitFor(() => expect(screen.current.desserts.data?.productCount).toBe(6));

  // Every write is known to be done although its answer is lost.
  const loseAnswer = (method: string, path: string) =>
    shift.demo.switches.add({ method, path, lose: 'answer' });
  // The answer to the POST is dropped, yet the first create must resolve and its category must be
  // in the list right after it.
  loseAnswer('POST', 'categories');
  const soups = { name: 'Sopas', parentId: categoryId('Platos de fondo') };
  await act(() => screen.current.create.mutateAsync(soups));
  expect(names('managed')?.at(-1)).toBe('Sopas');
  await act(() =>
    expect(screen.current.create.mutateAsync(soups)).rejects.toMatchObject({
      errorCode: 'CATEGORY_NAME_DUPLICATE',
    }),
  );

  const [first, ...others] = screen.current.managed.data ?? [];
  if (!first) throw new Error('There are no categories.');
  await act(() => screen.current.reorder.mutateAsync([...others, first]));
  await waitFor(() => expect(names('offered')?.at(-1)).toBe('Para empezar'));
  loseAnswer('PATCH', 'categories/*');
  await act(() => screen.current.update.mutateAsync({ id: first.id, input: { isActive: false } }));
  await waitFor(() => expect(names('offered')).not.toContain('Para empezar'));
  // Hiding takes it out of what is offered; the list of all keeps it.
  expect(names('all')).toContain('Para empezar');

  loseAnswer('DELETE', 'categories/*');
  await act(() => screen.current.remove.mutateAsync(first.id));
  await waitFor(() => expect(names('deleted')).toEqual(['Para empezar']));
  loseAnswer('PATCH', 'categories/*/restore');
  await act(() => screen.current.restore.mutateAsync(first.id));
  // It was hidden before it was deleted, so it is looked for in the managed list, which holds
  // inactive ones too.
  await waitFor(() => expect(names('managed')).toContain('Para empezar'));
  await shift.end();
});
