/** People write the names of stations in their own way. */
export const normalizeStation = (name: string | null | undefined) =>
  name?.trim().toUpperCase() || null;
