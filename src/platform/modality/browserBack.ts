type Handler = () => boolean;

/** The latest is asked first. */
const handlers: Handler[] = [];
/** The entry that the last step in the browser's history left. */
let left: string | undefined;
/** The entry that the page still shows, while the browser is on its way back there. */
let home: string | undefined;

/** Browsers that don't tell where they are in their history go back as they always did. */
const { navigation } = globalThis;

/**
 * A browser has gone back by the time it tells. When somebody on the page has answered the button, the
 * browser returns to where it was, and the router hears of neither. People who press twice are further
 * away by then: the way home has a goal, not a length.
 */
function onPopState(event: PopStateEvent) {
  const isHome = navigation?.currentEntry?.key === home;
  const isAnswered = !isHome && handlers.toReversed().some((handler) => handler());
  if (!isAnswered && home === undefined) return;
  event.stopImmediatePropagation();
  home = isHome ? undefined : (home ?? left);
  if (!home) return;
  // Another press may call it off. It has its own event then, and begins anew from there.
  const wayHome = navigation?.traverseTo(home);
  void Promise.allSettled([wayHome?.committed, wayHome?.finished]);
}

/**
 * From the first page, back would leave the app before anybody here is asked: that page gets a second
 * entry. To the router both are the same.
 */
function guardFirstPage() {
  if (!navigation?.currentEntry) return;
  const before = navigation.entries()[navigation.currentEntry.index - 1];
  if (!before?.sameDocument) window.history.pushState(window.history.state, '');
}

// Before the router's own, and once: those who listen come and go.
if (navigation) {
  navigation.addEventListener('currententrychange', ({ from, navigationType }) => {
    if (navigationType === 'traverse') left = from.key;
    // The router has gone on meanwhile, and the page shows another entry.
    if (navigationType === 'push') home = undefined;
  });
  window.addEventListener('popstate', onPopState, { capture: true });
}

export function onBrowserBack(handler: Handler) {
  guardFirstPage();
  handlers.push(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}
