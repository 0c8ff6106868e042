/** Of what a form would save, what was changed in it: somebody else may have changed the rest. */
export const touchedOnly = <Input extends object>(input: Input, changes: object) =>
  Object.fromEntries(Object.entries(input).filter(([field]) => field in changes)) as Partial<Input>;
