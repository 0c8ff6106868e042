import { type Context, type ReactNode, use } from 'react';
import { AccessLevelContext } from '@/core/permissions/accessLevels';

const carried: Context<unknown>[] = [];

/**
 * Sheets are drawn by the `OverlayHost`, not where they are written, and see no context that a
 * screen provides around them. Name a context here, beside its `createContext`, to take it along.
 */
export function carryIntoSheets<T>(context: Context<T>) {
  carried.push(context as Context<unknown>);
}

carryIntoSheets(AccessLevelContext);

export function useCarriedContexts(children: ReactNode) {
  let wrapped = children;
  for (const Carried of carried) wrapped = <Carried value={use(Carried)}>{wrapped}</Carried>;
  return wrapped;
}
