import type { HostInstance } from 'react-native';

/** Where it stands in the window. Known at once in a layout effect; without a height there is no such place. */
export function placeOf(view: HostInstance | null) {
  const place = { left: 0, top: 0, width: 0, height: 0 };
  view?.measure((_x, _y, width, height, left, top) => {
    Object.assign(place, { left, top, width, height });
  });
  return place;
}
