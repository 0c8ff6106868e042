import { useRef } from 'react';
import type { ScrollView } from 'react-native';

/** The ref of a horizontal scroll view. */
export const useSidewaysScroll = () => useRef<ScrollView>(null);
