/*
 * Joins the names that exist: null and 'Soto' give 'Soto'. Without either, the e-mail stands in.
 */
import type { Customer } from './types';

export const customerDisplayName = ({ firstName, lastName, email }: Customer) =>
  `${firstName ?? ''} ${lastName ?? ''}`.trim() || email;
