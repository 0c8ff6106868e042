/*
 * Checks in eight situations which action is the main one and which groups follow it.
 */
import { buildTableActions } from './buildTableActions';

/**
 * A waiter's view of a free table; each case changes only what it is about.
 */
const free = {
  openCount: 0,
  canAddRound: true,
  canManage: false,
  canReserve: false,
  canSeeQr: false,
  secondaryCount: 0,
  mergeTargetCount: 3,
};
const owner = { ...free, canReserve: true, canSeeQr: true };

// Each string is one group: 'merge edit' is a group of two, while 'terminal' and 'edit' are two
// groups. With guests, 'account' becomes the main action and 'terminal' moves to the groups,
// unless the order takes no more products.
it.each([
  ['a free table, for a waiter', free, 'terminal', []],
  ['a free table, for its owner', owner, 'terminal', ['reserve qr']],
  ['a table with guests', { ...owner, openCount: 2 }, 'account', ['terminal reserve qr']],
  ['a free table to arrange', { ...free, canManage: true }, 'terminal', ['merge edit']],
  [
    'one with guests to arrange',
    { ...free, canManage: true, openCount: 1 },
    'account',
    ['terminal', 'edit'],
  ],
  [
    'one whose order takes no more products',
    { ...owner, openCount: 1, canAddRound: false },
    'account',
    ['reserve qr'],
  ],
  [
    'one with others joined to it',
    { ...free, canManage: true, secondaryCount: 2 },
    'terminal',
    ['unmerge edit'],
  ],
  [
    'the only table of the room',
    { ...free, canManage: true, mergeTargetCount: 0 },
    'terminal',
    ['edit'],
  ],
])('offers what fits %s', (_case, situation, primary, actions) => {
  const offered = buildTableActions(situation);
  expect(offered.primary).toBe(primary);
  // Joined like this, one comparison covers the groups, their actions and the order of both.
  expect(offered.groups.map((group) => group.actions.join(' '))).toEqual(actions);
});
