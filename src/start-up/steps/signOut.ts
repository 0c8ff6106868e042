import { registerSignOutCleanUp } from '@/core/session/signOutCleanUp';
import { useSessionStore } from '@/domain/realtime/sessionStore';
import { disconnectSocket } from '@/domain/realtime/socket';
import { resetShellState } from '@/shell/shellStore';

registerSignOutCleanUp({
  disconnectSocket,
  forgetActiveTill: () => useSessionStore.getState().setActiveSession(null),
  resetShellState,
});
