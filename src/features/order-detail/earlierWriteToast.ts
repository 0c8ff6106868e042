import type { AddToastOptions } from '@/core/notices/addToast';
import type { EarlierWriteError } from '@/core/writes/sendOnce';

export const earlierWriteToast = ({ message }: EarlierWriteError): AddToastOptions => ({
  title: 'Ya estaba hecho',
  description: message,
  color: 'warning',
});
