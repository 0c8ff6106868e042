/** A press, a text for a field, or whatever the frame around the page does. */
export type Step = string | RegExp | readonly [field: string | RegExp, text: string] | (() => void);

/** Opens from the page: over it or, as a part that was folded, in it. */
export type Sheet = {
  /** As the table calls it. */
  name: string;
  steps: readonly Step[];
  isPart?: true;
};

/** Where people find actions that not everybody may take. */
export type Place = { name: string; path: string; sheets?: readonly Sheet[] };
