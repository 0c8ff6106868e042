/*
 * Checks a product's card with `isAvailableAtBranch` first false and then true. While it is false,
 * the button is found as disabled, a press does nothing and a long press still reaches its
 * handler. Once it is true, the same card can be pressed.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { productNamed } from '#tests/productNamed';
import { TerminalProductCard } from './TerminalProductCard';

test('what is sold out is read as disabled, and holding it still brings it back', () => {
  const [onSelect, onLongPress] = [jest.fn(), jest.fn()];
  const card = (isAvailableAtBranch: boolean) => (
    <TerminalProductCard
      product={productNamed('Cazuela', { isAvailableAtBranch })}
      onSelect={onSelect}
      onLongPress={onLongPress}
    />
  );
  render(card(false));
  const soldOut = screen.getByRole('button', { name: /agotado/, disabled: true });
  fireEvent.press(soldOut);
  fireEvent(soldOut, 'longPress');
  // No call for `onSelect`, one for `onLongPress`.
  expect([onSelect, onLongPress].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);

  screen.rerender(card(true));
  fireEvent.press(screen.getByRole('button', { name: /Cazuela/, disabled: false }));
  expect(onSelect).toHaveBeenCalledTimes(1);
});
