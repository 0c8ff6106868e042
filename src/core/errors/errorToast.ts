import { navigate } from '@/core/api/apiClient';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { extractErrorCode, extractErrorMessage } from './errorMessage';

type RecoveryTarget = {
  label: string;
  /** A navigation path, not a screen's route. */
  to: string;
};

const RECOVERY_TARGETS: Readonly<Record<string, RecoveryTarget>> = {
  CASHIER_NOT_CLOCKED_IN: { label: 'Fichar entrada', to: '/team/shifts' },
  POS_SESSION_NOT_OPEN: { label: 'Abrir caja', to: '/pos/session' },
  SESSION_HAS_OPEN_ORDERS: { label: 'Ir a Tickets', to: '/pos/history' },
  TABLE_NO_OPEN_ORDERS: { label: 'Ir a mesas', to: '/pos/tables' },
  POS_ORDER_NOT_EDITABLE: { label: 'Ver en Tickets', to: '/pos/history' },
  PICKUP_ORDER_NOT_CHARGEABLE: { label: 'Ver en Tickets', to: '/pos/history' },
};

export function errorRecoveryTarget(code: string | null | undefined): RecoveryTarget | undefined {
  return code && Object.hasOwn(RECOVERY_TARGETS, code) ? RECOVERY_TARGETS[code] : undefined;
}

export function errorToast(error: unknown): AddToastOptions {
  const target = errorRecoveryTarget(extractErrorCode(error));
  return {
    ...extractErrorMessage(error),
    color: 'danger',
    action: target && { label: target.label, onPress: () => navigate({ to: target.to }) },
  };
}

export const showErrorToast = (error: unknown) => addToast(errorToast(error));

/** The same function at every render, so that holding it never counts as a change. */
export const useErrorToast = () => showErrorToast;
