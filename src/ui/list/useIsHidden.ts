import type { RefObject } from 'react';
import type { View } from 'react-native';

/** What lies behind another screen keeps its size here. */
export const useIsHidden = (_frame: RefObject<View | null>) => false;
