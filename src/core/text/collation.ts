const spanish = new Intl.Collator('es');

export const compareEs = (a: string, b: string) => spanish.compare(a, b);

const spanishWithNumbers = new Intl.Collator('es', { numeric: true });

/** "Mesa 2" comes before "Mesa 10". */
export const compareNumbered = (a: string, b: string) => spanishWithNumbers.compare(a, b);

/** In the order that people gave them; names decide where two have the same place. */
export const compareByPlace = (
  a: { name: string; sortOrder: number },
  b: { name: string; sortOrder: number },
) => a.sortOrder - b.sortOrder || compareByName(a, b);

export const compareByName = (a: { name: string }, b: { name: string }) =>
  compareEs(a.name, b.name);
