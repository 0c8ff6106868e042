import { type HostInstance, TextInput } from 'react-native';

/** The field that somebody types in. */
export const focusedInput = (): HostInstance | null => TextInput.State.currentlyFocusedInput();
