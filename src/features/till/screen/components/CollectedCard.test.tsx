import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CollectedCard } from './CollectedCard';

it('a till can be closed although the service takes long to add up what it collected', () => {
  jest.useFakeTimers();
  const onCloseTill = jest.fn();
  const collected = { items: [], total: null, isBlind: false, isLoading: true, isError: false };
  render(<CollectedCard collected={collected} canSeeCollected onCloseTill={onCloseTill} />);
  // Figures that come soon would move it.
  expect(screen.queryByRole('button', { name: 'Cerrar caja' })).toBeNull();
  act(() => jest.advanceTimersByTime(3000));
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  expect(onCloseTill).toHaveBeenCalledTimes(1);
});
