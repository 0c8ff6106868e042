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
