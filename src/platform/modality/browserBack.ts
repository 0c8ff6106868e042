type Handler = () => boolean;

/** The latest is asked first. */
const handlers: Handler[] = [];
/** The entry that the last step in the browser's history left. */
let left: string | undefined;
/** The entry that the page still shows, while the browser is on its way back there. */
let home: string | undefined;

/** Browsers that don't tell where they are in their history go back as they always did. */
const { navigation } = globalThis;

const isAnswered = () => handlers.toReversed().some((handler) => handler());

/**
 * While a browser is on its way home, it loses the next press. So the page stays where it is when people press
 * back, which a browser allows once for each time that they touch the page.
 */
function onNavigate(event: NavigateEvent) {
  const isPress = event.navigationType === 'traverse' && event.userInitiated;
  if (isPress && event.cancelable && isAnswered()) event.preventDefault();
}

/**
 * A browser has gone back by the time it tells. When somebody on the page has answered the button, the
 * browser returns to where it was, and the router hears of neither. People who press twice are further
 * away by then: the way home has a goal, not a length.
 */
function onPopState(event: PopStateEvent) {
  const isHome = navigation?.currentEntry?.key === home;
  const isKept = !isHome && isAnswered();
  if (!isKept && home === undefined) return;
  event.stopImmediatePropagation();
  home = isHome ? undefined : (home ?? left);
  if (home) void goHome();
}

/** Another press may call it off, and not always with an event of its own. */
async function goHome() {
  const goal = home;
  if (!navigation || !goal) return;
  const wayHome = navigation.traverseTo(goal);
  await Promise.allSettled([wayHome.committed, wayHome.finished]);
  const isLost = navigation.currentEntry?.key !== goal;
  if (isLost && home === goal && navigation.entries().some(({ key }) => key === goal))
    void goHome();
}

/**
 * From the first page, back would leave the app before anybody here is asked: that page gets
 * further entries, as many as people press at once. To the router they are all the same.
 */
function guardFirstPage() {
  // A new entry here would cut off the way home.
  if (!navigation?.currentEntry || home !== undefined) return;
  const before = navigation.entries()[navigation.currentEntry.index - 1];
  if (before?.sameDocument) return;
  for (let press = 0; press < 2; press += 1) {
    window.history.pushState(window.history.state, '');
  }
}

// Before the router's own, and once: those who listen come and go.
if (navigation) {
  navigation.addEventListener('currententrychange', ({ from, navigationType }) => {
    if (navigationType === 'traverse') left = from.key;
    // The router has gone on meanwhile, and the page shows another entry.
    if (navigationType === 'push') home = undefined;
  });
  navigation.addEventListener('navigate', onNavigate);
  window.addEventListener('popstate', onPopState, { capture: true });
}

export function onBrowserBack(handler: Handler) {
  guardFirstPage();
  handlers.push(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}
