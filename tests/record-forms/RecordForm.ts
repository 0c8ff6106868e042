import type { ReactElement } from 'react';
import { RESTAURANT } from '#demo/seed/businesses';
import { categoryId, productId } from '#demo/seed/catalog';
import { put, type State, type Table } from '#demo/state';

/**
 * What a field of a record holds at first, and later. Under its label people write or switch it; without one
 * this form leaves it to others. `texts` are both values as the form has them, where it words them otherwise.
 */
export type Field = readonly [
  label: string | null,
  before: unknown,
  after: unknown,
  texts?: readonly [before: string, after: string],
];

/** One form, and a record of the service in which nothing is empty. */
export type RecordForm = {
  /** What is changed in it. */
  name: string;
  record: (state: State) => object | undefined;
  fields: Readonly<Record<string, Field>>;
  /** Where the screen around the form has read the record; a page reads its own. */
  path?: string;
  /** The id of what the form is opened with, where that is another record. */
  opens?: string;
  form: (record: never) => ReactElement;
  /** Tabs and sections that hold fields, in their order. */
  parts?: readonly string[];
  /** What is pressed to save; "Guardar cambios" if missing. */
  save?: readonly string[];
};

/** Switched off by the office. What names them in a list keeps them, beside what colleagues add to it. */
export const HIDDEN = { category: categoryId('Cafetería'), product: productId('Espresso') };

export const ignore = () => undefined;

/** For what the sample restaurant has none of: the fields of the form make a whole record of it. */
export const recordIn = <Row extends { id: string }>(table: Table<Row>, id: string) =>
  put(table, table.get(id) ?? ({ id, tenantId: RESTAURANT, deletedAt: null } as unknown as Row));
