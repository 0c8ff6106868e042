import { setToastAdapter } from '@/core/notices/addToast';
import { dismissToast, isShown, showToast } from '@/ui/toast/toasts';

setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
