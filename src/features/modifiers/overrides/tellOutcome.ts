import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';

/** In a notice, because the sheet may be closed by then. */
export const tellOutcome = (write: Promise<unknown>, title: string) =>
  void write.then(() => addToast({ title, color: 'success' }), showErrorToast);
