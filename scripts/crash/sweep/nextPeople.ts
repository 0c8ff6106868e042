/*
 * Gives the tablet to a second person for two of the next steps, and answers null for the others.
 * Either way a till is opened first; hire() then adds the person, writes their id on that till and
 * answers their email, branch and till.
 */
import { addPeople, memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { openBeachTill } from '../sabotage';
import { BOLDO, BOLDO_BEACH, type Place } from '../sampleSales';
import { openSecondTill } from './colleagues';
import type { NextStep } from './faults';

const EMAIL = 'turno@boldo.test';

export type NextPerson = Pick<Place, 'email' | 'locationId' | 'sessionId'>;

/** Who gets the tablet after the first press, with a till of their own. Null where nobody does. */
export function nextPersonOf(demo: Demo, step: NextStep | undefined): NextPerson | null {
  if (step === 'another branch sells, then back') {
    openBeachTill(demo);
    return hire(demo, BOLDO_BEACH);
  }
  if (step !== 'another person, another till') return null;
  const { tills, branches } = demo.state;
  Object.assign(branches.get(BOLDO.locationId)?.settings ?? {}, {
    allowMultipleOpenSessions: true,
  });
  // The first cashier is named on the sample till, so the two tills belong to different people.
  Object.assign(tills.get(SAMPLE_TILL) ?? {}, { userId: memberId(BOLDO.email) });
  // The till is opened while the argument is built, so before hire() looks it up.
  return hire(demo, { ...BOLDO, sessionId: openSecondTill(demo) });
}

function hire({ state }: Demo, { tenantId, locationId, sessionId }: Place): NextPerson {
  addPeople(state, [
    {
      email: EMAIL,
      firstName: 'Elisa',
      lastName: 'Fuentes',
      about: 'caja del turno siguiente',
      places: [{ tenantId, roleName: 'Caja', branchIds: [locationId] }],
    },
  ]);
  Object.assign(state.tills.get(sessionId) ?? {}, { userId: memberId(EMAIL) });
  return { email: EMAIL, locationId, sessionId };
}
