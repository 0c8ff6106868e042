/** A name for each unit of a line: a service may add another one of the same to a line that people have read. */
export const namesOfUnits = ({ id, quantity }: { id: string; quantity: number }): string[] =>
  Array.from({ length: quantity }, (_, unit) => `${id} ${unit}`);
