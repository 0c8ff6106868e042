import { type RefObject, use, useEffect, useEffectEvent, useState } from 'react';
import { TypedWorkContext } from './typedWork';

type RequiredField = {
  /** Ends with an asterisk where the field can't stay empty. */
  label: string | undefined;
  isEmpty: boolean;
  fieldRef: RefObject<{ focus: () => void } | null>;
};

/** The form around leads people to the first field that they have left out. Answers what it said then. */
export function useRequiredField({ label, isEmpty, fieldRef }: RequiredField) {
  const fields = use(TypedWorkContext)?.required;
  const isRequired = label?.endsWith('*');
  const [problem, setProblem] = useState<string>();
  const takeProblem = useEffectEvent((text: string) => {
    if (!isEmpty) return false;
    setProblem(text);
    fieldRef.current?.focus();
    return true;
  });
  useEffect(() => {
    if (!fields || !isRequired) return;
    const take = (text: string) => takeProblem(text);
    fields.add(take);
    return () => void fields.delete(take);
  }, [fields, isRequired]);
  return isEmpty ? problem : undefined;
}
