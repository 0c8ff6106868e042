import type { User } from '@/core/session/types';
import { userFullName } from '../userNames';

export type BreakType = 'PAID' | 'UNPAID';

type ShiftBreak = {
  id: string;
  startAt: string;
  /** Absent while it lasts. */
  endAt?: string | null;
};

/** The time that a person worked at a branch, from clocking in to clocking out. */
export type StaffShift = {
  id: string;
  userId?: string | null;
  user?: Pick<User, 'firstName' | 'lastName'> | null;
  locationId?: string | null;
  /** "ADJUSTED": somebody corrected its times. */
  status: 'ACTIVE' | 'CLOSED' | 'ADJUSTED';
  clockedInAt: string;
  /** Absent while it is open. */
  clockedOutAt?: string | null;
  breaks: ShiftBreak[];
};

type Person = Pick<User, 'id' | 'firstName' | 'lastName'>;

export function groupShifts(shifts: readonly StaffShift[]) {
  const isOpen = ({ status, clockedOutAt }: StaffShift) => status === 'ACTIVE' && !clockedOutAt;
  return {
    active: shifts.filter(isOpen),
    past: shifts.filter((shift) => !isOpen(shift)),
  };
}

/** The list also shows colleagues, whose breaks are none of this person's business. */
export const findOwnShift = (shifts: readonly StaffShift[], person: Person | null) =>
  shifts.find((shift) => shift.status === 'ACTIVE' && !isOfAnother(shift, person));

export const findOpenBreak = (shift: StaffShift | undefined) =>
  shift?.breaks.find(({ endAt }) => !endAt);

function isOfAnother({ userId, user }: StaffShift, person: Person | null) {
  if (userId) return userId !== person?.id;
  return user ? userFullName(user) !== (person && userFullName(person)) : false;
}
