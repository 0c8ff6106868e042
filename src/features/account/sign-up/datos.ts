import { isEmail } from '@/core/text/isEmail';

export type Datos = {
  firstName: string;
  lastName: string;
  phone: string;
  email: string;
  password: string;
};

export const DATOS_VACIOS: Datos = {
  firstName: '',
  lastName: '',
  phone: '',
  email: '',
  password: '',
};

/** Asks less than an account does: phones from abroad count, and the service judges the password. */
export const paso1Completo = ({ firstName, lastName, phone, email, password }: Datos) =>
  firstName.trim() !== '' &&
  lastName.trim() !== '' &&
  phone.replace(/\D/g, '').length >= 8 &&
  isEmail(email) &&
  password.length >= 8;
