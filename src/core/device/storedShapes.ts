import Decimal from 'decimal.js';
import {
  array,
  coerce,
  defaulted,
  define,
  literal,
  nullable,
  optional,
  type Struct,
  string,
  unknown,
} from 'superstruct';
import { toDecimal } from '../money/money';

/*
 * What the schemas of records on the device share. Read them with `readStored`: other versions of the app may leave a
 * field out, or put null there. Cart, queue, catalogue and printers have an agreed form, which tells less than the app
 * notes by now, and can be read as such, too.
 */

/** The record as its schema has it, with what only other versions know; null where it breaks a rule. */
export function readStored<Value, Schema>(
  stored: unknown,
  schema: Struct<Value, Schema>,
): Value | null {
  return schema.validate(stored, { coerce: true })[1] ?? null;
}

/** The same of a record that is stored as a text of its own. */
export function readStoredText<Value, Schema>(
  text: string,
  schema: Struct<Value, Schema>,
): Value | null {
  try {
    return readStored(JSON.parse(text), schema);
  } catch {
    return null;
  }
}

/** A field that a record may lack. */
export const maybe = <Value, Schema>(value: Struct<Value, Schema>) =>
  coerce(optional(value), literal(null), () => undefined);

/** The same for one that isn't worth the record: where it breaks a rule, it counts as missing. */
export const ifSound = <Value, Schema>(value: Struct<Value, Schema>) =>
  coerce(optional(value), unknown(), (given) => (value.is(given) ? given : undefined));

/** A field that is null until something is known. */
export const orNull = <Value, Schema>(value: Struct<Value, Schema>) =>
  defaulted(nullable(value), null);

/** A list that nobody changes in place. */
export const listOf = <Item, Schema>(item: Struct<Item, Schema>) =>
  array(item) as unknown as Struct<readonly Item[], Struct<Item, Schema>>;

/** A record that is only handed on, as it is. */
export const recordOf = <Value extends object>() =>
  define<Value>(
    'record',
    (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
  );

/** An amount or a quantity, which is stored as a text. */
export const decimal = coerce(define<Decimal>('decimal', Decimal.isDecimal), string(), (text) =>
  Number.isFinite(Number(text)) ? toDecimal(text) : text,
);
