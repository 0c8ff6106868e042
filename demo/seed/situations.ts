import { emptyState, type State } from '../state';
import { addBranches, addBusinesses } from './businesses';
import { addPeople } from './people';

const restaurant = (): State => {
  const state = emptyState();
  addBusinesses(state);
  addBranches(state);
  addPeople(state);
  return state;
};

const newBusiness = (): State => {
  const state = emptyState();
  addBusinesses(state);
  addPeople(state);
  return state;
};

export type Situation = 'open-till' | 'busy-lunch' | 'new-business' | 'thousand-products';

/** Where the service can start from. */
export const SITUATIONS: Record<Situation, (now: Date) => State> = {
  'open-till': restaurant,
  'busy-lunch': restaurant,
  'new-business': newBusiness,
  'thousand-products': restaurant,
};
