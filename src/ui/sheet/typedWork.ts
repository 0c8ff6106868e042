import { createContext, use, useId, useRef } from 'react';

/** Hears of every field whether it differs from what stood there before somebody typed. */
export const TypedWorkContext = createContext<((field: string, isChanged: boolean) => void) | null>(
  null,
);

/** For a field: tells the form around it what was typed. */
export function useTypedText(value = '') {
  const note = use(TypedWorkContext);
  const field = useId();
  const before = useRef<string | null>(null);
  return (text: string) => {
    before.current ??= value;
    note?.(field, text !== before.current);
  };
}
