import { isEmail } from '@/core/text/isEmail';

export type LoginValues = { email: string; password: string };

type LoginErrors = Partial<LoginValues>;

const MIN_PASSWORD_LENGTH = 6;

/** Accounts may be older than today's rules for passwords, so it asks less than a sign-up. */
export const loginErrors = ({ email, password }: LoginValues): LoginErrors => ({
  ...(!isEmail(email) && { email: 'Email inválido' }),
  ...(password.length < MIN_PASSWORD_LENGTH && { password: 'Mínimo 6 caracteres' }),
});
