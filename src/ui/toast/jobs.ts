/** What somebody is about: the button that they pressed last, and the sheet that it stands on. */
export type Job = {
  /** Missing on a page. */
  readonly layer: string | undefined;
  /** The small forms around it. */
  readonly form?: string;
  /** Missing where "Enter" in a field stood in for it. */
  readonly button?: string;
};

let current: Job | null = null;

/** What a failure that is told now is most likely the answer to. */
export const currentJob = () => current;

/** Also for a question in between: what its buttons do belongs to the one pressed before. */
export const setJob = (job: Job | null) => {
  current = job;
};

export const isSameJob = (one: Job, other: Job) =>
  one.layer === other.layer && (one.button === other.button || !one.button || !other.button);
