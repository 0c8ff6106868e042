import { createContext, use, useId, useRef } from 'react';

type TypedWork = {
  /** Hears of every field whether it differs from what stood there before somebody typed. */
  note: (field: string, isChanged: boolean) => void;
  /** Goes on once nothing is lost by it, or nobody minds. */
  leave: (go: () => void) => void;
  /** The one that is refused takes the focus, and says why. */
  fields: Set<(refusal: FieldRefusal) => boolean>;
};

/** `field` is how its label begins. */
export type FieldRefusal = { field: string; title: string };

/** Of the form around. */
export const TypedWorkContext = createContext<TypedWork | null>(null);

/** For a way out of a form that stands inside it. */
export function useLeaveForm() {
  const work = use(TypedWorkContext);
  return (go: () => void) => (work ? work.leave(go) : go());
}

const listeners = new Set<() => void>();

/** Hears of everything that people type, whatever it is for. */
export function onTyping(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** For a field: tells the form around it what was typed. */
export function useTypedText(value = '') {
  const work = use(TypedWorkContext);
  const field = useId();
  const before = useRef<string | null>(null);
  return (text: string) => {
    for (const listener of listeners) listener();
    if (before.current === null) before.current = value;
    work?.note(field, text !== before.current);
  };
}
