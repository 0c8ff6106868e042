import { addToast } from '@/core/notices/addToast';
import { accountTokenStore } from '@/core/session/accountTokenStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { disconnectSocket } from '@/domain/live/realtime/socket';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { hasGoogleSignIn } from '@/features/account/google/googleProfile';
import { dismissQuestions } from '@/ui/dialog/askEitherOr';
import { hasUnsavedWork } from '@/ui/sheet/unsavedWork';
import { navigationAdapter } from '../navigation/navigationAdapter';

const NOTICE_MS = 10_000;

/** Without any of these, only the screens for signing in know the way. */
const mayComeBack = () =>
  useCurrentUserStore.getState().user?.hasPassword ||
  accountTokenStore.hasSession() ||
  hasGoogleSignIn;

type Notice = { title: string; toDo: string };

const ENDED: Notice = { title: 'Tu sesión se cerró', toDo: 'Volvé a entrar para seguir.' };

/**
 * The server has ended the session, or another window. The person's account, where there is one, stays signed in,
 * and what they were typing stays on the screen until they are back.
 */
export async function endBusinessSession({ title, toDo } = ENDED) {
  const isTyping = mayComeBack() && hasUnsavedWork();
  if (isTyping) {
    dismissQuestions();
    useCurrentUserStore.getState().suspendUser();
  } else disconnectSocket();
  await tokenStore.clear().catch(() => undefined);
  if (isTyping) return;
  const { user, clearUser } = useCurrentUserStore.getState();
  // Whoever has not entered the business may stay where they are, for instance at an invitation.
  if (!user) return;
  clearUser();
  navigationAdapter.navigate({
    to: accountTokenStore.hasSession() ? '/(auth)/businesses' : '/(auth)/login',
  });
  // It can happen in the middle of a sale.
  const hasCart = useActiveOrderStore.getState().items.length > 0;
  addToast({
    title,
    description: hasCart ? `El carrito quedó guardado. ${toDo}` : toDo,
    color: 'warning',
    timeout: NOTICE_MS,
    dedupeKey: 'session-ended',
  });
}
