import { act, render, screen } from '@testing-library/react-native';
import { ChargeHint } from './ChargeHint';

it('says why the button is grey, and after a while why nothing happens', () => {
  jest.useFakeTimers();
  render(<ChargeHint missing="Falta el monto recibido" isCharging={false} />);
  expect(screen.getByText('Falta el monto recibido')).toBeVisible();
  screen.rerender(<ChargeHint isCharging />);
  expect(screen.toJSON()).toBeNull();
  act(() => jest.advanceTimersByTime(5000));
  expect(screen.getByText(/^El servicio tarda en responder/)).toBeVisible();
  screen.rerender(<ChargeHint isCharging={false} />);
  expect(screen.toJSON()).toBeNull();
});
