const spanish = new Intl.Collator('es');

export const compareEs = (a: string, b: string) => spanish.compare(a, b);

export const compareByName = (a: { name: string }, b: { name: string }) =>
  compareEs(a.name, b.name);
