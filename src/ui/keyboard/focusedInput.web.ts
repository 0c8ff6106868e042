import { type HostInstance, TextInput } from 'react-native';

/** A browser knows it by its older name only. */
export const focusedInput = () =>
  TextInput.State.currentlyFocusedField() as unknown as HostInstance | null;
