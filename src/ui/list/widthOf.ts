import type { View } from 'react-native';

/** Known at once in a layout effect. */
export function widthOf(view: View | null) {
  let known = 0;
  view?.measure((_x, _y, width) => {
    known = width;
  });
  return known;
}
