import type { User } from '@/core/session/types';

type Named = Pick<User, 'firstName' | 'lastName'>;

export const userFullName = ({ firstName, lastName }: Named) => `${firstName} ${lastName}`.trim();

/** For lists in which everybody needs some name. */
export const userLabel = (user: Named & Pick<User, 'email'>) => userFullName(user) || user.email;

/** Also for people who come inside another record. */
export function userInitials({ firstName, lastName }: Named): string {
  const [first = ''] = firstName.trim();
  const [last = ''] = lastName.trim();
  return (first + last).toUpperCase() || '?';
}
