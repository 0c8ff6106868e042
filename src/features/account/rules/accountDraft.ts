/*
 * Holds the blank draft of an account and finds what is wrong with a filled one. `draftErrors`
 * checks the fields independently and gives each at most one message.
 */
import type { AccountDraft } from '@/core/api/accountApi';
import { isEmail } from '@/core/text/isEmail';
import { CL_MOBILE_RULE, isClMobile } from './chileanMobile';

/** `phone` holds the local digits alone. */
export const EMPTY_DRAFT: AccountDraft = {
  firstName: '',
  lastName: '',
  phone: '',
  email: '',
  password: '',
};

/**
 * The first broken rule wins: "abc" hears only about its length. Just A to Z count as capitals, so
 * an accented one does not satisfy the second rule. Undefined means no problem.
 */
export function passwordProblem(password: string): string | undefined {
  if (password.length < 8) return 'Mínimo 8 caracteres.';
  if (!/[A-Z]/.test(password)) return 'Incluye al menos una mayúscula.';
  if (!/[0-9]/.test(password)) return 'Incluye al menos un número.';
}

type DraftErrors = Partial<Record<keyof AccountDraft, string>>;

/** Empty when the draft may be sent. */
export function draftErrors(draft: AccountDraft): DraftErrors {
  // Spreading false or undefined below adds no key, so only fields with a problem appear in the
  // result.
  const password = passwordProblem(draft.password);
  return {
    ...(!draft.firstName.trim() && { firstName: 'Escribe tu nombre.' }),
    ...(!draft.lastName.trim() && { lastName: 'Escribe tu apellido.' }),
    ...(!isClMobile(draft.phone) && { phone: CL_MOBILE_RULE }),
    ...(!isEmail(draft.email) && { email: 'Revisa el correo.' }),
    ...(password && { password }),
  };
}
