/*
 * Staffs the branches of the restaurant and writes down the shifts of the past weeks. Names are
 * dealt out by position: each branch takes the next twelve of NAMES. As tillKeepers works out
 * e-mails from the same positions, a branch must have the same index wherever it is used.
 */
import { idOf } from '../../engine/ids';
import { searchText } from '../../engine/searchText';
import type { Service } from '../../engine/service';
import { type Branch, put, rowsOf, type State } from '../../state';
import { RESTAURANT } from '../businesses';
import { addPeople, type SamplePerson } from '../people';
import { NAMES } from './names';

const DAYS = 24;
const HOUR_MS = 60 * 60_000;

const JOBS = ['Encargado', 'Caja', 'Cocina', 'Garzón'] as const;

/** Twelve in each branch: one manages it, the next is its cashier. */
const PER_BRANCH = 12;

const emailOf = (number: number): string => {
  const { firstName, lastName } = NAMES[number] ?? { firstName: '', lastName: '' };
  return searchText(`${firstName}.${lastName}@boldo.test`);
};

/** The e-mails of those who open the tills of a branch, which is the `index`th. */
export const tillKeepers = (index: number) => ({
  manager: emailOf(index * PER_BRANCH),
  cashier: emailOf(index * PER_BRANCH + 1),
});

export function addColleagues(state: State, branches: readonly Branch[]): void {
  // The branch at index 2, for instance, gets the names from 24 to 35.
  const people = branches.flatMap(({ id }, index) =>
    NAMES.slice(index * PER_BRANCH, (index + 1) * PER_BRANCH).map(
      ({ firstName, lastName }, place): SamplePerson => {
        // Places 0, 1 and 2 get the first three jobs, and the nine after them stay at the last
        // one, waiting tables.
        const roleName = JOBS[Math.min(place, JOBS.length - 1)] ?? JOBS[0];
        return {
          email: emailOf(index * PER_BRANCH + place),
          firstName,
          lastName,
          about: '',
          places: [{ tenantId: RESTAURANT, roleName, branchIds: [id] }],
        };
      },
    ),
  );
  addPeople(state, people);
}

/** Everybody worked every other day. */
export function addShifts({ state, clock }: Service): void {
  const now = clock.now().getTime();
  const colleagues = rowsOf(state.members, RESTAURANT).filter(({ branchIds }) => branchIds?.length);
  // Stops at day 2, so even the latest shift began two days ago and ended long before now.
  for (let day = DAYS; day > 1; day -= 1) {
    colleagues.forEach(({ id: userId, branchIds }, index) => {
      // Day and index must add up to an even number, so neighbours in the list work on alternate
      // days.
      if ((day + index) % 2) return;
      // Spreads the starts over five hours: on day 3, index 1 begins 73 hours ago.
      const start = now - (day * 24 + (index % 5)) * HOUR_MS;
      put(state.staffShifts, {
        id: idOf(`shift ${userId} ${day}`),
        tenantId: RESTAURANT,
        userId,
        locationId: branchIds?.[0] ?? '',
        status: 'CLOSED',
        clockedInAt: new Date(start).toISOString(),
        clockedOutAt: new Date(start + 8 * HOUR_MS).toISOString(),
        breaks: [],
      });
    });
  }
}
