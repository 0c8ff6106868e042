import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';

/** Since the last press. */
const notices: AddToastOptions[] = [];
setToastAdapter({ add: (notice) => String(notices.push(notice)) });
/** So many of them came with what the press was answered. */
let answered = 0;
/** People hear of the others all the same. */
const late: AddToastOptions[] = [];

export const readNotices = () => textsOf(notices);

export function readAnswer() {
  answered = notices.length;
  return readNotices();
}

export function forgetNotices() {
  late.push(...notices.splice(0).slice(answered));
  answered = 0;
}

export function hearLateNotices() {
  late.push(...notices.slice(answered));
  answered = notices.length;
  return textsOf(late.splice(0)).join(' ');
}

const textsOf = (heard: readonly AddToastOptions[]) =>
  heard.flatMap(({ title, description }) => [title, description ?? '']);
