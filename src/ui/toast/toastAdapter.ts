/*
 * Hands a notice raised elsewhere in the app on to `showToast` and returns the id that it gives.
 */
import type { ToastAdapter } from '@/core/notices/addToast';
import { showToast, type ToastTone } from './toasts';

const TOAST_TONE_BY_COLOR = new Map<string, ToastTone>([
  ['success', 'success'],
  ['danger', 'error'],
  ['error', 'error'],
  ['warning', 'warning'],
]);

/** Draws the notices that the app raises through `addToast`; start-up installs it. */
export const toastAdapter: ToastAdapter = {
  // Without a title, the description takes its place and is not passed a second time.
  add({ title, description, color, variant, timeout, action, dedupeKey }) {
    return showToast({
      tone: TOAST_TONE_BY_COLOR.get(variant ?? color ?? 'info') ?? 'info',
      title: title || description || '',
      description: title ? description : undefined,
      timeout: timeout ?? undefined,
      action,
      dedupeKey,
    });
  },
};
