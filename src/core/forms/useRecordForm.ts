import { useState } from 'react';

/**
 * The fields of a form over a record that may arrive or change while somebody types: what was
 * touched stays as typed, the rest follows the record. Mount it anew (`key`) for another record.
 */
export function useRecordForm<Fields extends object>(saved: Fields) {
  const [touched, setTouched] = useState<Partial<Fields>>({});
  const names = Object.keys(touched) as (keyof Fields)[];
  const changed = names.filter((name) => !Object.is(touched[name], saved[name]));
  return {
    fields: { ...saved, ...touched },
    change: (changes: Partial<Fields>) => setTouched((before) => ({ ...before, ...changes })),
    /** Only the fields that differ from the record. */
    changes: Object.fromEntries(changed.map((name) => [name, touched[name]])) as Partial<Fields>,
    isChanged: changed.length > 0,
    /** Lets the fields follow the record again, as after saving it, but for those changed meanwhile. */
    reset: () => setTouched((latest) => withoutSame(latest, touched)),
  };
}

const withoutSame = <Fields extends object>(latest: Fields, saved: Fields) =>
  Object.fromEntries(
    Object.entries(latest).filter(
      ([name, value]) => !Object.is(value, saved[name as keyof Fields]),
    ),
  ) as Fields;
