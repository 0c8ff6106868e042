import { navigate } from '@/core/api/apiClient';
import type { ToastAction } from '@/core/notices/addToast';
import {
  type ErrorMessage,
  extractErrorCode,
  extractErrorMessage,
  isUncertain,
} from './errorMessage';
import { errorText } from './errorText';
import { EarlierWriteError } from './NotSentError';

/** What people read when something went wrong, with the way out where there is one. */
export type Failure = ErrorMessage & {
  action?: ToastAction;
  /** The field to blame, by the first words of its label. */
  field?: string;
};

type WayOut = {
  label: string;
  /** A navigation path, not a screen's route. */
  to: string;
};

const WAYS_OUT: Readonly<Record<string, WayOut>> = {
  CASHIER_NOT_CLOCKED_IN: { label: 'Fichar entrada', to: '/team/shifts' },
  POS_SESSION_NOT_OPEN: { label: 'Abrir caja', to: '/pos/session' },
  SESSION_HAS_OPEN_ORDERS: { label: 'Ir a Tickets', to: '/pos/history' },
  TABLE_NO_OPEN_ORDERS: { label: 'Ir a mesas', to: '/pos/tables' },
  POS_ORDER_NOT_EDITABLE: { label: 'Ver en Tickets', to: '/pos/history' },
  PICKUP_ORDER_NOT_CHARGEABLE: { label: 'Ver en Tickets', to: '/pos/history' },
};

const errorRecoveryTarget = (code: string | undefined): WayOut | undefined =>
  code !== undefined && Object.hasOwn(WAYS_OUT, code) ? WAYS_OUT[code] : undefined;

type Options = {
  /** What was not done. Without it the reason is all there is to read. */
  title?: string;
  /** Below the title, for a failure of which nothing specific is known. */
  fallback?: string;
  /** False where what was sent is secret, or the failure was to be expected. */
  log?: boolean;
};

export function failureOf(error: unknown, { title, fallback = '', log }: Options = {}): Failure {
  if (error instanceof EarlierWriteError) {
    return { title: 'Ya estaba hecho', description: error.message };
  }
  const way = errorRecoveryTarget(extractErrorCode(error));
  return {
    ...(title && !isUncertain(error)
      ? { title, description: errorText(error, { fallback, log }) || undefined }
      : extractErrorMessage(error, { log })),
    action: way && { label: way.label, onPress: () => navigate({ to: way.to }) },
  };
}
