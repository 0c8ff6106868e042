import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';

export function refuse(name: string, problem: string) {
  addToast({ title: `${name}: ${problem}`, color: 'danger' });
  return false;
}

/** In a notice, because the sheet may be closed by then. Answers whether it succeeded. */
export async function tellOutcome(write: Promise<unknown>, title: string) {
  try {
    await write;
  } catch (error) {
    showErrorToast(error);
    return false;
  }
  addToast({ title, color: 'success' });
  return true;
}
