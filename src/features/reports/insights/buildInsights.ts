/*
 * Runs the rules on one shared input, drops the nulls and sorts what is left by priority. The
 * input may be partial, as a rule without its report returns null. Equal priorities fall back to
 * the id, which keeps the order steady.
 */
import { compareEs } from '@/core/text/collation';
import type { Insight, InsightInput, InsightRule } from './insight';
import {
  cashVariance,
  discountRate,
  lowMargin,
  lowStock,
  missingCost,
  refundRate,
} from './lossRules';
import {
  channelConcentration,
  deadSlot,
  neverSold,
  peakSlot,
  salesMovement,
  starProduct,
  ticketVsVolume,
} from './salesRules';

/**
 * A rule has to be listed here to be heard; its place doesn't matter, as the sort decides.
 */
const RULES: readonly InsightRule[] = [
  salesMovement,
  ticketVsVolume,
  peakSlot,
  deadSlot,
  starProduct,
  neverSold,
  channelConcentration,
  lowMargin,
  missingCost,
  cashVariance,
  refundRate,
  discountRate,
  lowStock,
];

/** What to do about the figures, the most urgent first. */
export const buildInsights = (input: InsightInput): Insight[] =>
  RULES.map((advise) => advise(input))
    .filter((insight) => insight !== null)
    .sort((a, b) => b.priority - a.priority || compareEs(a.id, b.id));
