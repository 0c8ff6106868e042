/** Where the branch suggests none of its own. */
export const DEFAULT_TIP_PERCENTS = [10];
