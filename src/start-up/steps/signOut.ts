/*
 * Registers what a sign-out has to tidy up outside the core: the live link, open questions, the
 * till and the shell.
 */
import { registerSignOutCleanUp } from '@/core/session/signOutCleanUp';
import { disconnectSocket } from '@/domain/live/realtime/socket';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { resetShellState } from '@/shell/shellStore';
import { dismissQuestions } from '@/ui/dialog/askEitherOr';

registerSignOutCleanUp({
  disconnectSocket,
  dismissQuestions,
  // Looks the store up at the sign-out, not at registration.
  forgetActiveTill: () => useSessionStore.getState().setActiveSession(null),
  resetShellState,
});
