import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { dismissLasting, dismissToast, isShown, showToast } from '@/ui/toast/toasts';

setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });

// "Devolvé el que recibiste" is for whoever received it.
useCurrentUserStore.subscribe(({ user }, { user: before }) => {
  if (before && user?.id !== before.id) dismissLasting();
});
