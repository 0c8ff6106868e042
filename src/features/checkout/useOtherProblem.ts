import { useLineProblems } from '@/domain/sales/cart/line-problems/useLineProblems';

/** Why the last press failed, unless `CartLineProblems` says it: of a single line, and with the way out. */
export function useOtherProblem(error: string | null): string | null {
  const [line, ...others] = useLineProblems();
  const isToldOfLine = line && others.length === 0 && error?.includes(line.name);
  return isToldOfLine ? null : error;
}
