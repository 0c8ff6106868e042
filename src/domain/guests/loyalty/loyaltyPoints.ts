import { formatAmount } from '@/core/money/money';
import type { LoyaltyProgram } from './types';

/** Without a sign: who shows what was taken off adds one. */
export const formatPoints = (points: number | string) => formatAmount(points).replace('-', '');

/** Only a program that plainly says so is running. */
export const activeProgramOrNull = (program: LoyaltyProgram | null) =>
  program?.isActive === true ? program : null;
