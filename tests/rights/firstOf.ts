import { found } from '#demo/engine/refusal';

/** The first record of the sample restaurant that fits. */
export const firstOf = <Row>(rows: Map<string, Row>, fits: (row: Row) => boolean) =>
  found([...rows.values()].find(fits), 'the sample');
