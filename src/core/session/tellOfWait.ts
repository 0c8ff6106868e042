import { addToast, dismissNotice } from '../notices/addToast';

/** After that, people would think that their press was lost. */
const UNNOTICED_MS = 1000;

/** Tells people, for as long as they wait for what is under way, what comes after it. */
export async function tellOfWait(work: Promise<unknown>, next: string): Promise<void> {
  let notice = '';
  const telling = setTimeout(() => {
    notice = addToast({
      title: 'Terminando lo que está en curso',
      description: next,
      timeout: 0,
    });
  }, UNNOTICED_MS);
  await work;
  clearTimeout(telling);
  dismissNotice(notice);
}
