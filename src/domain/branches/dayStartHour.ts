import type { BranchSettings } from './types';

const USUAL_START_HOUR = 5;

/** What is sold before this hour belongs to the day before: a night out ends after midnight. */
export const dayStartHour = (settings: BranchSettings | undefined) =>
  Number(settings?.businessDayStartHour ?? USUAL_START_HOUR);
