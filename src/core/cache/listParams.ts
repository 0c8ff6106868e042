type Filter = string | number | boolean | null | undefined;

/** The filters that say something: missing, null and empty ones never reach the server. */
export const listParams = (filters: Readonly<Record<string, Filter>>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(filters)
      .filter(([, value]) => value !== undefined && value !== null && value !== '')
      .map(([name, value]) => [name, String(value)]),
  );
