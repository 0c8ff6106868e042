/*
 * Checks that a failed view blames the network only while the device reports no connection.
 */
import { render, screen } from '@testing-library/react-native';
import { network } from '@/platform/network';
import { StateView } from './StateView';

// The stub never announces a change, so each render shows what getState answers at that moment.
jest.mock('@/platform/network', () => ({
  network: { getState: jest.fn(), subscribe: () => () => {} },
}));

it('names the missing network where something could not be read', () => {
  // Reachability stays unknown in both cases, so only isConnected makes the difference.
  const connected = (isConnected: boolean | null) =>
    jest.mocked(network.getState).mockReturnValue({ isConnected, isInternetReachable: null });

  connected(false);
  const { unmount } = render(<StateView error errorLabel="No se pudo cargar la cuenta." />);
  expect(screen.getByText('No se pudo cargar la cuenta.')).toBeTruthy();
  expect(screen.getByText('Este equipo está sin conexión de red.')).toBeTruthy();
  unmount();

  connected(true);
  render(<StateView error errorLabel="No se pudo cargar la cuenta." />);
  expect(screen.queryByText(/sin conexión/)).toBeNull();
});
