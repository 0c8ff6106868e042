import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { failureOf } from './failure';
import { EarlierWriteError } from './NotSentError';

/** `title` says what was not done. */
export const errorToast = (error: unknown, title?: string): AddToastOptions => ({
  ...failureOf(error, { title }),
  color: error instanceof EarlierWriteError ? 'warning' : 'danger',
});

export const showErrorToast = (error: unknown) => addToast(errorToast(error));

/** The same function at every render, so that holding it never counts as a change. */
export const useErrorToast = () => showErrorToast;
