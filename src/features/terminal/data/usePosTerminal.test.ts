import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { changeBranch } from '@/core/session/changeBranch';
import { currentAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { usePosTerminal } from './usePosTerminal';

let shift: Awaited<ReturnType<typeof startTestShift>>;
const openTerminal = () => renderHook(usePosTerminal, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
});
afterEach(() => shift.end());

it('goes on with the products that it has when reading them again fails', async () => {
  const result = openTerminal();
  await waitFor(() => expect(result.current.list.length).toBeGreaterThan(0));
  const { list } = result.current;
  expect(list.map(({ name }) => name).slice(0, 2)).toEqual(['Aceitunas de Azapa', 'Agua mineral']);

  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => result.current.refetch());
  expect(result.current).toMatchObject({ isError: false, isLoading: false, list });
});

it('sells the first products while the rest is on its way, and also when the rest is lost', async () => {
  const { products } = shift.demo.state;
  const [sample] = products.values();
  for (let count = products.size; sample && count < 200; count++) {
    products.set(`more ${count}`, { ...sample, id: `more ${count}`, name: `Vino ${count}` });
  }
  shift.demo.switches.add({
    path: 'products',
    when: ({ query }) => query.page === '2',
    delayMs: 300,
    answer: { status: 403 },
  });
  const result = openTerminal();
  await waitFor(() => expect(result.current.list).toHaveLength(100));
  expect(result.current).toMatchObject({ isLoading: true, isError: false });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(result.current.list).toHaveLength(100);

  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => result.current.refetch());
  expect(result.current.isError).toBe(true);
  expect(result.current.list).toHaveLength(100);

  // They are no other branch's.
  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => changeBranch(BRANCHES.beach));
  expect(result.current).toMatchObject({ isError: true, list: [] });

  await act(() => result.current.refetch());
  expect(result.current.isError).toBe(false);
  expect(result.current.list.length).toBeGreaterThan(100);
});

it('never passes for an empty catalogue while a change of branch stops the first read', async () => {
  const result = openTerminal();
  await act(() => queryClient.cancelQueries());
  expect(result.current).toMatchObject({ isLoading: true, list: [] });
});

it('refuses nothing because another branch has run out of it', async () => {
  const result = openTerminal();
  await waitFor(() => expect(result.current.availability.size).toBeGreaterThan(0));

  shift.demo.switches.add({ path: 'product-recipes/availability', answer: { status: 403 } });
  await act(() => changeBranch(BRANCHES.beach));
  expect(result.current.availability.size).toBe(0);
  expect(currentAvailability().size).toBe(0);
});
