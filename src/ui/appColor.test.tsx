/*
 * Checks the colours of controls per path, and how an opacity becomes the last two hex digits of a
 * colour.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setAppColorFromPath, useAppControlColors } from './appColor';
import { withAlpha } from './tokens';

test('controls follow the app that the path belongs to and redraw only for a new colour', () => {
  let draws = 0;
  const { result } = renderHook(() => {
    draws += 1;
    return useAppControlColors();
  });
  const goTo = (path: string) => act(() => setAppColorFromPath(path));

  // Neither path changes the colour from the one at the start, so nothing redraws.
  goTo('/select-branch');
  goTo('/pos/order');
  expect(draws).toBe(1);
  expect(result.current.primary).toBe('#10B981');

  goTo('/catalog/products');
  expect(result.current).toMatchObject({ primary: '#315F99', onPrimary: '#F2F5F7' });
  goTo('/home');
  expect(result.current).toMatchObject({ primary: '#787BF3', onPrimary: '#04120F' });
  // The first draw, plus one for each of the two changes of colour.
  expect(draws).toBe(3);
});

// 0.13 of 255 is 33.15, rounded to 33, which is 21 in hex. Values beyond 0 and 1 are held at 00
// and ff.
test.each([
  [0.13, '#10B98121'],
  [0.5, '#10B98180'],
  [1.5, '#10B981ff'],
  [-0.2, '#10B98100'],
])('alpha %p', (alpha, color) => {
  expect(withAlpha('#10B981', alpha)).toBe(color);
});
