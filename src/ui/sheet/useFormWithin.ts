import { use, useId } from 'react';
import { TypedWorkContext } from './typedWork';
import { useUnsavedWork } from './useUnsavedWork';

/**
 * For a small form inside another one: the value of its own `TypedWorkContext`. Whoever gives it up is asked
 * about what was typed there, and the form around is then as it was before.
 */
export function useFormWithin() {
  const around = use(TypedWorkContext);
  const place = useId();
  const work = useUnsavedWork({ isOpen: true });
  return {
    note(field: string, isChanged: boolean) {
      work.note(field, isChanged);
      around?.note(place, work.isUnsaved());
    },
    leave: (go: () => void) =>
      work.leave(() => {
        around?.note(place, false);
        go();
      }),
  };
}
