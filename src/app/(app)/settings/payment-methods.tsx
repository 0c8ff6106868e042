/*
 * Shows the payment methods, or redirects when the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { PaymentMethodsPage } from '@/features/settings/payment-methods/PaymentMethodsPage';

/**
 * These are the same two keys that the apps hub asks for, so a change here may concern that screen
 * too.
 */
const VIEWERS = [PERMISSIONS.SETTINGS_PAYMENT_METHODS_VIEW, PERMISSIONS.BRANCH_SETTINGS_EDIT];

export default function SettingsPaymentMethodsRoute() {
  const redirect = useRequireAnyPermission(VIEWERS);
  return redirect ? <Redirect href={redirect} /> : <PaymentMethodsPage />;
}
