import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { EndElsewhere } from '@/core/session/sharedSignIn';
import { endAccountSession, endAtService, endWork } from '@/core/session/signOut';
import { endBusinessSession } from './endBusinessSession';

const NOTICES = {
  left: {
    title: 'Tu sesión se cerró en otra ventana',
    toDo: 'Volvé a entrar para seguir.',
  },
  replaced: {
    title: 'Tu sesión se cerró: entró otra persona',
    toDo: 'Si volvés a entrar, se cierra la suya en la otra ventana.',
  },
};

/** Nobody stays signed in behind the window in which they signed out. */
export async function endWithOtherWindows(end: EndElsewhere) {
  await endWork();
  // First, or whoever sits here next could enter the business from it.
  await endAccountSession();
  if (!useCurrentUserStore.getState().user) return;
  await endAtService(() => endBusinessSession(NOTICES[end]));
}
