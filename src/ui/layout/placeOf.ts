import type { HostInstance } from 'react-native';

/** Where it stands in the window. Known at once in a layout effect; without a height there is no such place. */
export function placeOf(view: HostInstance | null) {
  const place = { top: 0, height: 0 };
  view?.measure((_x, _y, _width, height, _left, top) => {
    Object.assign(place, { top, height });
  });
  return place;
}
