/*
 * Turns the error of an earlier write into a warning toast that shows the error's own message.
 */
import type { EarlierWriteError } from '@/core/errors/NotSentError';
import type { AddToastOptions } from '@/core/notices/addToast';

export const earlierWriteToast = ({ message }: EarlierWriteError): AddToastOptions => ({
  title: 'Ya estaba hecho',
  description: message,
  color: 'warning',
});
