import { useEffect, useRef } from 'react';
import type { TextInput } from 'react-native';

/** The `ref` of a field that takes the focus, and so comes into sight, at every new problem with it. */
export function useProblemFocus(problem: unknown) {
  const field = useRef<TextInput>(null);
  useEffect(() => {
    if (problem) field.current?.focus();
  }, [problem]);
  return field;
}
