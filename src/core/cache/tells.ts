const writesNulls = (row: object) => Object.values(row).includes(null);

/**
 * Whether a record of the service tells a field that may be empty: with a value or null, or by leaving it out where the
 * service leaves out all that is empty.
 */
export const tells = <Row extends object>(row: Row, field: keyof Row): boolean =>
  row[field] !== undefined || !writesNulls(row);

/** What the service tells of a known record by now. What it doesn't tell stays, unless it leaves out all that is empty. */
export const laidOver = <Row extends object>(known: Row, told: Row): Row =>
  writesNulls(known) || writesNulls(told) ? { ...known, ...told } : told;
