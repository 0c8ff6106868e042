import { useChangedJustNow } from './useChangedJustNow';

/** Pressing what is chosen takes it back, unless that is the second of two quick taps. */
export function useOptionalChoice<Choice extends string>(
  chosen: Choice | null,
  change: (next: Choice | null) => void,
) {
  const isNew = useChangedJustNow(chosen);
  return (choice: Choice) => {
    if (choice !== chosen) change(choice);
    else if (!isNew) change(null);
  };
}
