type Handler = () => boolean;

/** The latest is asked first. */
const handlers: Handler[] = [];
let isReturning = false;
let isGuarded = false;

/**
 * A browser has gone back by the time it tells. When somebody on the page has answered the button, the
 * page goes forward again, and the router hears of neither.
 */
function onPopState(event: PopStateEvent) {
  if (isReturning) {
    isReturning = false;
    event.stopImmediatePropagation();
  } else if (handlers.toReversed().some((handler) => handler())) {
    isReturning = true;
    event.stopImmediatePropagation();
    window.history.forward();
  }
}

/**
 * From the first page on, back would leave the app before anybody here is asked: that page gets a
 * second entry. To the router both are the same.
 */
function guardFirstPage() {
  if (isGuarded) return;
  isGuarded = true;
  window.history.pushState(window.history.state, '');
}

// Before the router's own, and once: those who listen come and go.
window.addEventListener('popstate', onPopState, { capture: true });

export function onBrowserBack(handler: Handler) {
  guardFirstPage();
  handlers.push(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}
