/*
 * Hands the requested mode back unchanged, so scroll views behave as asked.
 */
import type { ScrollViewProps } from 'react-native';

type DismissMode = ScrollViewProps['keyboardDismissMode'];

export const dismissMode = (mode: DismissMode): DismissMode => mode;
