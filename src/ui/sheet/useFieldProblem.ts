/*
 * Puts a handler into the form's `fields` while the field has a label; a refusal whose `field`
 * begins that label is kept with the current value, moves the focus here and is answered with
 * true.
 */
import { type RefObject, use, useEffect, useEffectEvent, useState } from 'react';
import { type FieldRefusal, TypedWorkContext } from './typedWork';
import { useLeadTo } from './unfolding';

type Field = {
  label: string | undefined;
  value: unknown;
  fieldRef: RefObject<{ focus: () => void } | null>;
};

/** What the form around says of this field, until it is changed. The form leads people to it, too. */
export function useFieldProblem({ label, value, fieldRef }: Field) {
  const fields = use(TypedWorkContext)?.fields;
  const [problem, setProblem] = useState<{ title: string; value: unknown }>();
  const leadThere = useLeadTo(fieldRef);
  const takeRefusal = useEffectEvent(({ field, title }: FieldRefusal) => {
    if (!label?.startsWith(field)) return false;
    setProblem({ title, value });
    leadThere();
    return true;
  });
  // Only the label's presence decides about registering; `takeRefusal` reads its latest text
  // anyway.
  const isNamed = label !== undefined;
  useEffect(() => {
    if (!fields || !isNamed) return;
    const take = (refusal: FieldRefusal) => takeRefusal(refusal);
    fields.add(take);
    return () => void fields.delete(take);
  }, [fields, isNamed]);
  // The problem stays in state, so typing the refused value again shows its title again.
  return problem?.value === value ? problem?.title : undefined;
}
