import { registerSignOutCleanUp } from '@/core/session/signOutCleanUp';
import { resetShellState } from '@/shell/shellStore';
import { disconnectSocket, forgetActiveTill } from '../services';

registerSignOutCleanUp({ disconnectSocket, forgetActiveTill, resetShellState });
