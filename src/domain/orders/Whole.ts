/**
 * A record whose maker has to give each field, if only as undefined. What is added later doesn't compile where it
 * was forgotten.
 */
export type Whole<Fields> = { [Field in keyof Required<Fields>]: Fields[Field] };
