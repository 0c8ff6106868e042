/*
 * Gives shift rows a name and initials; a missing user or empty name becomes "Turno".
 */
import type { StaffShift } from '@/domain/people/shifts/staffShift';
import { userFullName, userInitials } from '@/domain/people/userNames';

export const workerOf = ({ user }: StaffShift) => ({
  name: (user && userFullName(user)) || 'Turno',
  initials: user ? userInitials(user) : undefined,
});
