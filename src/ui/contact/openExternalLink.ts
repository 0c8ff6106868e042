import { addToast } from '@/core/notices/addToast';
import { externalLinks } from '@/platform/externalLinks';

/** Answers whether the system opened the link; a failure is told only with a title. */
export async function openExternalLink(url: string, failureTitle?: string) {
  try {
    await externalLinks.open(url);
    return true;
  } catch {
    if (failureTitle) addToast({ title: failureTitle, color: 'danger' });
    return false;
  }
}
