/** Whether a record is as a write wants it. */
export const holdsFields = <Fields extends object>(record: Fields, wanted: Partial<Fields>) =>
  (Object.keys(wanted) as (keyof Fields)[]).every((field) =>
    Object.is(record[field], wanted[field]),
  );
