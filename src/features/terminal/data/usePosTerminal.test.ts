import '@/core/session/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { usePosTerminal } from './usePosTerminal';

it('goes on with the products that it has when reading them again fails', async () => {
  const { demo, wrapper, end } = await startTestShift('caja@boldo.test');
  const { result } = renderHook(usePosTerminal, { wrapper });
  await waitFor(() => expect(result.current.list.length).toBeGreaterThan(0));
  const { list } = result.current;
  expect(list.map(({ name }) => name).slice(0, 2)).toEqual(['Aceitunas de Azapa', 'Agua mineral']);

  demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => result.current.refetch());
  expect(result.current).toMatchObject({ isError: false, isLoading: false, list });
  await end();
});
