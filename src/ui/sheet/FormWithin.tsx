import { type ReactNode, type Ref, use, useEffect, useId, useImperativeHandle } from 'react';
import { LayerIdContext } from '../toast/keptClear';
import { FormPlaceContext } from './formPlace';
import { TypedWorkContext } from './typedWork';
import { useUnsavedWork } from './useUnsavedWork';

/** For ways out that stand beside the form. */
export type FormWithinHandle = { leave: (go: () => void) => void };

type FormWithinProps = { ref?: Ref<FormWithinHandle>; children: ReactNode };

/**
 * A small form inside another one, or among others on a page. Whoever gives it up is asked about what was
 * typed there alone, and the form around has nothing left of it.
 */
export function FormWithin({ ref, children }: FormWithinProps) {
  const around = use(TypedWorkContext);
  const place = useId();
  const formPlace = use(FormPlaceContext) + place;
  const work = useUnsavedWork({
    isOpen: true,
    place: formPlace,
    onSaved: () => around?.note(place, false),
  });
  const layer = use(LayerIdContext);
  useEffect(() => {
    work.layer.current = layer;
  }, [work.layer, layer]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only once it goes
  useEffect(() => () => around?.note(place, false), []);
  useImperativeHandle(ref, () => ({ leave: work.leave }));
  const within = {
    note(field: string, isChanged: boolean) {
      work.note(field, isChanged);
      around?.note(place, work.isUnsaved());
    },
    leave: work.leave,
    fields: work.fields,
  };
  return (
    <TypedWorkContext value={within}>
      <FormPlaceContext value={formPlace}>{children}</FormPlaceContext>
    </TypedWorkContext>
  );
}
