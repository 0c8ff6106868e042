import type { HostInstance } from 'react-native';

const NOWHERE = { top: 0, height: 0 };

export const placeOf = (view: HostInstance | null): typeof NOWHERE =>
  view?.getBoundingClientRect() ?? NOWHERE;
