import { useState } from 'react';

type Texts = Readonly<Record<string, string>>;

/** Texts typed over a saved record. They start anew whenever the record is another one or has changed. */
export function useSavedFields<Fields extends Texts>(saved: Fields) {
  const [shown, setShown] = useState({ saved, typed: saved });
  const isSame = Object.keys(saved).every((name) => saved[name] === shown.saved[name]);
  if (!isSame) setShown({ saved, typed: saved });
  return {
    fields: shown.typed,
    isChanged: Object.keys(saved).some((name) => saved[name] !== shown.typed[name]),
    change: (changes: Partial<Fields>) =>
      setShown((before) => ({ ...before, typed: { ...before.typed, ...changes } })),
  };
}
