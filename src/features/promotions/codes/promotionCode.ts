/*
 * Turns the typed fields of a coupon into what is sent, and a stored coupon into a line of text.
 * The fields are plain strings, so `codeProblem` has to pass them before `newCode` converts them.
 * `usesText` goes the other way, and adds why a code is refused at a given time.
 */
import { isCalendarDate } from '@/core/dates/calendarDate';
import { startsLater } from '@/domain/sales/promotions/promotion';
import type {
  PromotionCode,
  PromotionCodeInput,
} from '@/domain/sales/promotions/promotionCodeQueries';
import { fromDay, throughDay } from '@/domain/sales/promotions/promotionDays';

/**
 * Both the start of the form and what it returns to after adding. Only the code is required.
 */
export const NEW_CODE = {
  code: '',
  maxUses: '',
  maxUsesPerCustomer: '',
  /** "AAAA-MM-DD", as `validTo`. */
  validFrom: '',
  validTo: '',
};

type CodeFields = typeof NEW_CODE;

/**
 * Empty is asked first, since `Number('')` is 0 and would fail. '10' passes, '0' and '1.5' don't.
 */
const isCountOrEmpty = (text: string) =>
  text === '' || (Number.isInteger(Number(text)) && Number(text) >= 1);
const isDateOrEmpty = (text: string) => text === '' || isCalendarDate(text);

/** What is wrong with what was typed. */
export function codeProblem(fields: CodeFields): string | null {
  const { code, maxUses, maxUsesPerCustomer, validFrom, validTo } = fields;
  if (code.length < 3) return 'Mínimo 3 caracteres';
  if (code.length > 40) return 'Máximo 40 caracteres';
  // Small letters pass, as `newCode` makes them capitals.
  if (!/^[A-Za-z0-9_-]+$/.test(code)) return 'Solo letras, números, guion y guion bajo';
  if (![maxUses, maxUsesPerCustomer].every(isCountOrEmpty)) return 'Entero ≥ 1';
  return [validFrom, validTo].every(isDateOrEmpty) ? null : 'Fecha inválida';
}

/**
 * Relies on `codeProblem`: 'abc' would become NaN here.
 */
const intOrNull = (text: string) => (text ? Number(text) : null);

/** The code holds through its last day. */
export const newCode = (promotionId: string, fields: CodeFields): PromotionCodeInput => ({
  promotionId,
  code: fields.code.toUpperCase(),
  maxUses: intOrNull(fields.maxUses),
  maxUsesPerCustomer: intOrNull(fields.maxUsesPerCustomer),
  validFrom: fromDay(fields.validFrom),
  validTo: throughDay(fields.validTo),
  isActive: true,
});

/** "3 usos / 10 · vencido" */
export function usesText(code: PromotionCode, now: number) {
  const { currentUses, maxUses } = code;
  const uses = `${currentUses} usos${maxUses ? ` / ${maxUses}` : ''}`;
  const reason = whyRefused(code, now);
  return reason ? `${uses} · ${reason}` : uses;
}

function whyRefused({ isActive, validFrom, validTo }: PromotionCode, now: number) {
  // The order decides what is named: a code both inactive and expired reads 'inactivo'.
  if (!isActive) return 'inactivo';
  // At the very moment of `validTo` the code still holds.
  if (validTo && Date.parse(validTo) < now) return 'vencido';
  // In small letters, since it follows the uses in one line. Undefined if nothing stands against
  // the code.
  return startsLater(validFrom, now)?.toLowerCase();
}
