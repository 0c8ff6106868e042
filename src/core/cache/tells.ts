/**
 * Whether a record of the service tells a field that may be empty: with a value or null, or by leaving it out where the
 * service leaves out all that is empty.
 */
export const tells = <Row extends object>(row: Row, field: keyof Row): boolean =>
  row[field] !== undefined || !Object.values(row).includes(null);
