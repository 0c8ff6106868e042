/*
 * Reads a view's box from the browser, relative to the viewport; null gives zeros.
 */
import type { HostInstance } from 'react-native';

const NOWHERE = { left: 0, top: 0, width: 0, height: 0 };

export const placeOf = (view: HostInstance | null): typeof NOWHERE =>
  view?.getBoundingClientRect() ?? NOWHERE;
