import { setToastAdapter } from '@/core/notices/addToast';
import { toastAdapter } from '@/ui';

setToastAdapter(toastAdapter);
