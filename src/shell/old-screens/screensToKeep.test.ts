/*
 * Checks which entries of a stack `screensToKeep` retains, with stacks written as words from the
 * oldest to the newest and a limit of three apps.
 */
import { screensToKeep } from './screensToKeep';

test.each([
  ['all, while there are few apps', 'home pos catalog', 'home pos catalog'],
  ['those of the last three apps', 'home catalog reports team', 'catalog reports team'],
  ['every screen of the open app', 'pos home catalog reports orders', 'pos catalog reports orders'],
  [
    'what was typed into',
    'inventory* home catalog reports team',
    'inventory* catalog reports team',
  ],
  [
    'a screen of no app',
    'select-branch home catalog reports team',
    'select-branch catalog reports team',
  ],
])('keeps %s', (_, visited, kept) => {
  // A star marks a screen that was typed into: `inventory*` stays as the key, while the name
  // becomes `inventory`, from which the app is found.
  const entries = visited.split(' ').map((key) => ({ key, name: key.replace('*', '') }));
  const typedInto = new Set(entries.map(({ key }) => key).filter((key) => key.endsWith('*')));
  expect(screensToKeep(entries, typedInto, 3).map(({ key }) => key)).toEqual(kept.split(' '));
});
