/*
 * Follows the close button of CollectedCard through a slow load: absent at first, there once
 * patience runs out, and still on top after the figures arrive.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CollectedCard } from './CollectedCard';

it('a till can be closed although its figures are slow, which move no button that is in sight', () => {
  jest.useFakeTimers();
  const onCloseTill = jest.fn();
  const collected = { items: [], total: null, isBlind: false, isError: false };
  const card = (isLoading: boolean) => (
    <CollectedCard
      collected={{ ...collected, isLoading }}
      canSeeCollected
      onCloseTill={onCloseTill}
    />
  );
  const { rerender } = render(card(true));
  // Figures that come soon would move it.
  expect(screen.queryByRole('button', { name: 'Cerrar caja' })).toBeNull();
  // 3000 ms passes the card's limit of 2500 ms, and act renders the change before the button is
  // looked up.
  act(() => jest.advanceTimersByTime(3000));
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  expect(onCloseTill).toHaveBeenCalledTimes(1);
  rerender(card(false));
  // Matches come in tree order, so this proves position.
  const texts = screen.getAllByText(/^(Cerrar caja|Cobrado por método)$/);
  expect(texts.map(({ props }) => props.children)).toEqual(['Cerrar caja', 'Cobrado por método']);
});
