const spanish = new Intl.Collator('es');

export const compareEs = (a: string, b: string) => spanish.compare(a, b);

const spanishWithNumbers = new Intl.Collator('es', { numeric: true });

/** "Mesa 2" comes before "Mesa 10". */
export const compareNumbered = (a: string, b: string) => spanishWithNumbers.compare(a, b);

export const compareByName = (a: { name: string }, b: { name: string }) =>
  compareEs(a.name, b.name);
