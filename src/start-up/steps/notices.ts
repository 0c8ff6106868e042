import { setToastAdapter } from '@/core/notices/addToast';
import { showToast } from '@/ui/toast/toasts';

setToastAdapter({ add: showToast });
