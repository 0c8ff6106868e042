import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';

/** Since the last press. */
const notices: AddToastOptions[] = [];
setToastAdapter({ add: (notice) => String(notices.push(notice)) });

export const forgetNotices = () => void notices.splice(0);

export const readNotices = () =>
  notices.flatMap(({ title, description }) => [title, description ?? '']);
