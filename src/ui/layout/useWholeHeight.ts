import { useWindowDimensions } from 'react-native';

/** How high the window is, also while a keyboard on the screen covers a part of it. */
export const useWholeHeight = () => useWindowDimensions().height;
