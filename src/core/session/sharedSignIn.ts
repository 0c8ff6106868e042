import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';

/*
 * In a browser each window of the app has a session of its own, but all of them are one person's: whoever signs out
 * in one is out of all, and so is whoever was there before somebody else came in. The windows tell each other by
 * two texts, which one that slept still finds.
 */

const PERSON = 'kova-person';
const LAST_SIGN_OUT = 'kova-last-sign-out';

/** Somebody signed out, or another person came in. */
export type EndElsewhere = 'left' | 'replaced';

type SharedSignIn = { person: string; lastSignOut: string | null };

/** The texts as this window's session began with them. Null while no other window can end it. */
let begun: SharedSignIn | null = null;

/** By e-mail: somebody with two businesses has an id in each, and may work in both at once. */
export async function shareSignIn(email: string): Promise<void> {
  if (!keyValueStore.isShared) return;
  begun = null;
  const person = String(email).toLowerCase();
  try {
    await keyValueStore.setItem(PERSON, person);
    begun = { person, lastSignOut: await keyValueStore.getItem(LAST_SIGN_OUT) };
  } catch {
    // Where a browser keeps nothing, each window is alone.
  }
}

export async function shareSignOut(): Promise<void> {
  if (!begun) return;
  begun = null;
  try {
    // That works in a full store, too.
    await keyValueStore.removeItem(PERSON);
    await keyValueStore.setItem(LAST_SIGN_OUT, String(Date.now()));
  } catch {}
}

/** Why this window's session is over, if another one has ended it. */
async function takeEnd(): Promise<EndElsewhere | null> {
  const own = begun;
  if (!own) return null;
  const texts = await keyValueStore.multiGet([PERSON, LAST_SIGN_OUT]).catch(() => null);
  // This window may have signed out meanwhile, or in again.
  if (!texts || begun !== own) return null;
  const [person, lastSignOut] = texts.map(([, text]) => text);
  if (person === own.person && lastSignOut === own.lastSignOut) return null;
  begun = null;
  return person && person !== own.person ? 'replaced' : 'left';
}

/** Called once at start-up. Tells each end of a session of this window that came from another one. */
export function onEndElsewhere(listener: (end: EndElsewhere) => void) {
  if (!keyValueStore.isShared) return;
  const look = async () => {
    const end = await takeEnd();
    if (end) listener(end);
  };
  keyValueStore.onChangeElsewhere((key) => {
    if (key === PERSON || key === LAST_SIGN_OUT) void look();
  });
  // A window that slept may have been told nothing.
  appState.subscribe((isActive) => {
    if (isActive) void look();
  });
}
