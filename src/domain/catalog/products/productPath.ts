/** Ids must stay one part of the path. */
export const productPath = (id: string, ...parts: string[]) =>
  ['products', id, ...parts].map(encodeURIComponent).join('/');
