import { createContext, type RefObject, use } from 'react';

/** Opens the folded sections around a field, and goes on then. */
export const UnfoldContext = createContext((goOn: () => void) => goOn());

/** Puts people into a field, also into one that is folded away. */
export function useLeadTo(fieldRef: RefObject<{ focus: () => void } | null>) {
  const unfold = use(UnfoldContext);
  return () => unfold(() => fieldRef.current?.focus());
}
