/*
 * Builds router states by hand and checks which entries must be dropped to get back to a path. The
 * builders nest stacks within entries and give each a key, and the expected plans name their
 * targets by those keys.
 */
import { type NavigatorState, pathSegments, planSectionNavigation } from './planSectionNavigation';

/**
 * A pair holds a nested navigator if its second part has 'routes', and parameters otherwise.
 */
type Entry = string | [name: string, inner: NavigatorState] | [name: string, params: object];

const stack = (key: string, ...entries: Entry[]): NavigatorState => ({
  key,
  routes: entries.map((entry) => {
    if (typeof entry === 'string') return { name: entry };
    const [name, more] = entry;
    return 'routes' in more ? { name, state: more } : { name, params: more };
  }),
});

/**
 * No index is set in these states, so the last entry of each stack is the focused one.
 */
const app = (...entries: Entry[]) => stack('root', ['(app)', stack('app', ...entries)]);

const menus = stack('catalog', 'index', 'menus');
/**
 * The edit page lies on the record's own: '/catalog/7' drops one entry, '/catalog' two.
 */
const detail = stack('catalog', 'index', ['[id]', { id: '7' }], ['[id]/edit', { id: '7' }]);

// In the case of the older copy, the newer 'catalog' lacks 'menus' and is kept only as a fallback;
// the search goes on and finds the screen two entries down. Empty pops with reached false mean
// that the open stack is the right one but lacks the screen, while null means no way at all.
test.each<[string, NavigatorState, string, object | null]>([
  ['the open screen', app('home', 'pos'), '/pos', { pops: [], reached: true }],
  ['a screen below', app('home', 'pos', 'kds'), '/home', dropping('app', 2)],
  ['a screen of another app', app(['catalog', menus], 'pos'), '/catalog/menus', dropping('app', 1)],
  [
    'a screen deep in the stack of another app',
    app(['catalog', detail], 'pos'),
    '/catalog',
    {
      pops: [
        { target: 'app', count: 1 },
        { target: 'catalog', count: 2 },
      ],
      reached: true,
    },
  ],
  [
    'the older copy of an app that holds the screen',
    app(['catalog', menus], 'pos', ['catalog', stack('copy', ['[id]', { id: '7' }])]),
    '/catalog/menus',
    dropping('app', 2),
  ],
  [
    'the stack that a new screen belongs on',
    app(['catalog', menus], 'pos'),
    '/catalog/reviews',
    { ...dropping('app', 1), reached: false },
  ],
  ['the same record', app(['catalog', detail]), '/catalog/7', dropping('catalog', 1)],
  ['another record', app(['catalog', detail]), '/catalog/8', { pops: [], reached: false }],
  ['a longer name', app('pos-session', 'home'), '/pos', { pops: [], reached: false }],
  ['a stack that was never drawn', { routes: [{ name: 'pos' }, { name: 'kds' }] }, '/pos', null],
])('finds the way back to %s', (_case, state, path, expected) => {
  expect(planSectionNavigation(state, pathSegments(path))).toEqual(expected);
});

function dropping(target: string, count: number) {
  return { pops: [{ target, count }], reached: true };
}
