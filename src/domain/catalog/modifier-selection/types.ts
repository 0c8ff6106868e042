import type { AssignmentRules, ModifierOption } from '../modifiers/types';

/** A group as one sale offers it: with the rules of its variant and dining mode. */
export type EffectiveModifierGroup = AssignmentRules & {
  /** The assignment that it comes from. */
  pmgId: string;
  /** The group whose options are offered, which a variant may have swapped. Selections go by it. */
  groupId: string;
  name: string;
  ticketPriority?: number;
  /** The pool's credits in this sale. */
  creditPoolCredits: number | null;
  options: ModifierOption[];
};

export type ModifierChoice = {
  optionId: string;
  /** At least 1. */
  qty: number;
};

/**
 * The chosen options by group, in the order of choosing, in which free units are used up. Groups that
 * are no longer offered may stay in it.
 */
export type ModifierSelection = Readonly<Record<string, readonly ModifierChoice[]>>;
