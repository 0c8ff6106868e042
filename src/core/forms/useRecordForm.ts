import { useEffect, useRef, useState } from 'react';

type Typed<Fields> = {
  readonly texts: Partial<Fields>;
  /** What the record held in their place. What was typed back to it is no change. */
  readonly before: Partial<Fields>;
};

/**
 * The fields of a form over a record that may arrive or change while somebody types: what was
 * touched stays as typed, the rest follows the record. Mount it anew (`key`) for another record.
 */
export function useRecordForm<Fields extends object>(saved: Fields) {
  const [typed, setTyped] = useState<Typed<Fields>>({ texts: {}, before: {} });
  const touched = different(typed.texts, typed.before);
  const changes = different(touched, saved);
  /** Lets fields follow the record again whose texts are stored, but for those changed meanwhile. */
  const follow = (stored: Partial<Fields>) =>
    setTyped(({ texts, before }) => ({ texts, before: { ...before, ...stored } }));

  // What was typed has come to be stored: it can be taken back, and colleagues may change it.
  const known = useRef(saved);
  useEffect(() => {
    const arrived = different(different(touched, changes), known.current);
    known.current = saved;
    if (Object.keys(arrived).length > 0) follow(arrived);
  });

  return {
    fields: { ...saved, ...touched },
    change: (texts: Partial<Fields>) =>
      setTyped((latest) => ({
        texts: { ...latest.texts, ...texts },
        before: {
          ...latest.before,
          ...valuesOf(saved, texts),
          ...valuesOf(latest.before, different(latest.texts, latest.before)),
        },
      })),
    /** Only the fields that differ from the record. */
    changes,
    isChanged: Object.keys(changes).length > 0,
    /** Lets the fields follow the record again, as after saving it, but for those changed meanwhile. */
    reset: () => follow(touched),
  };
}

const different = <Fields extends object>(fields: Partial<Fields>, others: Partial<Fields>) =>
  Object.fromEntries(
    Object.entries(fields).filter(
      ([name, value]) => !Object.is(value, others[name as keyof Fields]),
    ),
  ) as Partial<Fields>;

/** Also where the record has none. */
const valuesOf = <Fields extends object>(fields: Partial<Fields>, names: Partial<Fields>) =>
  Object.fromEntries(
    Object.keys(names).map((name) => [name, fields[name as keyof Fields]]),
  ) as Partial<Fields>;
