import type { Href } from 'expo-router';

const APP: Href = '/(app)';

let landing: Href = APP;

/** Tells the sign-in layout, the only one who leaves it, where the sign-in being finished leads. */
export function setAuthLanding(href: Href = APP) {
  landing = href;
}

export function takeAuthLanding(): Href {
  const href = landing;
  landing = APP;
  return href;
}
