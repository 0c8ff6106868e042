/*
 * Translates a loyalty program between its stored form and the texts that fields hold. For an
 * existing one, programFields gives the texts and programChanges converts those that were edited;
 * for a new one, NEW_PROGRAM gives the first texts and newProgram converts what the type needs.
 * Ask programProblem before sending, since the conversions let parts of a point and a blank name
 * through.
 */
import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
import type {
  LoyaltyProgramChanges,
  NewLoyaltyProgram,
} from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyProgram } from '@/domain/guests/loyalty/types';
import { numberText, typedNumber } from './numberTexts';

/** What is counted in whole points and days. */
const WHOLE = [
  'redemptionThreshold',
  'pointsExpiryDays',
  'dailyEarnPointCap',
  'perOrderEarnPointCap',
] as const;

/**
 * The counts are optional so that both forms fit: the one for a new program has no caps.
 */
type Typed = { name: string } & Partial<Record<(typeof WHOLE)[number], string>>;

export function programProblem(fields: Typed): string | null {
  if (!fields.name.trim()) return 'El nombre es obligatorio.';
  return WHOLE.every((name) => isWhole(fields[name] ?? '')) ? null : NOT_IN_PARTS;
}

/** Numbers as they are typed. */
export function programFields(program: LoyaltyProgram) {
  const { cashbackPercent } = program;
  return {
    name: program.name,
    isActive: program.isActive,
    pointsPerUnitSpent: numberText(program.pointsPerUnitSpent),
    unitAmount: numberText(program.unitAmount),
    redemptionThreshold: numberText(program.redemptionThreshold),
    pointValueAmount: numberText(program.pointValueAmount),
    pointsExpiryDays: numberText(program.pointsExpiryDays),
    cashbackPercent: Number(cashbackPercent) ? numberText(cashbackPercent) : '',
    dailyEarnPointCap: numberText(program.dailyEarnPointCap),
    perOrderEarnPointCap: numberText(program.perOrderEarnPointCap),
  };
}

export type ProgramFields = ReturnType<typeof programFields>;

/** Without a number they count as 0. The others have none then: no limit. */
const ALWAYS_SET: readonly string[] = [
  'pointsPerUnitSpent',
  'unitAmount',
  'redemptionThreshold',
  'pointValueAmount',
];

/** What is sent of the fields that were changed. */
export const programChanges = (changes: Partial<ProgramFields>): LoyaltyProgramChanges =>
  Object.fromEntries(
    Object.entries(changes).map(([name, value]) => [name, sentValue(name, value)]),
  );

function sentValue(name: string, value: string | boolean) {
  if (name === 'name' || typeof value === 'boolean') return value;
  // With ?? a typed 0 stays 0, so a cap of 0 isn't mistaken for no limit. An empty unitAmount
  // gives 0, an empty dailyEarnPointCap gives null.
  return typedNumber(value) ?? (ALWAYS_SET.includes(name) ? 0 : null);
}

/**
 * The casts widen type and earnBasis to their full unions, so the form's state can take the other
 * choices.
 */
export const NEW_PROGRAM = {
  name: 'Programa de Fidelidad',
  type: 'POINTS' as LoyaltyProgram['type'],
  earnBasis: 'NET_PRE_TAX' as LoyaltyProgram['earnBasis'],
  pointsPerUnitSpent: '1',
  unitAmount: '1000',
  redemptionThreshold: '500',
  pointValueAmount: '1',
  pointsExpiryDays: '',
  cashbackPercent: '5',
};

/** Of the fields only those of the chosen type, and of them only the filled ones. */
export function newProgram(fields: typeof NEW_PROGRAM): NewLoyaltyProgram {
  // What isn't named here lands in points and is sent as a number, so a new field of another kind
  // has to be taken out by name.
  const { name, type, earnBasis, cashbackPercent, ...points } = fields;
  const numbers = type === 'CASHBACK' ? { cashbackPercent } : points;
  // Only null is dropped: a typed 0 is sent, an empty expiry is left out.
  const filled = Object.entries(numbers)
    .map(([field, text]) => [field, typedNumber(text)] as const)
    .filter(([, number]) => number !== null);
  return { name, type, earnBasis, ...Object.fromEntries(filled) };
}
